import Badge from '@mui/material/Badge';
import CircularProgress from '@mui/material/CircularProgress';
import IconButton, { type IconButtonProps } from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { ON_WAY_BACK } from '@renderer/foundation/page/way-back';
import { type ReactNode, use } from 'react';
import { CellTabStop } from './cell-tab-stop';

interface ActionIconProps {
  /** The button's name, and its tooltip unless another one is given. */
  label: string;
  icon: ReactNode;
  /** Called with the button, so that the action can open a popup there; `clicks` is 2 for the end of a double click. */
  onClick?: (anchor: HTMLElement, clicks: number) => void;
  /** A number above 1 is shown as it is, 1 or `true` as a dot. */
  badge?: number | boolean;
  color?: IconButtonProps['color'];
  autoFocus?: boolean;
  disabled?: boolean;
  /** For a button beside fields: what is typed next would press it, or go nowhere. */
  onWayBack?: boolean;
  /** Shows a spinner in place of the icon and disables the button. */
  loading?: boolean;
  tooltip?: ReactNode;
  /** The keyboard shortcut that presses this button. */
  shortcut?: string;
  testId?: string;
}

export function ActionIcon({
  label,
  icon,
  onClick,
  badge,
  color,
  autoFocus,
  disabled,
  onWayBack = false,
  loading,
  tooltip = label,
  shortcut,
  testId,
}: ActionIconProps) {
  const cellTabStop = use(CellTabStop);
  const button = (
    <Tooltip title={tooltip}>
      <IconButton
        aria-label={label}
        tabIndex={cellTabStop}
        {...(onWayBack && ON_WAY_BACK)}
        color={color}
        autoFocus={autoFocus}
        disabled={disabled}
        loading={loading}
        loadingIndicator={loading && <CircularProgress aria-label={label} color="inherit" size={18} />}
        onClick={({ currentTarget, detail }) => onClick?.(currentTarget, detail)}
        data-shortcut={shortcut}
        data-testid={testId}
      >
        {icon}
      </IconButton>
    </Tooltip>
  );
  if (badge === undefined) return button;
  const count = Number(badge);
  // Around the button, so that the figure is no part of its name.
  return (
    <Badge
      color="primary"
      badgeContent={count}
      max={Number.POSITIVE_INFINITY}
      variant={count === 1 ? 'dot' : 'standard'}
      sx={{ '& .MuiBadge-badge': { top: 6, right: 6, pointerEvents: 'none' } }}
    >
      {button}
    </Badge>
  );
}
