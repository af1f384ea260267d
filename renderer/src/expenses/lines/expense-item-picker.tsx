import Typography from '@mui/material/Typography';
import { LimitedCellInput } from '@renderer/foundation/forms/limited-input';
import { PickerList } from '@renderer/foundation/forms/picker/picker-list';
import { type Picker, usePicker } from '@renderer/foundation/forms/picker/use-picker';
import { formatCurrency } from '@shared/format/currency';
import { typedFigure } from '@shared/format/typed-figure';
import { ITEM_NAME_MAX } from '@shared/text-limits';
import type { KeyboardEvent } from 'react';
import { type EntryKind, useExpenseTexts } from '../kinds';
import { type ExpenseItemOption, type ExpenseLineRow, expenseItemNamed, expenseItemRows } from './expense-lines';

export interface ItemChoices {
  kind: EntryKind;
  items: readonly ExpenseItemOption[];
  mayAddItem: boolean;
}

/** From the list, by Tab, or by leaving the field in another way. */
export type PickedBy = 'list' | 'tab' | 'leaving';

interface ExpenseItemPickerProps {
  choices: ItemChoices;
  /** None in a blank row. */
  line?: ExpenseLineRow;
  isWrong?: boolean;
  onPick: (item: ExpenseItemOption, by: PickedBy) => void;
}

export function ExpenseItemPicker({
  choices: { kind, items, mayAddItem },
  line,
  isWrong,
  onPick,
}: ExpenseItemPickerProps) {
  const t = useExpenseTexts();
  const ownName = items.find(({ id }) => id === line?.itemId)?.itemName ?? line?.itemName ?? '';
  /** Most numbers are quantities typed too early, so they name no item but one of exactly that name. */
  const isFigure = (typed: string) => typedFigure(typed) !== undefined && expenseItemNamed(items, typed).id === 0;
  const picker: Picker<ExpenseItemOption> = usePicker({
    valueText: ownName,
    rowsFor: (typed) => expenseItemRows(items, typed, kind, mayAddItem),
    // Opening the list of a line and pressing Enter must not change its item.
    startRow(typed, rows) {
      if (isFigure(typed)) return -1;
      return ownName && !typed.trim() ? rows.findIndex((row) => row.itemName === ownName) : 0;
    },
    onChoose: (item) => onPick(item, 'list'),
    // The first match is only an offer to Enter and Tab. Who clicks elsewhere means what he typed.
    onLeave() {
      const left = picker.reached ? meant : named;
      if (left) onPick(left, 'leaving');
    },
  });
  const named =
    picker.typed.trim() === '' || isFigure(picker.typed) ? undefined : expenseItemNamed(items, picker.typed);
  const meant = named && (picker.highlighted ?? named);

  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    const isPlain = !event.shiftKey && !event.ctrlKey && !event.nativeEvent.isComposing;
    if (!meant || !isPlain || !['Enter', 'Tab'].includes(event.key)) return picker.inputProps.onKeyDown(event);
    event.preventDefault();
    if (event.key === 'Enter') return picker.choose(meant);
    picker.reset();
    onPick(meant, 'tab');
  };

  const renderRow = ({ id, itemName, purchasePrice }: ExpenseItemOption) => (
    <>
      <Typography variant="body2" color={id === 0 ? 'primary' : undefined} noWrap sx={{ flex: 1 }}>
        {id === 0 ? t(`${kind}.addItemOption`, { name: itemName }) : itemName}
      </Typography>
      {id > 0 && kind === 'expense' && formatCurrency(purchasePrice)}
    </>
  );

  return (
    <>
      <LimitedCellInput
        {...picker.inputProps}
        data-cell="item"
        aria-label={t('columns.item')}
        aria-invalid={isWrong}
        placeholder={t('lines.search')}
        maxLength={ITEM_NAME_MAX}
        onKeyDown={onKeyDown}
        onFocus={({ target }) => target.select()}
      />
      {picker.open && (
        <PickerList picker={picker} minWidth={320} rowHeight={36} renderRow={renderRow} noRows={t('lines.noMatch')} />
      )}
    </>
  );
}
