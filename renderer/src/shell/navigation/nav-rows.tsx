import Add from '@mui/icons-material/Add';
import ExpandMore from '@mui/icons-material/ExpandMore';
import Collapse from '@mui/material/Collapse';
import IconButton from '@mui/material/IconButton';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import ListItemButton from '@mui/material/ListItemButton';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import type { Theme } from '@mui/material/styles';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { useCloseOnLeave } from '@renderer/foundation/page/leave-guards';
import { EASE_OUT, navEnter } from '@renderer/theme/motion';
import { heights } from '@renderer/theme/tokens';
import { type MouseEventHandler, memo, type ReactNode, useContext, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { shortcutHintFor } from '../shortcuts/catalogue';
import { formatShortcut } from '../shortcuts/key-names';
import { NavContext } from './nav-context';
import type { NavGroup, NavLeaf } from './nav-entries';
import { NAV_ICONS, type NavIconName } from './nav-icons';

const ICON_SIZE = 20;
const ICON_GAP = 8;
const ROW_INSET = 16;
/** Nested labels start where those of the top level do. */
const NESTED_LABEL_INSET = ROW_INSET + ICON_SIZE + ICON_GAP;
const ROOM_FOR_ADD = 36;
const SLIDE = `280ms ${EASE_OUT}`;

const rowSx = ({ palette: { nav } }: Theme) => ({
  position: 'relative',
  gap: `${ICON_GAP}px`,
  minHeight: heights.bar,
  py: 0,
  px: `${ROW_INSET}px`,
  color: nav.textSoft,
  transition: 'background-color 200ms, color 200ms',
  '& .MuiSvgIcon-root': { fontSize: ICON_SIZE, flexShrink: 0, transition: `color 200ms, transform 240ms ${EASE_OUT}` },
  '&:hover': { backgroundColor: nav.hover, '& .nav-icon': { transform: 'translateX(2px)' } },
  '&:active': { backgroundColor: nav.pressed },
  '&.Mui-focusVisible': { backgroundColor: 'transparent', outline: `2px solid ${nav.focusRing}`, outlineOffset: -2 },
  '&::before': {
    content: '""',
    position: 'absolute',
    insetBlock: 0,
    insetInlineStart: 0,
    width: 3,
    backgroundColor: nav.accent,
    transform: 'scaleY(0)',
    transition: `transform ${SLIDE}`,
  },
  '&.Mui-selected': {
    color: nav.text,
    '&, &:hover, &.Mui-focusVisible': { backgroundColor: nav.activeBg },
    '& .nav-icon': { color: nav.accent },
    '&::before': { transform: 'none' },
  },
});

const nestedSx = { minHeight: heights.row, paddingInlineStart: `${NESTED_LABEL_INSET}px` };
const compactSx = { justifyContent: 'center', px: 0 };

const NavIcon = ({ name }: { name: NavIconName }) => {
  const Icon = NAV_ICONS[name];
  return <Icon className="nav-icon" />;
};

/** In the rail the label is told by the tooltip alone. */
function RowTooltip({ label, hint, children }: { label: string; hint?: string; children: React.ReactElement }) {
  const { compact } = useContext(NavContext);
  const text = hint ? `${label} (${formatShortcut(hint)})` : label;
  return (
    <Tooltip title={compact || hint ? text : ''} placement="right" enterDelay={compact ? undefined : 600}>
      {children}
    </Tooltip>
  );
}

interface LeafItemProps {
  leaf: NavLeaf;
  /** For the top level; a nested entry has none. */
  icon?: NavIconName;
  index: number;
  selected: boolean;
}

export const LeafItem = memo(function LeafItem({ leaf, icon, index, selected }: LeafItemProps) {
  const { t } = useTranslation('nav');
  const { compact, reportsMenuOpen, mayOpen, go } = useContext(NavContext);
  const { route, add } = leaf;
  const label = t(leaf.label);
  const hasAdd = !compact && add && mayOpen[add.route];
  return (
    <ListItem
      disablePadding
      sx={{
        ...navEnter(index),
        '&:hover, &:focus-within': { '& .nav-add': { opacity: 1 } },
      }}
    >
      <RowTooltip label={label} hint={shortcutHintFor(leaf.legacyFileName)}>
        <ListItemButton
          aria-label={label}
          aria-current={selected && !reportsMenuOpen ? 'page' : undefined}
          data-reports-menu-trigger={route === '/reports' || undefined}
          selected={selected}
          onClick={() => go(route)}
          sx={[
            rowSx,
            !icon && nestedSx,
            compact && compactSx,
            Boolean(hasAdd) && { paddingInlineEnd: `${ROOM_FOR_ADD}px` },
          ]}
        >
          {icon && <NavIcon name={icon} />}
          {!compact && <RowLabel nested={!icon}>{label}</RowLabel>}
        </ListItemButton>
      </RowTooltip>
      {hasAdd && (
        <NavAddButton
          label={t(add.label)}
          shown={selected}
          // A finger does not hover, so it would press what it cannot see.
          onClick={({ nativeEvent }) => go(selected || !isTouch(nativeEvent) ? add.route : route)}
        />
      )}
    </ListItem>
  );
});

const isTouch = (press: MouseEvent) => press instanceof PointerEvent && press.pointerType === 'touch';

/** So that the longest label has room beside its "+". Beside a scroll bar it takes two lines. */
const FITTING = { letterSpacing: '-0.01em' };

const RowLabel = ({ nested = false, children }: { nested?: boolean; children: ReactNode }) => (
  <Typography
    variant={nested ? 'caption' : 'body2'}
    component="span"
    sx={{ flex: 1, textWrap: 'balance', ...(nested && FITTING) }}
  >
    {children}
  </Typography>
);

/** Beside its row rather than inside it, so that a click on one does not press the other. */
function NavAddButton({ label, shown, onClick }: { label: string; shown: boolean; onClick: MouseEventHandler }) {
  return (
    <Tooltip title={label} placement="right">
      <IconButton
        className="nav-add"
        aria-label={label}
        onClick={onClick}
        sx={({ palette: { nav } }) => ({
          position: 'absolute',
          insetInlineEnd: 8,
          width: heights.compact,
          height: heights.compact,
          color: nav.text,
          opacity: shown ? 1 : 0,
          transition: 'opacity 150ms',
          '&:hover': { backgroundColor: nav.pressed },
          '&.Mui-focusVisible': { outline: `2px solid ${nav.focusRing}`, outlineOffset: -2 },
        })}
      >
        <Add fontSize="small" />
      </IconButton>
    </Tooltip>
  );
}

interface GroupItemProps {
  group: NavGroup;
  index: number;
  /** The current screen's entry, when the group holds it. */
  activeRoute?: string;
  expanded: boolean;
  onToggle: (label: string) => void;
}

export const GroupItem = memo(function GroupItem({ group, index, activeRoute, expanded, onToggle }: GroupItemProps) {
  const { t } = useTranslation();
  const { compact } = useContext(NavContext);
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const label = t(group.label, { ns: 'nav' });
  const isOpen = compact ? anchor !== null : expanded;
  return (
    <ListItem disablePadding sx={{ ...navEnter(index), display: 'block' }}>
      <RowTooltip label={label}>
        <ListItemButton
          aria-expanded={isOpen}
          aria-label={t(isOpen ? 'shell.navGroupExpanded' : 'shell.navGroupCollapsed', { label })}
          aria-haspopup={compact ? 'menu' : undefined}
          onClick={({ currentTarget }) => {
            onToggle(label);
            if (compact) setAnchor(currentTarget);
          }}
          sx={[
            rowSx,
            compact && compactSx,
            Boolean(activeRoute) && { color: 'nav.text', '& .nav-icon': { color: 'nav.accent' } },
          ]}
        >
          <NavIcon name={group.icon} />
          {!compact && (
            <>
              <RowLabel>{label}</RowLabel>
              <ExpandMore
                sx={{ transform: expanded ? 'rotate(180deg)' : 'none', '&&': { transition: `transform ${SLIDE}` } }}
              />
            </>
          )}
        </ListItemButton>
      </RowTooltip>
      {compact && <GroupMenu group={group} activeRoute={activeRoute} anchor={anchor} onClose={() => setAnchor(null)} />}
      {!compact && (
        <Collapse
          in={expanded}
          timeout={280}
          easing={EASE_OUT}
          unmountOnExit
          // A group near the lower edge would open out of sight.
          onEntered={(entries) => entries.scrollIntoView({ behavior: 'smooth', block: 'nearest' })}
        >
          <List disablePadding>
            {group.children.map((leaf, position) => (
              <LeafItem key={leaf.route} leaf={leaf} index={position} selected={leaf.route === activeRoute} />
            ))}
          </List>
        </Collapse>
      )}
    </ListItem>
  );
});

interface GroupMenuProps {
  group: NavGroup;
  activeRoute?: string;
  anchor: HTMLElement | null;
  onClose: () => void;
}

/** The rail has no room for a group's entries: they open beside it. */
function GroupMenu({ group, activeRoute, anchor, onClose }: GroupMenuProps) {
  const { t } = useTranslation('nav');
  const { go } = useContext(NavContext);
  useCloseOnLeave(onClose);
  return (
    <Menu
      open={Boolean(anchor)}
      anchorEl={anchor}
      onClose={onClose}
      anchorOrigin={{ vertical: 'top', horizontal: 'right' }}
      slotProps={{ list: { 'aria-label': t(group.label) } }}
    >
      {group.children.map(({ route, label }) => (
        <MenuItem
          key={route}
          selected={route === activeRoute}
          onClick={() => {
            onClose();
            go(route);
          }}
        >
          {t(label)}
        </MenuItem>
      ))}
    </Menu>
  );
}
