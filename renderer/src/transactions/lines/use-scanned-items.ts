import { saveDialogs } from '@renderer/foundation/input/save-dialogs';
import { useScans } from '@renderer/foundation/input/scans/scan-places';
import { showToast } from '@renderer/foundation/page/toasts';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { type RefObject, useRef } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { itemList } from '../lookups/lookups';
import { itemByCode, offeredItems } from './item-picker/item-search';

interface ScannedItemsOptions {
  isSaving?: boolean;
  items: readonly ItemOption[];
  onScan: (item: ItemOption) => void;
  /** The code is that of nothing that can be added. */
  onUnknown?: () => void;
}

/** Takes every item that is scanned while the form is open, in whatever field or dialog of it that happens. */
export function useScannedItems(options: ScannedItemsOptions): RefObject<HTMLDivElement | null> {
  const { t } = useTranslation('sales');
  const newest = useRef(options);
  newest.current = options;

  const itemOf = (code: string) => itemByCode(offeredItems(newest.current.items).options, code);

  return useScans({
    isSaving: options.isSaving,
    async take(code) {
      // The form may have opened a moment ago, without its items.
      if (!itemOf(code)) await itemList.settled();
      const item = itemOf(code);
      if (item) {
        // Who scans on is through with the dialog, and types the quantity of these goods next.
        await saveDialogs();
        flushSync(() => newest.current.onScan(item));
        return true;
      }
      newest.current.onUnknown?.();
      const inactive = itemByCode(newest.current.items, code);
      if (inactive) showToast.warning(t('itemPicker.inactiveNamed', { name: inactive.itemName }));
      return inactive !== undefined;
    },
  });
}
