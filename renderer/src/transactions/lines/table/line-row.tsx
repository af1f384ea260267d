/*
 * Draws one line of the bill as a table row: its number, its item, a cell for each column and the
 * remove button. Changes of the item go to `scope.editor` under the row's id, while `onPicked`
 * gets the index, because the focus moves by place. The row is memoised, so it skips a redraw only
 * while the parent passes the same `row`, `scope`, `columns` and callbacks.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { hasItem, isFilledRow, type TxnLineRow } from '../../amounts/line-row';
import { ItemPicker } from '../item-picker/item-picker';
import { itemNamed } from '../item-picker/item-search';
import type { GridScope } from '../use-line-grid';
import type { LineColumn } from './columns';
import { RemoveLineButton } from './remove-line-button';

interface LineRowProps {
  row: TxnLineRow;
  /**
   * Counted from 0 over all the lines, drawn or not. Index 4 shows the number 5 and is row 6 to a
   * screen reader, as the header is row 1.
   */
  index: number;
  scope: GridScope;
  columns: readonly LineColumn[];
  stockText?: string;
  stockLow?: boolean;
  /** The line has got another item, and its quantity follows. */
  onPicked: (index: number) => void;
  onRemove: (id: number) => void;
}

export const LineRow = memo(function LineRow({
  row,
  index,
  scope,
  columns,
  stockText,
  stockLow,
  onPicked,
  onRemove,
}: LineRowProps) {
  const { t } = useTranslation('sales', { keyPrefix: 'lines' });
  const { id, itemId, itemName, typedItem } = row;
  // A string is the reason why the typed name gives no item, and only that is shown as a problem.
  const found = isFilledRow(row) && !hasItem(row) ? itemNamed(scope.items, typedItem ?? '') : undefined;
  // An item that the list lacks still shows under the name the line holds.
  const listed = scope.itemsById.get(itemId) ?? { id: itemId, itemName, salePrice: 0 };
  return (
    <tr data-line={index} aria-rowindex={index + 2}>
      <td className="number">{index + 1}</td>
      <td>
        <div className={scope.quickEntry ? 'side-by-side' : 'side-by-side framed'} title={typedItem || itemName}>
          {scope.quickEntry ? (
            <b className="name">{typedItem || itemName}</b>
          ) : (
            <ItemPicker
              inCell
              items={scope.items}
              value={itemId > 0 ? listed : null}
              onChange={(item, by) => {
                // Emptying the picker leaves the line's item as it was.
                if (!item) return;
                scope.editor.changeItem(id, item);
                // When the pick came from leaving the field, the focus is already on its way
                // elsewhere and must not be pulled to the quantity.
                if (by !== 'leaving') onPicked(index);
              }}
              onLeft={(text) => scope.editor.patch(id, { typedItem: text })}
              leftText={typedItem}
              problem={typeof found === 'string' ? found : undefined}
              onItemAdded={scope.onItemAdded}
              label={t('columns.item')}
            />
          )}
          {stockText !== undefined && (
            <small className="stock" data-low={stockLow}>
              {t('stock', { qty: stockText })}
            </small>
          )}
        </div>
      </td>
      {columns.map(({ key, className, label, Cell }) => (
        <td key={key} className={className}>
          <Cell row={row} scope={scope} label={label} />
        </td>
      ))}
      <td className="actions">
        <RemoveLineButton onClick={() => onRemove(id)} />
      </td>
    </tr>
  );
});
