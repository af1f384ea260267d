/*
 * Takes goods into the grid from one strip: an item, a quantity, then Enter or the button. An
 * entry holds either a picked item or a text left in the picker, not both, and only a picked item
 * can be added. Adding empties the entry, sets the quantity back to 1 and returns the cursor to
 * the item field for the next one. Scans arrive here too, and use the typed quantity only while no
 * entry is begun.
 */
import Add from '@mui/icons-material/Add';
import QrCodeScanner from '@mui/icons-material/QrCodeScanner';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import { QuantityTextField } from '@renderer/foundation/forms/numeric-fields';
import { inPlace } from '@renderer/foundation/input/going-on';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { fieldWidth } from '@renderer/theme/tokens';
import { toNum } from '@shared/format/lenient-numbers';
import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { ItemPicker } from './item-picker/item-picker';
import { itemNamed } from './item-picker/item-search';
import type { GridScope } from './use-line-grid';
import { useScannedItems } from './use-scanned-items';

interface QuickEntryStripProps {
  scope: GridScope;
  onAdded: () => void;
  onScanDialog: () => void;
  onOpenEntry?: (isOpen: boolean) => void;
}

const NO_ENTRY = { item: null as ItemOption | null, text: '' };

export function QuickEntryStrip({ scope, onAdded, onScanDialog, onOpenEntry }: QuickEntryStripProps) {
  const { t } = useTranslation('sales');
  const [{ item: pending, text }, setEntry] = useState(NO_ENTRY);
  const [quantity, setQuantity] = useState({ figure: '1', isWrong: false });
  // This is an item or, as a string, the reason why none can be taken; only the string goes to the
  // picker as its problem.
  const found = text ? itemNamed(scope.items, text) : undefined;
  const itemInput = useRef<HTMLInputElement>(null);
  const quantityInput = useRef<HTMLInputElement>(null);

  const enter = (entry: typeof NO_ENTRY) => {
    setEntry(entry);
    onOpenEntry?.(entry.item !== null || entry.text !== '');
  };

  // Leaving the screen reports the entry as closed, or the parent would go on believing in an open
  // one.
  useEffect(() => () => onOpenEntry?.(false), [onOpenEntry]);

  const addRow = (item: ItemOption | null) => {
    if (!item) return;
    // A wrong figure adds nothing: the entry stays and the figure is selected, ready to be typed
    // over. An empty figure is let through and counts as 1.
    if (quantity.isWrong) {
      quantityInput.current?.focus();
      return quantityInput.current?.select();
    }
    scope.editor.add(item, quantity.figure === '' ? 1 : toNum(quantity.figure));
    enter(NO_ENTRY);
    setQuantity({ figure: '1', isWrong: false });
    onAdded();
    itemInput.current?.focus();
  };

  const strip = useScannedItems({
    items: scope.items,
    onScan(item) {
      const focused = document.activeElement;
      // The body has the focus when no field does, so such a scan counts as made in this strip.
      const isHere = focused === document.body || strip.current?.contains(focused);
      // With 5 typed and no item begun, a scan adds five pieces and resets the strip. With an item
      // pending, the scan adds its own line and leaves the 5 for that item.
      if (isHere && !pending && !text && !quantity.isWrong) return addRow(item);
      // The entry that is not finished keeps its quantity.
      scope.editor.add(item);
      onAdded();
      // A figure typed next is none of the field that the cursor stood in.
      if (!isHere) itemInput.current?.focus();
    },
  });

  return (
    <Box
      ref={strip}
      data-quick-entry
      sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'flex-start', gap: 1, px: 2, py: 1 }}
    >
      {/* Once goods are chosen, their quantity is where an entry goes on. */}
      <Box {...(!pending && inPlace('goods'))} sx={{ flex: `1 1 ${fieldWidth.lg}px`, maxWidth: 520 }}>
        <ItemPicker
          items={scope.items}
          value={pending}
          onChange={(item, by) => {
            // A cleared item, or one taken on leaving the picker, moves no focus, so the cursor
            // stays where the user put it.
            if (!item || by === 'leaving') return enter({ item, text: '' });
            // The picker must have closed before it loses the focus, or it would choose again.
            flushSync(() => enter({ item, text: '' }));
            quantityInput.current?.focus();
          }}
          onLeft={(text) => enter({ item: text ? null : pending, text })}
          leftText={text}
          problem={typeof found === 'string' ? found : undefined}
          onItemAdded={scope.onItemAdded}
          label={t('itemPicker.add')}
          placeholder={t('lines.search')}
          inputRef={itemInput}
        />
      </Box>
      <QuantityTextField
        {...(pending && inPlace('goods'))}
        label={t('lines.columns.quantity')}
        value={quantity.figure}
        onChange={(figure, isWrong) => setQuantity({ figure, isWrong })}
        inputRef={quantityInput}
        onKeyDown={(event) => {
          if (event.key !== 'Enter') return;
          // Enter in an input would otherwise submit a form around it.
          event.preventDefault();
          addRow(pending);
        }}
        sx={{ width: fieldWidth.xs }}
      />
      <Button variant="outlined" startIcon={<Add />} disabled={!pending} onClick={() => addRow(pending)}>
        {t('itemPicker.add')}
      </Button>
      {scope.scanningOn && (
        <Button variant="outlined" startIcon={<QrCodeScanner />} onClick={onScanDialog}>
          {t('lines.scan')}
        </Button>
      )}
    </Box>
  );
}
