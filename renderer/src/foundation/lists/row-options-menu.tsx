import MoreVert from '@mui/icons-material/MoreVert';
import IconButton from '@mui/material/IconButton';
import ListItemIcon from '@mui/material/ListItemIcon';
import ListItemText from '@mui/material/ListItemText';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import type { GridValidRowModel } from '@mui/x-data-grid';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { CellTabStop } from '@renderer/foundation/page/cell-tab-stop';
import { type ReactNode, type SyntheticEvent, use, useState } from 'react';

export interface RowAction {
  /** Unique in the menu. */
  key: string;
  label: string;
  /** A second line. */
  detail?: string;
  icon?: ReactNode;
  onClick: () => void;
  disabled?: boolean;
  disabledReason?: string;
  /** A rule under the entry. */
  divider?: boolean;
  color?: 'error';
}

interface RowOptionsMenuProps {
  /** Asked when the menu opens: a page of rows has many menus, and most are never seen. */
  actions: () => readonly RowAction[];
  size?: 'small' | 'medium';
  ariaLabel?: string;
}

/** Keeps the menu's clicks and keys from reaching the row. */
const keep = (event: SyntheticEvent) => event.stopPropagation();

export function RowOptionsMenu({ actions, size = 'small', ariaLabel = 'Row Options Menu' }: RowOptionsMenuProps) {
  const tabIndex = use(CellTabStop);
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const [open, setOpen] = useState(false);
  return (
    <>
      <IconButton
        size={size}
        tabIndex={tabIndex}
        aria-label={ariaLabel}
        aria-haspopup="menu"
        aria-expanded={open}
        onClick={(event) => {
          keep(event);
          setAnchor(event.currentTarget);
          setOpen(true);
        }}
        onDoubleClick={keep}
      >
        <MoreVert fontSize="small" />
      </IconButton>
      {anchor && (
        <Menu
          open={open}
          anchorEl={anchor}
          onClose={() => setOpen(false)}
          onClick={keep}
          onDoubleClick={keep}
          onKeyDown={keep}
          slotProps={{ transition: { onExited: () => setAnchor(null) } }}
        >
          {actions().map((action) => (
            <Tooltip
              key={action.key}
              title={action.disabled ? action.disabledReason : undefined}
              placement="left"
              describeChild
            >
              <MenuItem
                divider={action.divider}
                // Not `disabled`: the entry must stay reachable so that its tooltip can give the reason.
                aria-disabled={action.disabled}
                sx={{ ...(action.color && { color: 'error.main' }), ...(action.disabled && { opacity: 0.5 }) }}
                onClick={() => {
                  if (action.disabled) return;
                  setOpen(false);
                  action.onClick();
                }}
              >
                {action.icon && <ListItemIcon sx={action.color && { color: 'inherit' }}>{action.icon}</ListItemIcon>}
                <ListItemText
                  disableTypography
                  primary={action.label}
                  secondary={
                    action.detail && (
                      <Typography variant="caption" component="div">
                        {action.detail}
                      </Typography>
                    )
                  }
                />
              </MenuItem>
            </Tooltip>
          ))}
        </Menu>
      )}
    </>
  );
}

/** The menu of each row, from the entries that the user gets. A rule sets a delete apart; no entries, no menu. */
export const menuColumn = <Row extends GridValidRowModel>(
  entriesOf: (row: Row) => readonly (RowAction | false)[],
): GridColumn<Row> =>
  actionsCol((row) => {
    const entries = entriesOf(row).filter((entry) => entry !== false);
    const ruled = () => entries.map((entry, place) => ({ ...entry, divider: entries[place + 1]?.color === 'error' }));
    return entries.length > 0 && <RowOptionsMenu actions={ruled} />;
  });
