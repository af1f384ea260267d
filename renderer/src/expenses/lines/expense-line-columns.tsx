/*
 * Describes the columns of the item lines as data: width, heading, how a cell is drawn and what
 * stands in the totals row. The grid calls each cell with its row and a change function, and an
 * edit comes back as a patch; repricing the line is left to the grid. Texts are looked up while
 * the columns are built.
 */
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { texts } from '@renderer/texts/texts';
import type { LinePatch } from '@renderer/transactions/lines/rules/grid-rows';
import { taxRateOf } from '@renderer/transactions/lines/rules/new-lines';
import { CellSelect } from '@renderer/transactions/lines/table/cell-select';
import type { LineColumn } from '@renderer/transactions/lines/table/columns';
import { NumberInput } from '@renderer/transactions/lines/table/number-input';
import { formatCurrency } from '@shared/format/currency';
import { fmtQty } from '@shared/format/plain-numbers';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import type { ReactNode } from 'react';
import type { ExpenseLineRow } from './expense-lines';

interface ExpenseLineColumn extends Omit<LineColumn, 'Cell'> {
  /**
   * Replaces the cell component of the shared column type with a plain function that knows the
   * rows of this grid.
   */
  cell: (row: ExpenseLineRow, change: (patch: LinePatch) => void) => ReactNode;
}

type Figure = 'quantity' | 'rate' | 'discountPercent' | 'discountAmount';

const text = (key: string) => texts.t(`expenses:lines.${key}`);

/**
 * The extra settings are spread last, so they can replace the heading or add a total.
 */
function figureColumn(key: Figure, width: number, more?: Partial<ExpenseLineColumn>): ExpenseLineColumn {
  const label = text(key);
  return {
    key,
    width,
    header: label,
    label,
    className: 'end',
    // A discount of 0 shows as an empty field, a quantity or rate of 0 as 0. Clearing a field
    // stores 0, and the marks for a wrong entry travel in the same patch.
    cell: (row, change) => (
      <NumberInput
        row={row}
        cell={key}
        label={label}
        value={key === 'quantity' || key === 'rate' ? row[key] : row[key] || null}
        filter={key === 'discountPercent' ? NumericFilters.share() : undefined}
        onChange={(value, wrong) => change({ [key]: value ?? 0, ...wrong })}
      />
    ),
    ...more,
  };
}

function taxColumns(taxCodes: readonly TaxCodeOption[]): ExpenseLineColumn[] {
  const label = text('tax');
  // The select needs a value for no tax and uses 0, while the row stores null.
  const choices = [
    { value: 0, label: texts.t('expenses:items.noTax') },
    ...taxCodes.map(({ id, name }) => ({ value: id, label: name })),
  ];
  return [
    {
      key: 'taxId',
      width: 130,
      header: label,
      label,
      // Id and rate change in one patch, so a line never carries the rate of the tax it had
      // before.
      cell: ({ taxId }, change) => (
        <CellSelect
          label={label}
          value={taxId ?? 0}
          shown={choices.find(({ value }) => value === (taxId ?? 0))?.label ?? ''}
          choices={choices}
          onChange={(id) => change({ taxId: id || null, taxRate: taxRateOf(taxCodes, id) })}
        />
      ),
    },
    {
      key: 'taxAmount',
      width: 110,
      header: '',
      label,
      className: 'text end',
      cell: ({ taxAmount }) => formatCurrency(taxAmount),
      total: ({ tax }) => formatCurrency(tax),
    },
  ];
}

/** The columns between the item and the button. */
export function expenseLineColumns(shown: { discount: boolean; tax: boolean }, taxCodes: readonly TaxCodeOption[]) {
  const discounts = [
    figureColumn('discountPercent', 110),
    figureColumn('discountAmount', 100, {
      header: text('discount'),
      // Summed under the amount only, since percentages of different lines do not add up.
      total: ({ discount }) => formatCurrency(discount),
    }),
  ];
  const amount: ExpenseLineColumn = {
    key: 'total',
    width: 120,
    header: text('total'),
    label: text('total'),
    className: 'text end',
    cell: ({ total }) => <b>{formatCurrency(total)}</b>,
    total: ({ amount }) => formatCurrency(amount),
  };
  return [
    figureColumn('quantity', 90, { total: ({ quantity }) => fmtQty(quantity) }),
    figureColumn('rate', 110),
    ...(shown.discount ? discounts : []),
    ...(shown.tax ? taxColumns(taxCodes) : []),
    amount,
  ];
}
