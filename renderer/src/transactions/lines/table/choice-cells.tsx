/*
 * Cells of a sale line in which something is chosen instead of typed: unit, tax, batch and serial
 * numbers. Unit and tax are drop-downs that write to the row through the scope's editor. Batch and
 * serials are buttons that show a summary and hand the row's id to scope.ask, which also takes the
 * request for a new unit. The cells hold no copy of the row, so what they show follows from the
 * row they are given.
 */
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { batchFieldText, batchSummary, shownFields } from '@renderer/items/tracking/batch-values';
import { IstType } from '@shared/items/tracking';
import { useTranslation } from 'react-i18next';
import type { TxnLineRow } from '../../amounts/line-row';
import { taxRateOf } from '../rules/new-lines';
import { hasWrongSerials, missingTracking } from '../rules/tracked-lines';
import { lineUnitOptions, withLineUnit } from '../rules/unit-changes';
import type { GridScope } from '../use-line-grid';
import { CellSelect } from './cell-select';

const UNIT_CHECKS = { add: { resource: 'ITEM_UNIT', action: 'add' } } as const;

export interface CellProps {
  row: TxnLineRow;
  scope: GridScope;
  /** The name of the column. */
  label: string;
}

/**
 * A row without a unit counts as 0 here, so that it can match an option of that value. The
 * drop-down is locked once serials are chosen for an item that has both a base and a secondary
 * unit.
 */
export function UnitCell({ row, scope, label }: CellProps) {
  const { t } = useTranslation('sales');
  const { allowed } = useUrpAccess(UNIT_CHECKS);
  const item = scope.itemsById.get(row.itemId);
  const options = lineUnitOptions(row, { ...scope, item });
  // Stays undefined when the row's unit is not among the options; the cell then shows an empty
  // text and keeps the drop-down, even with a single option, so that a valid unit can be chosen.
  const chosen = options.find(({ value }) => value === (row.unitId ?? 0));
  if (chosen && options.length === 1) return <span className="name">{chosen.sname}</span>;
  // Offered from three options on, and to users who may add units.
  const addUnit = { label: t('lines.addUnit'), run: () => scope.ask({ about: 'unit', rowId: row.id }) };
  return (
    <CellSelect
      label={label}
      value={row.unitId ?? 0}
      shown={chosen?.sname ?? ''}
      choices={options}
      action={options.length > 2 && allowed.add ? addUnit : undefined}
      disabled={Boolean(row.serials?.length && item?.baseUnitId && item.secondaryUnitId)}
      onChange={(unitId) => scope.editor.change(row.id, (line, units) => withLineUnit(line, unitId, units))}
    />
  );
}

export function TaxCell({ row, scope: { taxCodes, editor }, label }: CellProps) {
  const { t } = useTranslation('sales');
  const choices = [
    { value: 0, label: t('lines.noTax') },
    ...taxCodes.map(({ id, name, rate }) => ({ value: id, label: `${name} (${rate}%)` })),
  ];
  // The list needs a number for "no tax", so null becomes 0 here and 0 becomes null again on a
  // change. The rate is patched together with the id, so the two cannot drift apart.
  const value = row.taxId ?? 0;
  // The narrow cell does not repeat a rate that the name tells already.
  const toldByName = taxCodes.find(({ id, name, rate }) => id === value && name.includes(`${rate}%`));
  // A code "GST 18%" of rate 18 shows as just that, while "Exempt" of rate 0 shows as "Exempt
  // (0%)". An id that is in neither list shows an empty text.
  return (
    <CellSelect
      label={label}
      value={value}
      shown={toldByName?.name ?? choices.find((choice) => choice.value === value)?.label ?? ''}
      choices={choices}
      onChange={(id) => editor.patch(row.id, { taxId: id || null, taxRate: taxRateOf(taxCodes, id) })}
    />
  );
}

interface TrackingButtonProps extends CellProps {
  about: 'batch' | 'serials';
  text?: string;
  tooltip?: string;
  invalid?: boolean;
}

/**
 * Without a text, the button invites to select if the item is tracked in this very way, and shows
 * a dash otherwise. A dash does not lock it: it is disabled solely while the row has no item.
 */
function TrackingButton({ row, scope, about, text, tooltip, invalid }: TrackingButtonProps) {
  const { t } = useTranslation();
  const isTracked = scope.itemsById.get(row.itemId)?.istType === (about === 'batch' ? IstType.BATCH : IstType.SERIAL);
  return (
    <button
      type="button"
      className="cell-button"
      data-cell={about}
      data-missing={missingTracking(row, scope) === about || undefined}
      aria-invalid={invalid}
      title={tooltip}
      disabled={!row.itemId}
      onClick={() => scope.ask({ about, rowId: row.id })}
    >
      {text || (isTracked ? t('actions.select') : '—')}
    </button>
  );
}

export function BatchCell(cell: CellProps) {
  const { batch = {} } = cell.row;
  const { tracking } = cell.scope;
  // In the order of the shown fields; the first one with a text becomes the button's text, and the
  // tooltip carries the summary.
  const values = shownFields(tracking).map((field) => batchFieldText(batch, field));
  return <TrackingButton {...cell} about="batch" text={values.find(Boolean)} tooltip={batchSummary(batch, tracking)} />;
}

export function SerialsCell(cell: CellProps) {
  const { t } = useTranslation('items');
  const { serials = [] } = cell.row;
  // Empty rather than "0 selected", so that the button falls back to its invitation or dash.
  const text = serials.length > 0 ? t('tracking.selected', { count: serials.length }) : '';
  const invalid = hasWrongSerials(cell.row, cell.scope.txnType);
  return <TrackingButton {...cell} about="serials" text={text} tooltip={serials.join(', ')} invalid={invalid} />;
}
