/*
 * Draws the editable item lines with blank rows below them and turns picks, edits and removals
 * into steps on the rows. The rows belong to the parent: each change goes up as a function and
 * comes back as new props. Picking an item prices its line and then moves the focus to the
 * quantity, or opens a dialog for an unknown item. What the grid keeps itself is the pending new
 * item and the table element in which focus is moved.
 */
import { inPlace } from '@renderer/foundation/input/going-on';
import { useLast } from '@renderer/foundation/state/use-last';
import { finishedLines, repriceLine } from '@renderer/transactions/amounts/line-amounts';
import type { LinePatch } from '@renderer/transactions/lines/rules/grid-rows';
import { newBlankLine } from '@renderer/transactions/lines/rules/new-lines';
import { BlankPickerPlaceholder } from '@renderer/transactions/lines/table/blank-row';
import { RemoveLineButton } from '@renderer/transactions/lines/table/remove-line-button';
import { ColumnHeads, TotalsRow, tableMinWidth } from '@renderer/transactions/lines/table/table-edges';
import { TableFrame } from '@renderer/transactions/lines/table/table-frame';
import { useBlankRows } from '@renderer/transactions/lines/table/use-blank-rows';
import { leavesLine, useCellFocus } from '@renderer/transactions/lines/table/use-cell-focus';
import { type FocusEvent, useState } from 'react';
import { flushSync } from 'react-dom';
import { ExpenseItemDialog } from '../dialogs/expense-item-dialog';
import { useExpenseTexts } from '../kinds';
import { isSameName } from '../names';
import { ExpenseItemPicker, type ItemChoices, type PickedBy } from './expense-item-picker';
import { expenseLineColumns } from './expense-line-columns';
import {
  type ExpenseItemOption,
  type ExpenseLineRow,
  type ExpenseLines,
  type ExpensePricing,
  isUsedRow,
  namesItem,
  pricedExpenseLine,
} from './expense-lines';

interface ExpenseLineGridProps {
  rows: ExpenseLines;
  /** Takes a step, so that changes in quick succession build on each other. */
  onChange: (step: (rows: ExpenseLines) => ExpenseLines) => void;
  choices: ItemChoices;
  /**
   * Gives the list as just read, because the choices passed as props are still the old ones at
   * that moment.
   */
  reloadItems: () => Promise<readonly ExpenseItemOption[] | undefined>;
  pricing: ExpensePricing;
  cols: { discount: boolean; tax: boolean };
  readOnly: boolean;
  /** A save was refused for the item of some line. */
  isRefused: boolean;
}

/** The item lines of an expense or an other income. */
export function ExpenseLineGrid({
  rows,
  onChange,
  choices,
  reloadItems,
  pricing,
  cols,
  readOnly,
  isRefused,
}: ExpenseLineGridProps) {
  const t = useExpenseTexts();
  // Kept in state and not in a ref, so that a render follows once the element exists and the focus
  // hook receives it.
  const [box, setBox] = useState<HTMLElement | null>(null);
  const { focusCell, onFocus } = useCellFocus(box);
  const blanks = useBlankRows(rows.length, focusCell);
  // Remembers the line and its place while the dialog is open, for the created item to go there.
  const [newItem, setNewItem] = useState<{ name: string; line: ExpenseLineRow; index: number } | null>(null);
  // Keeps the last name while the dialog closes, when the pending item is null already.
  const asked = useLast(newItem);
  const columns = expenseLineColumns(cols, pricing.taxCodes);

  /** Changes the line, and appends it when it is not among the rows. */
  const put = (line: ExpenseLineRow, step: (line: ExpenseLineRow) => ExpenseLineRow) =>
    onChange((rows) =>
      rows.some(({ id }) => id === line.id)
        ? rows.map((row) => (row.id === line.id ? step(row) : row))
        : [...rows, step(line)],
    );
  // A typed discount amount leads and the percentage follows from it. After any other patch, such
  // as a new quantity, the percentage leads.
  const edit = (line: ExpenseLineRow, patch: LinePatch) =>
    put(line, (row) => repriceLine(row, patch, false, 'discountAmount' in patch ? 'amount' : 'percent'));
  const remove = (index: number) => {
    onChange((rows) => rows.filter((_, place) => place !== index));
    // The length is still the one before the removal. With three lines, two remain at 0 and 1, and
    // the focus goes to 2, the first blank row.
    focusCell(rows.length - 1, 'item', false);
  };

  const pick = (index: number, item: ExpenseItemOption, by: PickedBy) => {
    // An index past the rows comes from a blank row. It gets a fresh line, which is appended
    // because its id is not among the rows.
    const line = rows[index] ?? newBlankLine();
    if (!rows[index]) blanks.consume();
    put(line, (row) => pricedExpenseLine(row, item, pricing));
    // The user has already put the focus elsewhere, so it must not be pulled back.
    if (by === 'leaving') return;
    // Who goes on types the figures next, which no dialog may catch; the save creates the item that the line names.
    const asks = by === 'list' && item.id === 0 && choices.kind === 'expense' && choices.mayAddItem;
    // The line holds the typed name by now, so closing the dialog without saving loses nothing.
    if (asks) setNewItem({ name: item.itemName, line, index });
    else focusCell(index, 'quantity');
  };
  const takeNewItem = async (name: string) => {
    // The dialog reports only a name, so the item with its id and price is looked up in the list
    // read anew.
    const item = (await reloadItems())?.find(({ itemName }) => isSameName(itemName, name));
    if (!item || !newItem) return;
    // A dialog gives the focus back as it closes; only then may the line move it on.
    flushSync(() => setNewItem(null));
    // The line is found by its id and priced from its current state, not from the copy remembered
    // when the dialog opened.
    put(newItem.line, (row) => pricedExpenseLine(row, item, pricing));
    focusCell(newItem.index, 'quantity');
  };

  const onBlur = (event: FocusEvent) => {
    // Getting the same array back means there is nothing to finish, and no change is sent.
    if (leavesLine(event) && finishedLines(rows) !== rows) onChange(finishedLines);
  };

  // Agrees with the checks made on saving: every line needs a name, and an expense item not yet in
  // the list also needs the right to add items.
  const mayStay = (row: ExpenseLineRow) =>
    namesItem(row) && (row.itemId > 0 || choices.kind === 'income' || choices.mayAddItem);

  // The key is the id of the line, so after a removal the inputs below stay with their own lines
  // although their numbers move up.
  const lineRow = (row: ExpenseLineRow, index: number) => (
    <tr key={row.id} data-line={index}>
      <td className="number">{index + 1}</td>
      <td>
        <ExpenseItemPicker
          choices={choices}
          line={row}
          isWrong={isRefused && isUsedRow(row) && !mayStay(row)}
          onPick={(item, by) => pick(index, item, by)}
        />
      </td>
      {columns.map(({ key, className, cell }) => (
        <td key={key} className={className}>
          {cell(row, (patch) => edit(row, patch))}
        </td>
      ))}
      <td className="actions">
        {!readOnly && <RemoveLineButton tip={t('lines.removeTip')} onClick={() => remove(index)} />}
      </td>
    </tr>
  );

  const blankRow = (_: unknown, blank: number) => (
    <tr key={blanks.keyOf(blank)} data-line={rows.length + blank}>
      <td className="number faint">{rows.length + blank + 1}</td>
      <td {...inPlace('goods')}>
        {blanks.isLive(blank) ? (
          <ExpenseItemPicker choices={choices} onPick={(item, by) => pick(rows.length, item, by)} />
        ) : (
          <BlankPickerPlaceholder
            placeholder={t('lines.search')}
            ariaLabel={t('columns.item')}
            onActivate={() => blanks.promote(blank)}
          />
        )}
      </td>
      <td colSpan={columns.length + 1} />
    </tr>
  );

  // The disabled fieldset switches off the inputs inside it without a layout box of its own. The
  // totals leave out unused rows, and the spanning cells allow for the number, item and action
  // columns.
  return (
    <fieldset disabled={readOnly} style={{ display: 'contents' }}>
      <TableFrame ref={setBox} style={{ flex: '1 1 0', minHeight: 146 }}>
        <table aria-label={t('screen.itemsTab')} style={{ minWidth: tableMinWidth(columns), height: '100%' }}>
          <ColumnHeads columns={columns} />
          <tbody {...inPlace('line')} onFocus={onFocus} onBlur={onBlur}>
            {rows.map(lineRow)}
            {!readOnly && Array.from({ length: blanks.count }, blankRow)}
            <tr className="gap">
              <td colSpan={columns.length + 3} />
            </tr>
          </tbody>
          <TotalsRow rows={rows.filter(isUsedRow)} columns={columns} onAddRow={readOnly ? undefined : blanks.add} />
        </table>
      </TableFrame>
      <ExpenseItemDialog
        open={newItem !== null}
        initialName={asked?.name}
        showTax={pricing.itemwiseTax}
        onSaved={takeNewItem}
        onClose={() => setNewItem(null)}
      />
    </fieldset>
  );
}
