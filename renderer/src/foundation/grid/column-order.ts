import type { GridColumn } from './grid-column';

/** The money columns move up to follow that many columns: they stay in sight where a grid scrolls sideways. */
export function withMoneyAfter<Column extends GridColumn>(columns: readonly Column[], count = columns.length) {
  const isMoney = ({ reportFormat }: Column) => reportFormat === 'money';
  const rest = columns.slice(count);
  return [...columns.slice(0, count), ...rest.filter(isMoney), ...rest.filter((column) => !isMoney(column))];
}
