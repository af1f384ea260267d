import Numbers from '@mui/icons-material/Numbers';
import Chip from '@mui/material/Chip';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { useForm } from '@renderer/foundation/forms/use-form';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { CODE_ENTRY } from '@renderer/foundation/input/scans/hear-keys';
import { isItemCode } from '@renderer/foundation/input/scans/item-codes';
import { useScans } from '@renderer/foundation/input/scans/scan-places';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import type { ListedSerial } from '@shared/ipc/operations/item-tracking';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { RecordsBody, RecordsDialog } from '../records-dialog';
import { codesOfList, onPastedList } from '../tracking/pasted-list';

interface SerialNumbersProps {
  item: ItemListRow;
  onClose: () => void;
}

const idOf = ({ serialId }: ListedSerial) => serialId;
const isInStock = ({ serialCurrentQuantity }: ListedSerial) => serialCurrentQuantity > 0;

/** The serial numbers of one product. One that is added here moves no stock. */
export function SerialNumbersModal({ open, item, onClose }: SerialNumbersProps & { open: boolean }) {
  const { t } = useTranslation('items');
  const title = t('serialNumbers.title', { name: item.itemName || t('form.product') });
  return (
    <RecordsDialog open={open} onClose={onClose} icon={<Numbers color="primary" />} title={title}>
      <SerialNumbers item={item} />
    </RecordsDialog>
  );
}

function SerialNumbers({ item: { id: itemId } }: Pick<SerialNumbersProps, 'item'>) {
  const { t } = useTranslation('items');
  const loaded = useRows(
    async () => accepted(await borvik.db.SERIAL_NUMBERS_GET_BY_ITEM(itemId)),
    t('serialNumbers.loadFailed'),
    itemId,
  );
  const form = useForm({ initial: { serial: '' } });
  /** Of a list, what is there already is passed over, so that one which was refused half-way can be pasted again. */
  const newOf = (numbers: string[]) => {
    const listed = new Set(numbers.length > 1 ? loaded.rows.map(({ serialNumber }) => serialNumber) : []);
    return [...new Set(numbers)].filter((number) => !listed.has(number));
  };
  const add = () =>
    form.save(t('serialNumbers.saveFailed'), async ({ serial }) => {
      for (const serialNumber of newOf(codesOfList(serial)))
        accepted(await borvik.db.SERIAL_NUMBER_SAVE({ itemId, serialNumber }));
      // A scanner may have begun the next number meanwhile, which stays.
      form.reset({ serial: '' });
    });

  const enter = (serial: string) => {
    form.change({ serial });
    field.current?.form?.requestSubmit();
  };
  const field = useScans<HTMLInputElement>({
    take(code) {
      if (isItemCode(code)) return false;
      enter(code);
      return true;
    },
  });

  const remove = useMemo(
    () => ({
      label: t('serialNumbers.delete'),
      failed: t('serialNumbers.deleteFailed'),
      send: (serialId: number) => borvik.db.SERIAL_NUMBER_DELETE(serialId),
    }),
    [t],
  );
  const columns = useMemo(
    (): GridColumn<ListedSerial>[] => [
      {
        field: 'serialNumber',
        headerName: t('common:columns.name'),
        flex: 1,
        minWidth: 160,
        renderCell: ({ value }) => (
          <Typography noWrap sx={{ fontFamily: 'monospace', fontWeight: 'fontWeightBold' }}>
            {value}
          </Typography>
        ),
      },
      {
        field: 'status',
        headerName: t('common:columns.status'),
        width: 140,
        valueGetter: (_value, row) => t(isInStock(row) ? 'serialNumbers.available' : 'serialNumbers.sold'),
        renderCell: ({ row, value }) => (
          <Chip variant="outlined" color={isInStock(row) ? 'success' : 'default'} label={value} />
        ),
      },
      {
        field: 'reference',
        headerName: t('common:columns.refNumber'),
        flex: 1,
        minWidth: 160,
        valueGetter: (_value, { saleRefNo, purchaseRefNo }) => {
          if (saleRefNo) return t('serialNumbers.soldIn', { number: saleRefNo });
          return purchaseRefNo ? t('serialNumbers.boughtIn', { number: purchaseRefNo }) : '—';
        },
      },
    ],
    [t],
  );

  return (
    <RecordsBody
      loaded={loaded}
      idOf={idOf}
      columns={columns}
      emptyText={t('common:emptyState.title')}
      form={form}
      add={{ label: t('serialNumbers.add'), disabled: form.values.serial.trim() === '', run: add }}
      remove={remove}
    >
      <TextField
        {...CODE_ENTRY}
        autoFocus
        inputRef={field}
        label={t('serialNumbers.label')}
        placeholder={t('serialNumbers.placeholder')}
        {...form.field('serial')}
        onPaste={onPastedList((codes) => enter(codes.join('\n')))}
        sx={{ flex: '1 1 240px' }}
      />
    </RecordsBody>
  );
}
