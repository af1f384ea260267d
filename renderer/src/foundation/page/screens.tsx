import Box from '@mui/material/Box';
import Chip from '@mui/material/Chip';
import Paper from '@mui/material/Paper';
import Stack from '@mui/material/Stack';
import type { SxProps, Theme } from '@mui/material/styles';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import useMediaQuery from '@mui/material/useMediaQuery';
import { CHROME_TOP_PAD, chromeTopPad, radiusSx, sp, space } from '@renderer/theme/tokens';
import { formatCurrency } from '@shared/format/currency';
import type { ReactNode } from 'react';
import { ActionIcon } from './action-icon';
import { CROWDED, PageHeader, type PageHeaderProps } from './page-header';

/** The room around a page, in units of 8 px. */
export const PAGE_GUTTER_SX = { px: 2, py: 2 } as const;
/** A column that takes the remaining height and may shrink to none, so that a grid inside scrolls itself. */
export const FILL_COLUMN_SX = { display: 'flex', flexDirection: 'column', flex: 1, minHeight: 0, minWidth: 0 } as const;

export function FillColumn({ children }: { children: ReactNode }) {
  return <Box sx={FILL_COLUMN_SX}>{children}</Box>;
}

interface PageShellProps {
  children: ReactNode;
  maxWidth?: number | string;
  /** Takes the full height of its place. */
  fill?: boolean;
  /** Units between the sections. */
  gap?: number;
}

/** An ordinary page: a column of sections with the page gutter around them. */
export function PageShell({ children, maxWidth, fill = false, gap = 2 }: PageShellProps) {
  return (
    <Stack
      sx={{
        ...PAGE_GUTTER_SX,
        pt: chromeTopPad(space.md),
        gap,
        width: '100%',
        maxWidth,
        minHeight: 0,
        ...(fill && { height: '100%' }),
      }}
    >
      {children}
    </Stack>
  );
}

/** A long page outside the frame. It scrolls below the title strip, which would let it show through. */
export function WindowPage({ children, maxWidth }: Pick<PageShellProps, 'children' | 'maxWidth'>) {
  return (
    <Box sx={{ position: 'fixed', inset: 0, top: CHROME_TOP_PAD, overflow: 'auto' }}>
      <Stack sx={{ ...PAGE_GUTTER_SX, gap: 2, maxWidth, mx: 'auto' }}>{children}</Stack>
    </Box>
  );
}

const PANEL_PADDING = { none: 0, sm: sp.sm, md: sp.md, lg: sp.lg } as const;

interface PanelProps {
  padding?: keyof typeof PANEL_PADDING;
  children: ReactNode;
  sx?: SxProps<Theme>;
}

export function Panel({ padding = 'md', children, sx }: PanelProps) {
  return (
    <Paper variant="outlined" sx={[{ p: PANEL_PADDING[padding] }, ...(Array.isArray(sx) ? sx : [sx])]}>
      {children}
    </Paper>
  );
}

interface CenteredCardProps {
  centerText?: boolean;
  padding?: keyof typeof PANEL_PADDING;
  children: ReactNode;
}

export function CenteredCard({ centerText = true, padding, children }: CenteredCardProps) {
  return (
    <Panel padding={padding} sx={{ ...(!padding && { p: sp.xl }), ...(centerText && { textAlign: 'center' }) }}>
      {children}
    </Panel>
  );
}

interface ListScreenProps {
  header: PageHeaderProps;
  /** As a rule a filter row. */
  filters?: ReactNode;
  /** Between the filters and the body: a notice. */
  above?: ReactNode;
  /** As a rule the data grid. */
  children: ReactNode;
  /** Without a header and side gutters, inside another screen. */
  embedded?: boolean;
}

/** In a window this narrow, the title bar has no room for a list's tabs beside its buttons. */
const NO_ROOM_FOR_TABS = '(max-width: 1099.98px)';

export function ListScreen({ header, filters, above, children, embedded = false }: ListScreenProps) {
  const isNarrow = useMediaQuery(NO_ROOM_FOR_TABS);
  const tabsBelow = isNarrow && !embedded && header.tabs;
  return (
    <>
      {/* The grid's footer shows the count. */}
      {!embedded && <PageHeader {...header} count={undefined} tabs={!isNarrow && header.tabs} />}
      <ScreenColumn sx={{ ...(embedded && { px: 0 }), ...((embedded || tabsBelow) && { pt: 0 }) }}>
        {tabsBelow && <TabRow>{tabsBelow}</TabRow>}
        {filters}
        {above}
        <Box sx={{ ...FILL_COLUMN_SX, gap: 1 }}>{children}</Box>
      </ScreenColumn>
    </>
  );
}

export interface ContactButton {
  id: string;
  label: string;
  icon: ReactNode;
  onClick: () => void;
  disabled?: boolean;
}

interface DetailScreenProps {
  header: PageHeaderProps;
  contacts?: readonly ContactButton[];
  tabs?: ReactNode;
  children: ReactNode;
}

export function DetailScreen({ header, contacts, tabs, children }: DetailScreenProps) {
  const crowded = useMediaQuery(CROWDED);
  const toolbar = contacts?.length
    ? contacts.map(({ id, ...contact }) => <ActionIcon key={id} {...contact} />)
    : undefined;
  return (
    <>
      <PageHeader {...header} {...(crowded ? { headline: undefined } : { toolbar })} />
      <ScreenColumn sx={tabs ? { pt: 0 } : {}}>
        {crowded && (header.headline || toolbar) && (
          <Box sx={{ display: 'flex', alignItems: 'center', gap: 0.5, ...(tabs ? { mt: 1, mb: -1 } : {}) }}>
            <Box sx={{ flex: 1, minWidth: 0 }}>{header.headline}</Box>
            {toolbar}
          </Box>
        )}
        {tabs && <TabRow>{tabs}</TabRow>}
        <Box sx={{ ...FILL_COLUMN_SX, gap: 1 }}>{children}</Box>
      </ScreenColumn>
    </>
  );
}

const TabRow = ({ children }: { children: ReactNode }) => (
  <Box sx={{ borderBottom: 1, borderColor: 'divider', flexShrink: 0 }}>{children}</Box>
);

/** Fills the height of its place and leaves scrolling to the grid inside. */
function ScreenColumn({ sx, children }: { sx: object; children: ReactNode }) {
  return (
    <Box sx={{ ...FILL_COLUMN_SX, ...PAGE_GUTTER_SX, gap: 1, height: '100%', overflow: 'hidden', ...sx }}>
      {children}
    </Box>
  );
}

const STATUS_COLORS: Record<string, string> = {
  PAID: 'success.main',
  COMPLETED: 'success.main',
  CONVERTED: 'success.main',
  ACTIVE: 'success.main',
  CLOSED: 'success.main',
  OVERDUE: 'error.main',
  CANCELLED: 'error.main',
  // Grey but readable: the colour of disabled text is too pale for a word that informs.
  INACTIVE: 'text.secondary',
};

const statusColor = (status: string | null | undefined): string =>
  STATUS_COLORS[status?.toUpperCase() ?? ''] ?? 'info.main';

/** A status in bold, in the colour that the same status has everywhere. */
export function StatusText({ status, label }: { status?: string | null; label: string }) {
  return (
    <Box component="span" sx={{ fontWeight: 'fontWeightBold', color: statusColor(status) }}>
      {label}
    </Box>
  );
}

interface BalanceChipProps {
  label: string;
  tone?: 'default' | 'success' | 'error';
  title?: string;
}

export function BalanceChip({ label, tone = 'default', title }: BalanceChipProps) {
  return (
    <Tooltip title={title} describeChild>
      <Chip
        variant="outlined"
        color={tone}
        label={label}
        sx={{ fontWeight: 'fontWeightBold', borderRadius: radiusSx.control }}
      />
    </Tooltip>
  );
}

export interface ListSummaryItem {
  id: string;
  label: string;
  amount: number;
  color?: string;
  /** The bare number, such as a count. */
  plain?: boolean;
}

/** The totals line of a list. */
export function ListSummary({ items }: { items: readonly ListSummaryItem[] }) {
  return (
    <Box sx={{ display: 'flex', flexWrap: 'wrap', columnGap: 3, rowGap: 0.5 }}>
      {items.map(({ id, label, amount, color, plain }) => (
        <Typography key={id} variant="body2" color="textSecondary">
          {label}{' '}
          <Box component="span" sx={{ fontWeight: 'fontWeightBold', color: color ?? 'text.primary' }}>
            {plain ? amount : formatCurrency(amount)}
          </Box>
        </Typography>
      ))}
    </Box>
  );
}
