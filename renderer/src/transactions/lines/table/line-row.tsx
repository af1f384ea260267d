import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import type { TxnLineRow } from '../../amounts/line-row';
import { ItemPicker } from '../item-picker/item-picker';
import type { GridScope } from '../use-line-grid';
import type { LineColumn } from './columns';
import { RemoveLineButton } from './remove-line-button';

interface LineRowProps {
  row: TxnLineRow;
  index: number;
  scope: GridScope;
  columns: readonly LineColumn[];
  stockText?: string;
  stockLow?: boolean;
  onRemove: (index: number, id: number) => void;
}

export const LineRow = memo(function LineRow({
  row,
  index,
  scope,
  columns,
  stockText,
  stockLow,
  onRemove,
}: LineRowProps) {
  const { t } = useTranslation('sales', { keyPrefix: 'lines' });
  const { id, itemId, itemName } = row;
  return (
    <tr data-line={index} aria-rowindex={index + 2}>
      <td className="number">{index + 1}</td>
      <td>
        <div className={scope.quickEntry ? 'side-by-side' : 'side-by-side framed'}>
          {scope.quickEntry ? (
            <b className="name" title={itemName}>
              {itemName}
            </b>
          ) : (
            <ItemPicker
              inCell
              items={scope.items}
              value={scope.itemsById.get(itemId) ?? { id: itemId, itemName, salePrice: 0 }}
              onChange={(item) => item && scope.editor.changeItem(id, item)}
              onItemAdded={scope.onItemAdded}
              scanningOn={scope.scanningOn}
              label={t('columns.item')}
            />
          )}
          {stockText !== undefined && <small data-low={stockLow}>{t('stock', { qty: stockText })}</small>}
        </div>
      </td>
      {columns.map(({ key, className, label, Cell }) => (
        <td key={key} className={className}>
          <Cell row={row} scope={scope} label={label} />
        </td>
      ))}
      <td className="actions">
        <RemoveLineButton onClick={() => onRemove(index, id)} />
      </td>
    </tr>
  );
});
