import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { textCol } from '@renderer/foundation/reports/report-columns';
import { useState } from 'react';

interface ReportPrintOption {
  key: string;
  /** In English. */
  label: string;
  /** The columns that documents leave out while the option is not ticked. */
  fields: readonly string[];
  /** What the ticked option adds to documents, unless the report has that column already. */
  column?: GridColumn;
}

export interface ReportPrintOptionsMenu {
  options: readonly ReportPrintOption[];
  values: Readonly<Record<string, boolean>>;
  onToggle(key: string): void;
}

/** An option for a text column that only documents have. */
const textColumnOption = (field: string, label: string, header: string, width: number): ReportPrintOption => ({
  key: field,
  label,
  fields: [field],
  column: textCol(field, header, { width }),
});

export const ITEM_DETAILS_OPTION = textColumnOption('itemDetails', 'Print Item Details', 'Item Details', 300);
export const DESCRIPTION_OPTION = textColumnOption('description', 'Print Description', 'Description', 240);
export const PAYMENT_STATUS_OPTION: ReportPrintOption = {
  key: 'paymentStatus',
  label: 'Print Payment Status',
  fields: ['status', 'paymentStatus'],
};

/** The ticks last as long as the screen. A falsy option is one that this company does not get. */
export function usePrintOptions(
  options: readonly (ReportPrintOption | false)[],
  ticked: ReportPrintOptionsMenu['values'] = {},
): ReportPrintOptionsMenu {
  const [values, setValues] = useState(ticked);
  return {
    options: options.filter((option) => option !== false),
    values,
    onToggle: (key) => setValues((before) => ({ ...before, [key]: !before[key] })),
  };
}

export function documentColumnsFor(
  columns: readonly GridColumn[],
  { options, values }: Omit<ReportPrintOptionsMenu, 'onToggle'>,
): GridColumn[] {
  const kept = columns.filter((column) =>
    options.every(({ key, fields }) => values[key] || !fields.includes(column.field)),
  );
  const added = options.flatMap(({ key, column }) =>
    values[key] && column && kept.every(({ field }) => field !== column.field) ? [column] : [],
  );
  return [...kept, ...added];
}
