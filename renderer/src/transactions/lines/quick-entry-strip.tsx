import Add from '@mui/icons-material/Add';
import QrCodeScanner from '@mui/icons-material/QrCodeScanner';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import { QuantityTextField } from '@renderer/foundation/forms/numeric-fields';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { fieldWidth } from '@renderer/theme/tokens';
import { toNum } from '@shared/format/lenient-numbers';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ItemPicker } from './item-picker/item-picker';
import type { GridScope } from './use-line-grid';

interface QuickEntryStripProps {
  scope: GridScope;
  onAdded: () => void;
  onScanDialog: () => void;
}

export function QuickEntryStrip({ scope, onAdded, onScanDialog }: QuickEntryStripProps) {
  const { t } = useTranslation('sales');
  const [pending, setPending] = useState<ItemOption | null>(null);
  const [quantity, setQuantity] = useState('1');
  const itemInput = useRef<HTMLInputElement>(null);
  const quantityInput = useRef<HTMLInputElement>(null);

  const addRow = (item: ItemOption | null) => {
    if (!item) return;
    scope.editor.add(item, toNum(quantity) || 1);
    setPending(null);
    setQuantity('1');
    onAdded();
    itemInput.current?.focus();
  };

  return (
    <Box sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: 1, px: 2, py: 1 }}>
      <Box sx={{ flex: `1 1 ${fieldWidth.lg}px`, maxWidth: 520 }}>
        <ItemPicker
          items={scope.items}
          value={pending}
          onChange={(item, by) => {
            setPending(item);
            if (by === 'creating') quantityInput.current?.focus();
          }}
          onScan={addRow}
          onItemAdded={scope.onItemAdded}
          scanningOn={scope.scanningOn}
          label={t('itemPicker.add')}
          placeholder={t('lines.search')}
          inputRef={itemInput}
        />
      </Box>
      <QuantityTextField
        label={t('lines.columns.quantity')}
        value={quantity}
        onChange={setQuantity}
        inputRef={quantityInput}
        onFocus={({ target }) => target.select()}
        onKeyDown={({ key }) => key === 'Enter' && addRow(pending)}
        autoComplete="off"
        sx={{ width: fieldWidth.xs }}
      />
      <Button variant="contained" startIcon={<Add />} disabled={!pending} onClick={() => addRow(pending)}>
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
