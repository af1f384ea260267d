import { hearKey, hearMouse, hearText } from '@renderer/foundation/scans/hear-keys';
import { readItemCodes } from '@renderer/foundation/scans/item-codes';
import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { useWindowKeys } from './shortcuts/window-keys';

/** Must come before whatever else listens to keys early. */
export function useScanner(): void {
  const { pathname } = useLocation();
  // biome-ignore lint/correctness/useExhaustiveDependencies: items may have changed on the screen that was left
  useEffect(() => void readItemCodes(), [pathname]);
  useEffect(() => {
    document.addEventListener('beforeinput', hearText, true);
    document.addEventListener('pointerdown', hearMouse, true);
    return () => {
      document.removeEventListener('beforeinput', hearText, true);
      document.removeEventListener('pointerdown', hearMouse, true);
    };
  }, []);
  useWindowKeys(hearKey, true);
}
