import { PickerField } from '@renderer/foundation/forms/picker/picker-field';
import { type Picker, usePicker } from '@renderer/foundation/forms/picker/use-picker';
import { showToast } from '@renderer/foundation/page/toasts';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { ItemFormModal } from '@renderer/items/form/item-form-modal';
import type { KeyboardEvent, Ref } from 'react';
import { useTranslation } from 'react-i18next';
import { itemList } from '../../lookups/lookups';
import { ItemList } from './item-list';
import {
  isItemBegun,
  itemNamed,
  itemPickerRows,
  markedItem,
  type NoItem,
  offeredItems,
  sameItemOption,
  savedItemFromList,
} from './item-search';

const PICKER_CHECKS = {
  purchasePrice: { resource: 'ITEM_PURCHASE_PRICE', action: 'view' },
  addItem: { resource: 'ITEM', action: 'add' },
} as const;

/** How an item was picked: from the list, by Tab, or by leaving the field in another way. */
export type PickedBy = 'list' | 'tab' | 'leaving';

interface ItemPickerProps {
  items: readonly ItemOption[];
  value: ItemOption | null;
  onChange: (item: ItemOption | null, by: PickedBy) => void;
  /** The field is left with a text that names no item; with none when it was emptied. */
  onLeft: (text: string, by: PickedBy) => void;
  /** That text, given back for as long as it stands in the field. */
  leftText?: string;
  problem?: NoItem;
  onItemAdded?: (item: ItemOption) => void;
  label: string;
  placeholder?: string;
  inputRef?: Ref<HTMLInputElement>;
  /** A bare input for a table cell; the label is only its name. */
  inCell?: boolean;
  /** The caller moves the focus itself after a pick by Tab. */
  keepsTab?: boolean;
}

export function ItemPicker(props: ItemPickerProps) {
  const { items, value, onChange, onLeft, onItemAdded, label, placeholder } = props;
  const { t } = useTranslation('sales');
  const { allowed } = useUrpAccess(PICKER_CHECKS);
  const showPurchasePrice = useFeature('show_purchase_price_in_picker') && allowed.purchasePrice;
  const { options, hasLocations } = offeredItems(items);
  const isInactive = (typed: string) => itemNamed(items, typed) === 'inactive';

  const picker: Picker<ItemOption> = usePicker({
    valueText: value?.itemName ?? '',
    leftText: props.leftText,
    rowsFor: (typed) => itemPickerRows(options, typed, allowed.addItem && !isInactive(typed), value),
    startRow(typed, rows) {
      // Opening the list of a line and pressing Enter must not change its item.
      if (value && !typed.trim()) return rows.findIndex((row) => sameItemOption(row, value));
      return isInactive(typed) ? -1 : markedItem(rows, typed);
    },
    isBegun: (typed) => !isInactive(typed) && isItemBegun(options, typed),
    onChoose: (row) => (row.addRow ? picker.openDialog(picker.typed) : onChange(row, 'list')),
    onLeave: () => picker.isTyped && take('leaving'),
  });
  const text = picker.typed.trim();

  /** What the typed text stands for when the user goes on without choosing. */
  function meantItem(): ItemOption | undefined {
    if (picker.reached) return picker.reached;
    const named = itemNamed(items, text);
    if (typeof named === 'object') return named;
    return text && named === 'unknown' && picker.typedSinceOpen ? picker.highlighted : undefined;
  }
  function take(by: PickedBy) {
    const item = meantItem();
    if (item && !item.addRow) onChange(item, by);
    else onLeft(text, by);
  }

  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    const isTab = event.key === 'Tab' && !event.shiftKey && !event.ctrlKey;
    if (props.keepsTab && isTab && picker.isTyped && event.currentTarget.value) {
      event.preventDefault();
      picker.reset();
      take('tab');
    } else picker.inputProps.onKeyDown(event);
  };

  const pickSaved = async (saved?: { itemName: string; itemType?: number }) => {
    if (!saved) return;
    const item = savedItemFromList((await itemList.reload()).options, saved);
    if (!item) return showToast.error(t('itemPicker.notListed'));
    // A dialog gives the focus back as it closes; only then may the line move it on.
    picker.closeDialog();
    picker.reset();
    onItemAdded?.(item);
    onChange(item, 'list');
  };

  const inputProps = { ...picker.inputProps, onKeyDown };
  const which = picker.isAsked ? t('itemPicker.which') : undefined;
  const problem = props.problem && !picker.isTyped ? t(`itemPicker.${props.problem}`) : undefined;
  return (
    <>
      {props.inCell ? (
        <>
          <input
            {...inputProps}
            data-cell="item"
            aria-label={label}
            aria-invalid={problem !== undefined}
            placeholder={placeholder}
          />
          {problem && <small className="below problem">{problem}</small>}
        </>
      ) : (
        <PickerField
          picker={{ ...picker, inputProps }}
          onClear={value ? () => onChange(null, 'list') : undefined}
          label={label}
          placeholder={placeholder}
          inputRef={props.inputRef}
          error={problem !== undefined}
          helperText={problem}
        />
      )}
      {picker.open && (
        <ItemList
          picker={picker}
          mayAdd={allowed.addItem}
          note={isInactive(text) ? t('itemPicker.inactiveNamed', { name: text }) : which}
          showPurchasePrice={showPurchasePrice}
          showLocation={hasLocations}
        />
      )}
      {picker.dialogName !== null && (
        <ItemFormModal
          open
          initialName={picker.dialogName}
          noSaveAndNew
          onClose={picker.closeDialog}
          onItemSaved={pickSaved}
        />
      )}
    </>
  );
}
