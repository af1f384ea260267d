import ChevronLeft from '@mui/icons-material/ChevronLeft';
import InfoOutlined from '@mui/icons-material/InfoOutlined';
import MoreVert from '@mui/icons-material/MoreVert';
import Refresh from '@mui/icons-material/Refresh';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import IconButton from '@mui/material/IconButton';
import ListItemIcon from '@mui/material/ListItemIcon';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { ThemeProvider, useTheme } from '@mui/material/styles';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import useMediaQuery from '@mui/material/useMediaQuery';
import { useNewDay } from '@renderer/foundation/dates/today';
import { headerBarTheme } from '@renderer/theme/default-sizes';
import { fieldWidth, heights, MIRROR_IN_RTL_SX } from '@renderer/theme/tokens';
import { type ReactNode, useEffect, useId, useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { ActionIcon } from './action-icon';
import { requestLeave } from './leave-guards';
import { WAY_BACK } from './list-memory';
import { claimShellHeader, useShellHeaderSlot, useTopShellHeader } from './shell-header';

const MAX_SECONDARY_ACTIONS = 2;
/** In a window this narrow, the title needs the room of the buttons and texts beside it. */
const NARROW = '(max-width: 959.98px)';
/** In a window this narrow, the way back, the headline and the contact buttons would leave the title no room. */
export const CROWDED = '(max-width: 1279.98px)';

export interface PageAction {
  /** Unique within the list. */
  id: string;
  label: string;
  icon: ReactNode;
  /** Called with the element from which the action was chosen. */
  onClick: (anchor: HTMLElement) => void;
  /** "secondary" may be shown as a button; every other action is in the menu. */
  kind?: 'secondary' | 'overflow';
  disabled?: boolean;
  tooltip?: string;
  testId?: string;
}

interface PageHeaderStartProps {
  title: string;
  backTo?: { label: string; href?: string; onClick?: () => void };
  titleMenu?: ReactNode;
  count?: number;
  info?: string;
  crumb?: ReactNode;
  headline?: ReactNode;
  tabs?: ReactNode;
}

/** A screen lists all its actions in order, with a falsy value for each that the user does not get. */
export type PageActions = readonly (PageAction | false | undefined)[];

interface PageHeaderEndProps {
  toolbar?: ReactNode;
  onRefresh?: () => void;
  refreshing?: boolean;
  actions?: PageActions;
  /** The page's one contained button. */
  primaryAction?: ReactNode;
}

export type PageHeaderProps = PageHeaderStartProps & PageHeaderEndProps;

/** Divides a page's actions into icon buttons and the overflow menu. */
export function splitPageActions(
  actions: PageActions = [],
  mostButtons = MAX_SECONDARY_ACTIONS,
): { buttons: PageAction[]; menu: PageAction[] } {
  const buttons: PageAction[] = [];
  const menu: PageAction[] = [];
  for (const action of actions) {
    if (!action) continue;
    const asButton = action.kind === 'secondary' && buttons.length < mostButtons;
    (asButton ? buttons : menu).push(action);
  }
  return { buttons, menu };
}

const counts = new Intl.NumberFormat(undefined, { maximumFractionDigits: 0 });

/** A count as whole number with digit grouping. */
export function formatCount(count: number | null | undefined, locale?: string): string {
  const whole = Number.isFinite(count) ? Math.round(count as number) : 0;
  return locale ? whole.toLocaleString(locale) : counts.format(whole);
}

const PROGRAM = 'Borvik';

/** The system shows it where the user changes from one window to another. */
function useWindowTitle(page: string): void {
  useEffect(() => {
    if (!page) return;
    document.title = `${page} - ${PROGRAM}`;
    return () => {
      document.title = PROGRAM;
    };
  }, [page]);
}

/** Names the screen: in the frame's title bar, or as a bar of its own on a page outside the frame. */
export function PageHeader(options: PageHeaderProps) {
  const slots = useShellHeaderSlot();
  const id = useId();
  const top = useTopShellHeader();
  // What is overdue, or of this month, may be so no longer.
  useNewDay(() => options.onRefresh?.());
  useLayoutEffect(() => {
    if (slots) return claimShellHeader(id);
  }, [slots, id]);
  useWindowTitle(!slots || top === id ? options.title : '');

  if (!slots) return <PageHeaderBar {...options} />;
  if (top !== id) return null;
  return (
    <>
      {slots.start && createPortal(<PageHeaderStart {...options} inBar />, slots.start)}
      {slots.end && createPortal(<PageHeaderEnd {...options} inBar />, slots.end)}
    </>
  );
}

function PageHeaderBar(options: PageHeaderProps) {
  return (
    <Box sx={{ display: 'flex', alignItems: 'center', minHeight: heights.bar }}>
      <PageHeaderStart {...options} />
      <Box sx={{ flex: '1 0 8px' }} />
      <PageHeaderEnd {...options} />
    </Box>
  );
}

function PageHeaderStart({
  title,
  backTo,
  titleMenu,
  count,
  info,
  crumb,
  headline,
  tabs,
  inBar = false,
}: PageHeaderStartProps & { inBar?: boolean }) {
  const { t } = useTranslation();
  const narrow = useMediaQuery(NARROW);
  return (
    <ThemeProvider theme={headerBarTheme}>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: 1, minWidth: 0, ...(inBar && { height: '100%' }) }}>
        {backTo && <BackLink {...backTo} />}
        <Tooltip title={(narrow && info) || title}>
          <Typography variant="pageTitle" component="h1" noWrap>
            {title}
          </Typography>
        </Tooltip>
        {titleMenu}
        {typeof count === 'number' && <Chip label={formatCount(count)} />}
        {info && !narrow && <ActionIcon label={t('shell.aboutPage')} tooltip={info} icon={<InfoOutlined />} />}
        {crumb}
        {headline}
        {tabs && (
          // The tabs can be scrolled; the title can not, so it keeps its room longer.
          <Box sx={{ alignSelf: 'stretch', display: 'flex', alignItems: 'flex-end', minWidth: 0, flexShrink: 1e6 }}>
            {tabs}
          </Box>
        )}
      </Box>
    </ThemeProvider>
  );
}

function BackLink({ label, href, onClick }: NonNullable<PageHeaderStartProps['backTo']>) {
  const { t } = useTranslation();
  const crowded = useMediaQuery(CROWDED);
  const navigate = useNavigate();
  const goBack = () => {
    if (onClick) onClick();
    else if (href) requestLeave(() => navigate(href, WAY_BACK));
  };
  return (
    <Tooltip title={label}>
      {crowded ? (
        <IconButton aria-label={t('shell.backTo', { label })} onClick={goBack}>
          <ChevronLeft sx={MIRROR_IN_RTL_SX} />
        </IconButton>
      ) : (
        <Button
          color="inherit"
          aria-label={t('shell.backTo', { label })}
          onClick={goBack}
          startIcon={<ChevronLeft sx={MIRROR_IN_RTL_SX} />}
          sx={{ height: heights.control, maxWidth: fieldWidth.md, flexShrink: 0, color: 'text.secondary' }}
        >
          <Box component="span" sx={{ overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' }}>
            {label}
          </Box>
        </Button>
      )}
    </Tooltip>
  );
}

function PageHeaderEnd({
  toolbar,
  onRefresh,
  refreshing = false,
  actions,
  primaryAction,
  inBar = false,
}: PageHeaderEndProps & { inBar?: boolean }) {
  const { t } = useTranslation();
  const { buttons, menu } = splitPageActions(actions, useMediaQuery(NARROW) ? 0 : undefined);
  const isEmpty = !toolbar && !onRefresh && buttons.length + menu.length === 0 && !primaryAction;
  if (isEmpty && !inBar) return null;
  return (
    <ThemeProvider theme={headerBarTheme}>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: 0.5, flexShrink: 0 }}>
        {toolbar}
        {onRefresh && (
          <ActionIcon label={t('shell.refresh')} icon={<Refresh />} onClick={onRefresh} loading={refreshing} />
        )}
        {buttons.map(({ id, kind, ...action }) => (
          <ActionIcon key={id} {...action} />
        ))}
        {menu.length > 0 && <OverflowMenu actions={menu} />}
        {primaryAction && <Box sx={{ marginInlineStart: 0.5 }}>{primaryAction}</Box>}
      </Box>
    </ThemeProvider>
  );
}

function OverflowMenu({ actions }: { actions: readonly PageAction[] }) {
  const { t } = useTranslation();
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const end = useTheme().direction === 'rtl' ? 'left' : 'right';
  return (
    <>
      <ActionIcon label={t('shell.moreActions')} icon={<MoreVert />} onClick={setAnchor} />
      <Menu
        open={Boolean(anchor)}
        anchorEl={anchor}
        onClose={() => setAnchor(null)}
        anchorOrigin={{ vertical: 'bottom', horizontal: end }}
        transformOrigin={{ vertical: 'top', horizontal: end }}
      >
        {actions.map((action) => (
          <MenuItem
            key={action.id}
            disabled={action.disabled}
            title={action.tooltip}
            data-testid={action.testId}
            onClick={() => {
              setAnchor(null);
              action.onClick(anchor!);
            }}
          >
            <ListItemIcon>{action.icon}</ListItemIcon>
            {action.label}
          </MenuItem>
        ))}
      </Menu>
    </>
  );
}
