/*
 * Draws the open list of the item picker: a header with column titles, one row for each item and a
 * row for adding a new one. What was typed, which rows exist and what is highlighted all belong to
 * the picker object, and this component only lays them out. Header and rows share one styled
 * wrapper with fixed widths, which keeps their columns in line.
 */
import Add from '@mui/icons-material/Add';
import Button from '@mui/material/Button';
import { styled } from '@mui/material/styles';
import { PickerList } from '@renderer/foundation/forms/picker/picker-list';
import type { Picker } from '@renderer/foundation/forms/picker/use-picker';
import { type ItemOption, isServiceOption } from '@renderer/foundation/transactions/item-option';
import { heights, type, typeStyle, weight } from '@renderer/theme/tokens';
import { formatCurrency } from '@shared/format/currency';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { useTranslation } from 'react-i18next';
import { itemStockView } from './stock-view';

const ITEM_LOCATION_MAX = 25;
/**
 * The optional columns widen the list instead of squeezing the name: with purchase price and
 * location it is at least 600 + 92 + 120 = 812 wide.
 */
const WIDTH = { list: 600, price: 92, stock: 70, location: 120 };

/**
 * With display: contents the wrapper has no box of its own, so its spans are laid out directly by
 * the row around it. React writes data-low={false} as "false", so [data-low] matches both states
 * and colours them green; the red rule has equal weight and must come after it. Undefined leaves
 * the attribute out, and the cell stays uncoloured.
 */
const Columns = styled('div')(({ theme: { palette } }) => ({
  display: 'contents',
  '& > span': { flex: 'none', overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' },
  '& .name': { flex: 1 },
  '& small': { ...typeStyle(type.caption), color: palette.text.secondary },
  '& .add': { color: palette.primary.main },
  '& .price': { width: WIDTH.price, textAlign: 'right' },
  '& .stock': { width: WIDTH.stock, textAlign: 'right' },
  '& .location': { width: WIDTH.location, paddingInlineStart: 8 },
  '& [data-low]': { fontWeight: weight.bold, color: palette.success.main },
  '& [data-low=true]': { color: palette.error.main },
}));

interface OptionalColumns {
  showPurchasePrice: boolean;
  showLocation: boolean;
}

interface ItemListProps extends OptionalColumns {
  picker: Picker<ItemOption>;
  mayAdd: boolean;
  note?: string;
}

export function ItemList({ picker, mayAdd, note, ...columns }: ItemListProps) {
  const { t } = useTranslation('sales', { keyPrefix: 'itemPicker' });
  const { showPurchasePrice, showLocation } = columns;
  // Trimmed, so that blanks alone count as nothing typed and the add row shows its general text.
  const name = picker.typed.trim();
  const header = (
    <Columns>
      <span className="name">
        {mayAdd && (
          <Button size="small" tabIndex={-1} startIcon={<Add />} onClick={() => picker.openDialog(name)}>
            {t('add')}
          </Button>
        )}
      </span>
      <span className="price">{t('salePrice')}</span>
      {showPurchasePrice && <span className="price">{t('purchasePrice')}</span>}
      <span className="stock">{t('stock')}</span>
      {showLocation && <span className="location">{t('location')}</span>}
    </Columns>
  );
  const addRow = (
    <Columns>
      <Add fontSize="small" color="primary" />
      <span className="name add">{name ? t('addTyped', { name }) : t('add')}</span>
    </Columns>
  );
  return (
    <PickerList
      picker={picker}
      minWidth={WIDTH.list + (showPurchasePrice ? WIDTH.price : 0) + (showLocation ? WIDTH.location : 0)}
      rowHeight={heights.control}
      header={header}
      renderRow={(item) => (item.addRow ? addRow : <ItemRow item={item} {...columns} />)}
      noRows={t('noMatch')}
      note={note}
    />
  );
}

/**
 * A service has no stock text and an empty purchase price, but its cells are still drawn so that
 * later columns do not shift.
 */
function ItemRow({ item, showPurchasePrice, showLocation }: OptionalColumns & { item: ItemOption }) {
  const stock = itemStockView(item, getUtilitySettings().getQuantityDecimal());
  const location = item.location?.trim() ?? '';
  // Shortens only the tooltip: 30 characters become the first 25 and '...', while exactly 25 stay
  // whole. The cell itself is cut by its width.
  const locationTip = location.length > ITEM_LOCATION_MAX ? `${location.slice(0, ITEM_LOCATION_MAX)}...` : location;
  return (
    <Columns>
      <span className="name" title={item.itemName}>
        {item.itemName} {item.itemCode && <small>({item.itemCode})</small>}
      </span>
      <span className="price">{formatCurrency(item.salePrice)}</span>
      {showPurchasePrice && (
        <span className="price">{!isServiceOption(item) && formatCurrency(item.purchasePrice)}</span>
      )}
      <span className="stock" data-low={stock?.low}>
        {stock?.text}
      </span>
      {showLocation && (
        <span className="location" title={locationTip}>
          {location || '-'}
        </span>
      )}
    </Columns>
  );
}
