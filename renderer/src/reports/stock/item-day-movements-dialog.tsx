import { uiDate } from '@renderer/foundation/reports/cell-texts';
import { moneyCol, qtyCol, refNumberCol, textCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
import { useLast } from '@renderer/foundation/state/use-last';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { ItemDayMovement } from '@shared/reports/rows/stock';
import { DetailsDialog } from '../frame/details-dialog';
import { itemPageLink } from '../row-links';

const COLUMNS = [
  txnTypeCol('txnType', 'Type'),
  refNumberCol('refNo', 'Ref No', { width: 110 }),
  textCol('partyName', 'Party / Note', { flex: 1, minWidth: 180 }),
  qtyCol('qty', 'Qty', { width: 100 }),
  qtyCol('freeQty', 'Free Qty', { width: 100 }),
  moneyCol('pricePerUnit', 'Price/Unit', { width: 130 }),
  moneyCol('amount', 'Amount', { width: 140 }),
];

const itemDayMovementRoute = ({ kind, txnId }: ItemDayMovement, itemId: number): string =>
  kind === 'adj' ? itemPageLink(itemId) : txnPreviewRoute(txnId);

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
  const shown = useLast(opened);
  return (
    shown && (
      <DetailsDialog
        open={Boolean(opened)}
        title={`${shown.itemName} - ${uiDate(shown.day)}`}
        maxWidth="lg"
        height={420}
        onClose={onClose}
        load={() => load(shown.day)}
        gridId="report_item_day_movements"
        columns={COLUMNS}
        emptyTitle="No stock movement on this day"
        linkOf={(movement) => itemDayMovementRoute(movement, shown.itemId)}
      />
    )
  );
}
