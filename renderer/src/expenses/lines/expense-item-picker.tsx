import Typography from '@mui/material/Typography';
import { PickerList } from '@renderer/foundation/forms/picker/picker-list';
import { type Picker, usePicker } from '@renderer/foundation/forms/picker/use-picker';
import { formatCurrency } from '@shared/format/currency';
import { type KeyboardEvent, useState } from 'react';
import { type EntryKind, useExpenseTexts } from '../kinds';
import { type ExpenseItemOption, type ExpenseLineRow, itemPickerRows, typedItem } from './expense-lines';

const NAME_MAX = 256;

export interface ItemChoices {
  kind: EntryKind;
  items: readonly ExpenseItemOption[];
  mayAddItem: boolean;
}

interface ExpenseItemPickerProps {
  choices: ItemChoices;
  /** None in a blank row. */
  line?: ExpenseLineRow;
  /** `leaving` when the focus is already on its way elsewhere. */
  onPick: (item: ExpenseItemOption, leaving: boolean) => void;
}

export function ExpenseItemPicker({ choices: { kind, items, mayAddItem }, line, onPick }: ExpenseItemPickerProps) {
  const t = useExpenseTexts();
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const ownName = items.find(({ id }) => id === line?.itemId)?.itemName ?? line?.itemName ?? '';
  const picker: Picker<ExpenseItemOption> = usePicker({
    valueText: ownName,
    rowsFor: (typed) => itemPickerRows(items, typed, kind, mayAddItem),
    // Opening the list of a line and pressing Enter must not change its item.
    startRow: (typed, rows) => (ownName && !typed.trim() ? rows.findIndex((row) => row.itemName === ownName) : 0),
    onChoose: (item) => onPick(item, false),
    onClear() {},
    // A click elsewhere does not open the dialog for a new expense item.
    onLeave: () => meant && (meant.id > 0 || kind === 'income') && onPick(meant, true),
  });
  const meant = picker.typed.trim() === '' ? undefined : (picker.highlighted ?? typedItem(picker.typed));

  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    const isPlain = !event.shiftKey && !event.ctrlKey && !event.nativeEvent.isComposing;
    if (meant && isPlain && (event.key === 'Enter' || event.key === 'Tab')) {
      event.preventDefault();
      picker.choose(meant);
    } else picker.inputProps.onKeyDown(event);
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
      <input
        {...picker.inputProps}
        ref={setAnchor}
        data-cell="item"
        aria-label={t('columns.item')}
        placeholder={t('lines.search')}
        maxLength={NAME_MAX}
        onKeyDown={onKeyDown}
        onFocus={({ target }) => target.select()}
      />
      {picker.open && (
        <PickerList
          picker={picker}
          anchor={anchor}
          minWidth={320}
          rowHeight={36}
          renderRow={renderRow}
          noRows={t('lines.noMatch')}
        />
      )}
    </>
  );
}
