/*
 * Draws an empty line at the end of a grid, in a light or a full form. While not live, the goods
 * cell holds a read-only input whose focus calls onActivate; once the owner answers by setting
 * live, the real picker takes its place. What is picked or left behind as text goes up through
 * callbacks, as the row keeps no state of its own.
 */
import { inPlace } from '@renderer/foundation/input/going-on';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { useTranslation } from 'react-i18next';
import { ItemPicker, type PickedBy } from '../item-picker/item-picker';
import type { GridScope } from '../use-line-grid';

interface BlankRowProps {
  index: number;
  /**
   * The last cell spans one more than this, to fill the row behind the number and the goods.
   */
  columnCount: number;
  scope: GridScope;
  live: boolean;
  onActivate: () => void;
  onPick: (item: ItemOption, by: PickedBy) => void;
  onLeft: (text: string, by: PickedBy) => void;
}

/**
 * Index 0 is shown as 1 but has aria-rowindex 2, since that attribute counts from 1 and row 1 is
 * left free. A cleared picker (no item) and an empty text are held back, so the callbacks get real
 * values.
 */
export function BlankRow({ index, columnCount, scope, live, onActivate, onPick, onLeft }: BlankRowProps) {
  const { t } = useTranslation('sales', { keyPrefix: 'lines' });
  return (
    <tr data-line={index} aria-rowindex={index + 2}>
      <td className="number faint">{index + 1}</td>
      <td {...inPlace('goods')}>
        {live ? (
          <ItemPicker
            inCell
            keepsTab
            items={scope.items}
            value={null}
            onChange={(item, by) => item && onPick(item, by)}
            onLeft={(text, by) => text && onLeft(text, by)}
            onItemAdded={scope.onItemAdded}
            label={t('columns.item')}
            placeholder={t('search')}
          />
        ) : (
          <BlankPickerPlaceholder placeholder={t('search')} ariaLabel={t('columns.item')} onActivate={onActivate} />
        )}
      </td>
      <td colSpan={columnCount + 1} />
    </tr>
  );
}

interface PlaceholderProps {
  placeholder: string;
  ariaLabel: string;
  onActivate: () => void;
}

/** Stands in for a picker until it takes the focus. */
export function BlankPickerPlaceholder({ placeholder, ariaLabel, onActivate }: PlaceholderProps) {
  return <input readOnly className="blank" placeholder={placeholder} aria-label={ariaLabel} onFocus={onActivate} />;
}
