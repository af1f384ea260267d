import type { GridColumn } from '@renderer/foundation/grid/grid-column';

/** These stand last in a grid, hidden until the user shows them. */
export const LOW_VALUE_FIELDS: readonly string[] = ['phone', 'partyPhone', 'email', 'address', 'itemCode', 'unitName'];

/** With `moneyAfter`, the money columns move up to follow that many columns. */
export function reportColumnOrder(columns: readonly GridColumn[], moneyAfter = columns.length): GridColumn[] {
  const isLowValue = ({ field }: GridColumn) => LOW_VALUE_FIELDS.includes(field);
  const isMoney = ({ reportFormat }: GridColumn) => reportFormat === 'money';
  const main = columns.filter((column) => !isLowValue(column));
  const rest = main.slice(moneyAfter);
  return [
    ...main.slice(0, moneyAfter),
    ...rest.filter(isMoney),
    ...rest.filter((column) => !isMoney(column)),
    ...columns.filter(isLowValue),
  ];
}
