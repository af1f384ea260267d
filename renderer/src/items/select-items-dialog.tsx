import Typography from '@mui/material/Typography';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { TickList } from '@renderer/foundation/lists/tick-list';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';

interface SelectItemsProps {
  title: string;
  items: readonly ItemListRow[];
  confirmLabel: string;
  intro?: string;
  busy?: boolean;
  onConfirm: (itemIds: number[]) => void;
  onClose: () => void;
}

export function SelectItemsDialog({ open, ...form }: SelectItemsProps & { open: boolean }) {
  const onClose = form.busy ? () => {} : form.onClose;
  return (
    <Modal open={open} onClose={onClose} title={form.title} size="form-m" rawContent>
      <SelectItems {...form} />
    </Modal>
  );
}

function SelectItems({ title, items, confirmLabel, intro, busy, onConfirm }: SelectItemsProps) {
  const { t } = useTranslation('items', { keyPrefix: 'selectItems' });
  const [ticked, setTicked] = useState<ReadonlySet<number>>(new Set());
  const rows = useMemo(
    () => items.map(({ id, itemName, itemCode }) => ({ id, label: itemName, detail: itemCode })),
    [items],
  );
  return (
    <DialogBody
      primaryAction={{
        label: confirmLabel,
        onClick: () => onConfirm([...ticked]),
        disabled: ticked.size === 0,
        loading: busy,
      }}
    >
      {intro && <Typography sx={{ mb: 1.5 }}>{intro}</Typography>}
      <TickList
        rows={rows}
        ticked={ticked}
        onChange={setTicked}
        texts={{
          list: title,
          search: t('search'),
          searchPlaceholder: t('search'),
          all: t('selectAll'),
          count: t('selected', { count: ticked.size }),
          noMatch: t('noMatch'),
        }}
      />
    </DialogBody>
  );
}
