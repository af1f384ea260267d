/*
 * A button with a menu that switches the extra columns of a grid on and off and may lead to
 * further settings. Which columns are on belongs to the owner: a click reports the key with the
 * opposite of its present value, and the tick changes when new props arrive. The component's own
 * state is just the element that the menu hangs on.
 */
import CheckBox from '@mui/icons-material/CheckBox';
import CheckBoxOutlineBlank from '@mui/icons-material/CheckBoxOutlineBlank';
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import ViewColumnOutlined from '@mui/icons-material/ViewColumnOutlined';
import Divider from '@mui/material/Divider';
import ListItemIcon from '@mui/material/ListItemIcon';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { ExtraColumnKey, SaleLineItemGridProps } from '../grid-props';

/**
 * Also the order of the entries in the menu.
 */
const KEYS: readonly ExtraColumnKey[] = ['itemCode', 'category', 'hsn'];

export type ColumnMenuProps = Pick<SaleLineItemGridProps, 'extraColumns' | 'onToggleExtraColumn' | 'onMoreSettings'>;

/**
 * A key that is missing from extraColumns counts as off, so its first click reports true. Toggling
 * leaves the menu open for further columns.
 */
export function ColumnMenu({ extraColumns = {}, onToggleExtraColumn, onMoreSettings }: ColumnMenuProps) {
  const { t } = useTranslation('sales', { keyPrefix: 'lines' });
  // Serves as the open flag too: null means closed.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  // Has to stay behind the hooks, which React needs in the same order at each render. Without a
  // handler there is nothing to toggle, and the settings entry goes as well.
  if (!onToggleExtraColumn) return null;
  // Closes the menu before the settings are called up, so that it does not stay open over them.
  const openSettings = () => {
    setAnchor(null);
    onMoreSettings?.();
  };
  // The names are asked for with two keys: i18next takes the longer name where there is one and
  // the column's short name otherwise.
  return (
    <>
      <ActionIcon label={t('moreColumns')} icon={<ViewColumnOutlined fontSize="small" />} onClick={setAnchor} />
      <Menu open={anchor !== null} anchorEl={anchor} onClose={() => setAnchor(null)}>
        {KEYS.map((key) => (
          <MenuItem
            key={key}
            role="menuitemcheckbox"
            aria-checked={Boolean(extraColumns[key])}
            onClick={() => onToggleExtraColumn(key, !extraColumns[key])}
          >
            <ListItemIcon>
              {extraColumns[key] ? (
                <CheckBox fontSize="small" color="primary" />
              ) : (
                <CheckBoxOutlineBlank fontSize="small" />
              )}
            </ListItemIcon>
            {t([`columnNames.${key}`, `columns.${key}`])}
          </MenuItem>
        ))}
        {onMoreSettings && <Divider />}
        {onMoreSettings && (
          <MenuItem onClick={openSettings}>
            <ListItemIcon>
              <SettingsOutlined fontSize="small" />
            </ListItemIcon>
            {t('moreSettings')}
          </MenuItem>
        )}
      </Menu>
    </>
  );
}
