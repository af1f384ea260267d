/*
 * Shows the dialog that answers one open question about a line and hands the answer to the line
 * editor. The row is looked up by its id on each render, and nothing is drawn once it has gone.
 * Answers go to the editor as functions of a row, so they build on the row that the editor holds
 * at that moment and not on the one drawn here.
 */
import { unitOptions } from '@renderer/foundation/transactions/line-units';
import { LineBatchDialog } from '@renderer/items/tracking/line-batch-dialog';
import { SerialDialog } from '@renderer/items/tracking/serial-dialog';
import { AddItemUnitModal } from '@renderer/items/units/unit-dialog';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import type { SaleLineItemGridProps } from './grid-props';
import type { LineQuestion } from './rules/line-editor';
import { linesOfBatches, withSerials } from './rules/tracked-lines';
import { newUnitPicked } from './rules/unit-changes';
import type { GridScope } from './use-line-grid';

interface LineDialogProps {
  question: LineQuestion;
  grid: SaleLineItemGridProps;
  scope: GridScope;
  unitColumn: boolean;
  onClose: () => void;
}

/** Asks for the batches, the serial numbers or a new unit of one line. */
export function LineDialog({ question, grid, scope, unitColumn, onClose }: LineDialogProps) {
  const { editor, tracking, catalog } = scope;
  const row = grid.rows.find(({ id }) => id === question.rowId);
  if (!row) return null;
  const { id, itemId, itemName } = row;
  // Outside editing the id is held back, as it may be that of a line in the document converted
  // from; the serial dialog below takes it up for that case alone.
  const lineItemId = grid.editing ? row.lineItemId : undefined;
  const line = { open: true, onClose, itemId, itemName, txnType: scope.txnType, nameId: grid.nameId, lineItemId };
  const answer = (changed: Parameters<typeof editor.change>[1]) => {
    editor.change(id, changed);
    onClose();
  };

  if (question.about === 'batch') {
    const units = unitColumn ? unitOptions(scope.itemsById.get(itemId), row.unitMappingId, undefined, catalog) : [];
    return (
      <LineBatchDialog
        {...line}
        cfg={tracking}
        initial={row.batch}
        quantity={row.quantity}
        units={units.filter(({ value }) => value > 0).map(({ value, sname }) => ({ value, shortName: sname }))}
        unitId={row.unitId}
        onSave={(picks, hasBatches) => answer((row, units) => linesOfBatches({ ...row, hasBatches }, picks, units))}
      />
    );
  }

  if (question.about === 'serials') {
    const challan = TxnTypeConstant.TXN_TYPE_DELIVERY_CHALLAN;
    // The spread for a challan must stay after that of the line, since it replaces the type and
    // the id given there.
    const isFromChallan = grid.convertFrom?.txnType === challan && row.lineItemId !== undefined;
    return (
      <SerialDialog
        {...line}
        {...(isFromChallan && { txnType: challan, lineItemId: row.lineItemId, convertToSale: true })}
        serialName={tracking.serialName}
        initial={row.serials ?? []}
        onSave={(serials) => answer((row, units) => withSerials(row, serials, units))}
      />
    );
  }

  // The units are read again before the change, because the new one is looked up by its name in
  // them. If the reload gives nothing, the catalog of this render serves.
  const takeUnit = async ({ unitName }: { unitName: string }) => {
    const units = (await grid.onReloadUnits?.()) ?? catalog;
    editor.change(id, (row) => newUnitPicked(row, unitName, units));
  };
  return <AddItemUnitModal open onClose={onClose} onSave={takeUnit} />;
}
