/*
 * Describes the columns between the item and the buttons of a line: their order, widths, names,
 * cells and totals. lineColumns filters one fixed table by the switches, then adds the names in
 * the current language and the room for an additional button. The cells read from the row and
 * write through the scope's editor, addressed by row id. Factories make the cells that differ in
 * just a field, and they run once, when the module loads.
 */
import { LimitedCellInput } from '@renderer/foundation/forms/limited-input';
import { type NumericFilterSpec, NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { lineUnitRate } from '@renderer/foundation/transactions/line-units';
import { manualPrice, typedDiscount } from '@renderer/foundation/transactions/pricing-basics';
import { shownFields } from '@renderer/items/tracking/batch-values';
import { texts } from '@renderer/texts/texts';
import { formatCurrency } from '@shared/format/currency';
import { fmtQty } from '@shared/format/plain-numbers';
import { UNIT_PRICE_PLACES } from '@shared/format/unit-price';
import type { TrackingConfig } from '@shared/items/tracking';
import { DESCRIPTION_MAX } from '@shared/text-limits';
import type { ComponentType } from 'react';
import type { lineTotals } from '../../amounts/line-amounts';
import type { TxnLineRow } from '../../amounts/line-row';
import type { TxnLineColumns } from '../../kinds/line-columns';
import type { ExtraColumnKey } from '../grid-props';
import { type LinePatch, pricedAsStored } from '../rules/grid-rows';
import { BatchCell, type CellProps, SerialsCell, TaxCell, UnitCell } from './choice-cells';
import { LastSalePricesButton } from './last-sale-prices-button';
import { NumberInput } from './number-input';

/**
 * A description of 17 characters has no tooltip, one of 18 has.
 */
const DESCRIPTION = { maxLength: DESCRIPTION_MAX, tooltipFrom: 18 };

type ColumnSwitches = Partial<TxnLineColumns & Record<ExtraColumnKey, boolean> & Pick<TrackingConfig, 'serialOn'>>;

/** A column between the item and the buttons. */
export interface LineColumn {
  /**
   * Names the column's texts as well, so a new key needs an entry under lines.columns unless
   * namesOf treats it apart.
   */
  key: string;
  width: number;
  /** What it can do with beside a long name, when that is far less than its width. */
  least?: number;
  header: string;
  /** The longer name. */
  label: string;
  /** Of its cells: "end" aligns figures, "text" has no input. */
  className?: 'end' | 'text' | 'text end';
  Cell: ComponentType<CellProps>;
  /**
   * Left out where a sum would mean nothing, as for a price or a percentage.
   */
  total?: (totals: ReturnType<typeof lineTotals>) => string;
}

/**
 * The extras of the item come first. The code from the item list steps in for itemCode alone, also
 * when the extra is an empty text.
 */
const extraCell =
  (key: ExtraColumnKey) =>
  ({ row, scope }: CellProps) => {
    const listed = key === 'itemCode' ? scope.itemsById.get(row.itemId)?.itemCode : '';
    const text = scope.itemExtras?.get(row.itemId)?.[key] || listed;
    return <span title={text}>{text}</span>;
  };

const DescriptionCell = ({ row: { id, description = '' }, scope, label }: CellProps) => (
  <LimitedCellInput
    data-cell="description"
    aria-label={label}
    autoComplete="off"
    maxLength={DESCRIPTION.maxLength}
    title={description.length >= DESCRIPTION.tooltipFrom ? description : undefined}
    value={description}
    onChange={({ target }) => scope.editor.patch(id, { description: target.value })}
  />
);

/**
 * Makes a component, so it must be called outside of rendering: a new component type at each
 * render would make React mount the input again, and it would lose the focus while somebody types.
 * A zero of freeQuantity or cess is shown as an empty field, one of count or quantity as 0. When
 * the field is emptied, count takes the empty value as it is and the other three store 0. What the
 * input reports as wrong is spread last, into the same patch.
 */
const figureCell =
  (field: 'count' | 'quantity' | 'freeQuantity' | 'cess') =>
  ({ row, scope, label }: CellProps) => (
    <NumberInput
      row={row}
      cell={field}
      label={label}
      value={field === 'quantity' || field === 'count' ? row[field] : row[field] || null}
      filter={field === 'cess' ? undefined : NumericFilters.quantity()}
      onChange={(value, wrong) =>
        scope.editor.patch(row.id, { [field]: field === 'count' ? value : (value ?? 0), ...wrong })
      }
    />
  );

/**
 * Percentage and amount depend on each other, so typedDiscount turns the typed one into the patch,
 * and the last argument tells the editor which of the two was typed. An emptied field counts as a
 * discount of 0.
 */
const discountCell =
  (field: 'discountPercent' | 'discountAmount') =>
  ({ row, scope, label }: CellProps) => (
    <NumberInput
      row={row}
      cell={field}
      label={label}
      value={row[field]}
      filter={field === 'discountPercent' ? NumericFilters.share() : undefined}
      onChange={(value, wrong) =>
        scope.editor.patch(
          row.id,
          typedDiscount(row, { [field]: value ?? 0, ...wrong }),
          field === 'discountAmount' ? 'amount' : 'percent',
        )
      }
    />
  );

/**
 * Allows a price more decimals when the line's unit holds several base units, because a price per
 * base unit may not come out even. At a unit rate of 12 the UNIT_PRICE_PLACES are added; at 1 the
 * usual digits of an amount remain.
 */
function priceFilter(row: TxnLineRow): NumericFilterSpec {
  const filter = NumericFilters.amount();
  const more = lineUnitRate(row) > 1 ? UNIT_PRICE_PLACES : 0;
  return { ...filter, digitsAfterDecimal: filter.digitsAfterDecimal + more };
}

/**
 * An unpriced row shows an empty, required field instead of its rate, so that a missing price is
 * not taken for a price of 0. The button for earlier prices needs lastPricesFor, the id it looks
 * them up by.
 */
function PriceCell({ row, scope: { editor, lastPricesFor }, label }: CellProps) {
  // Typed and picked prices both pass through manualPrice. A picked one is first converted by
  // pricedAsStored, since it comes before tax and per base unit, which need not be how this row
  // states its price.
  const price = (patch: LinePatch) => editor.patch(row.id, manualPrice(patch));
  return (
    <div className="side-by-side">
      <div className="price">
        <NumberInput
          row={row}
          cell="rate"
          label={label}
          value={row.unpriced ? null : row.rate}
          required={row.unpriced}
          filter={priceFilter(row)}
          onChange={(rate, wrong) => price({ rate: rate ?? 0, ...wrong })}
        />
        {row.wholesaleApplied && <small className="below wholesale">{texts.t('sales:lines.wholesale')}</small>}
      </div>
      {lastPricesFor && (
        <LastSalePricesButton
          itemId={row.itemId}
          nameId={lastPricesFor}
          onPick={(stored) => price(pricedAsStored(stored, row))}
        />
      )}
    </div>
  );
}

/**
 * Keeps a total of 0 out of columns that are often unused.
 */
const unlessZero = (value: number, format: (value: number) => string) => (value ? format(value) : '');

/**
 * A rule without "when" is shown whatever the switches say: quantity, rate and total.
 */
type ColumnRule = Omit<LineColumn, 'header' | 'label'> & { when?: keyof ColumnSwitches | 'anyBatch' | 'serialOn' };

/**
 * The order here is the order on the screen, as lineColumns filters without sorting.
 */
const COLUMNS: readonly ColumnRule[] = [
  { key: 'itemCode', when: 'itemCode', width: 90, className: 'text', Cell: extraCell('itemCode') },
  { key: 'category', when: 'category', width: 100, className: 'text', Cell: extraCell('category') },
  { key: 'hsn', when: 'hsn', width: 80, className: 'text', Cell: extraCell('hsn') },
  { key: 'description', when: 'description', width: 150, Cell: DescriptionCell },
  {
    key: 'count',
    when: 'count',
    width: 80,
    className: 'end',
    Cell: figureCell('count'),
    total: ({ count }) => unlessZero(count, fmtQty),
  },
  { key: 'batch', when: 'anyBatch', width: 110, Cell: BatchCell },
  { key: 'serials', when: 'serialOn', width: 130, Cell: SerialsCell },
  {
    key: 'quantity',
    width: 90,
    least: 72,
    className: 'end',
    Cell: figureCell('quantity'),
    // Shown even at 0, unlike the totals of count, free quantity and cess.
    total: ({ quantity }) => fmtQty(quantity),
  },
  {
    key: 'freeQuantity',
    when: 'freeQty',
    width: 90,
    least: 68,
    className: 'end',
    Cell: figureCell('freeQuantity'),
    total: ({ freeQuantity }) => unlessZero(freeQuantity, fmtQty),
  },
  { key: 'unit', when: 'unit', width: 110, least: 74, Cell: UnitCell },
  { key: 'rate', width: 110, className: 'end', Cell: PriceCell },
  {
    key: 'discountPercent',
    when: 'discount',
    width: 80,
    least: 56,
    className: 'end',
    Cell: discountCell('discountPercent'),
  },
  {
    key: 'discountAmount',
    when: 'discount',
    width: 100,
    className: 'end',
    Cell: discountCell('discountAmount'),
    total: ({ discount }) => formatCurrency(discount),
  },
  { key: 'taxId', when: 'tax', width: 120, least: 96, Cell: TaxCell },
  {
    key: 'taxAmount',
    when: 'tax',
    width: 110,
    className: 'text end',
    // A plain string is enough where nothing can be typed; the amount follows from other fields of
    // the line.
    Cell: ({ row }) => formatCurrency(row.taxAmount),
    total: ({ tax }) => formatCurrency(tax),
  },
  {
    key: 'cess',
    when: 'cess',
    width: 90,
    className: 'end',
    Cell: figureCell('cess'),
    total: ({ cess }) => unlessZero(cess, formatCurrency),
  },
  {
    key: 'total',
    width: 120,
    className: 'text end',
    // React draws nothing for false, so an unpriced row has an empty total instead of a misleading
    // 0.
    Cell: ({ row }) => !row.unpriced && <b>{formatCurrency(row.total)}</b>,
    total: ({ amount }) => formatCurrency(amount),
  },
];

/**
 * Serials and batches take their names from the tracking settings, the other columns from the
 * translations.
 */
function namesOf(key: string, tracking: TrackingConfig) {
  if (key === 'serials') return { header: tracking.serialName, label: tracking.serialName };
  if (key === 'batch') {
    // With fields named A and B the header is "A" and the label "A · B". With no shown field both
    // are empty.
    const names = shownFields(tracking).map(({ name }) => name);
    return { header: names[0] ?? '', label: names.join(' · ') };
  }
  // The short name is passed on as the default, so a column without a longer name uses it for
  // both.
  const header = texts.t(`sales:lines.columns.${key}`);
  return { header, label: texts.t(`sales:lines.columnNames.${key}`, header) };
}

/** Takes the button of the last sale prices beside a price of seven figures. */
const LAST_PRICES_WIDTH = 32;

/**
 * Reads the names at each call, so the columns have to be built again after a change of language
 * or of the tracking names.
 */
export function lineColumns(switches: ColumnSwitches, tracking: TrackingConfig): LineColumn[] {
  // The tracking settings come first, so that a switch of the same name overrules them.
  const shown = { ...tracking, ...switches };
  const hasButton = ({ key }: ColumnRule) => key === 'rate' && shown.showLastFiveSalePrice;
  // The table itself stays untouched, as each rule is copied. With the button for earlier prices,
  // the rate column grows from 110 to 142.
  return COLUMNS.filter(({ when }) => !when || shown[when]).map((rule) => ({
    ...rule,
    width: rule.width + (hasButton(rule) ? LAST_PRICES_WIDTH : 0),
    ...namesOf(rule.key, tracking),
  }));
}
