import { useRef, useState } from 'react';

/**
 * Binds a field to a setting that is saved as it is typed. A text that is too long stays in the field, and the setting
 * is again what it was when the user came there.
 */
export function useHeldText(value: string, longest: number | undefined, save: (text: string) => void) {
  const [tooLong, setTooLong] = useState<string>();
  const before = useRef(value);
  return {
    value: tooLong ?? value,
    onFocus() {
      if (tooLong === undefined) before.current = value;
    },
    onChange({ target }: { target: { value: string } }) {
      const isTooLong = longest !== undefined && target.value.length > longest;
      setTooLong(isTooLong ? target.value : undefined);
      save(isTooLong ? before.current : target.value);
    },
  };
}
