import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { uiDate } from '@renderer/foundation/reports/cell-texts';
import { moneyCol, qtyCol, textCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useLast } from '@renderer/foundation/state/use-last';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { ItemDayMovement } from '@shared/reports/rows/stock';
import { useReportNavigate } from '../catalog/use-report-navigate';
import { ReportErrorState } from '../frame/report-states';
import { itemPageLink } from '../screen-helpers';

const COLUMNS = [
  txnTypeCol('txnType', 'Type'),
  textCol('refNo', 'Ref No', { width: 110 }),
  textCol('partyName', 'Party / Note', { flex: 1, minWidth: 180 }),
  qtyCol('qty', 'Qty', { width: 100 }),
  qtyCol('freeQty', 'Free Qty', { width: 100 }),
  moneyCol('pricePerUnit', 'Price/Unit', { width: 130 }),
  moneyCol('amount', 'Amount', { width: 140 }),
];

export interface ItemDay {
  itemId: number;
  itemName: string;
  day: string;
}

interface ItemDayMovementsProps {
  opened?: ItemDay;
  load(day: string): Promise<readonly ItemDayMovement[]>;
  onClose(): void;
}

export function ItemDayMovementsDialog({ opened, load, onClose }: ItemDayMovementsProps) {
  const text = useReportText();
  const shown = useLast(opened);
  return (
    shown && (
      <Modal
        open={Boolean(opened)}
        title={`${shown.itemName} - ${uiDate(shown.day)}`}
        maxWidth="lg"
        onClose={onClose}
        actions={<Button onClick={onClose}>{text('Close')}</Button>}
      >
        <Box sx={{ height: 420, display: 'flex', flexDirection: 'column' }}>
          <Movements {...shown} load={load} />
        </Box>
      </Modal>
    )
  );
}

function Movements({ itemId, day, load }: ItemDay & Pick<ItemDayMovementsProps, 'load'>) {
  const navigate = useReportNavigate();
  const { rows, loading, error, reload } = useRows(() => load(day), '', day);
  if (error !== null) return <ReportErrorState message={error} onRetry={reload} />;
  return (
    <BusinessDataGrid
      gridId="report_item_day_movements"
      columns={COLUMNS}
      rows={rows}
      loading={loading}
      emptyTitle="No stock movement on this day"
      opensOnClick
      onRowOpen={({ kind, txnId }) => navigate(kind === 'adj' ? itemPageLink(itemId) : txnPreviewRoute(txnId))}
    />
  );
}
