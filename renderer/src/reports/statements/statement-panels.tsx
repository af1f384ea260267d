import Box from '@mui/material/Box';
import ButtonBase from '@mui/material/ButtonBase';
import LinearProgress from '@mui/material/LinearProgress';
import Paper from '@mui/material/Paper';
import Typography from '@mui/material/Typography';
import { formatCurrency } from '@shared/format/currency';
import type { Emphasis } from '@shared/reports/report-cells';
import type { ReactNode } from 'react';
import { useReportLayout } from '../frame/layout-context';

const ROW_SX = { display: 'flex', alignItems: 'center', gap: 2, width: '100%', minHeight: 32, px: 2 } as const;

const LINK_SX = {
  textAlign: 'left',
  '&:hover, &.Mui-focusVisible': { bgcolor: 'action.hover' },
  '&.Mui-focusVisible': { outlineOffset: -2 },
} as const;

/** The two halves of a statement: side by side, or one above the other where there is no room. */
export function StatementPanels({ stretch, children }: { stretch?: boolean; children: ReactNode }) {
  const { loading } = useReportLayout();
  return (
    <Box
      sx={{
        position: 'relative',
        display: 'grid',
        gridTemplateColumns: 'repeat(auto-fit, minmax(min(400px, 100%), 1fr))',
        alignItems: stretch ? 'stretch' : 'start',
        gap: 2,
      }}
    >
      {loading && <LinearProgress sx={{ position: 'absolute', top: 0, insetInline: 0, height: 2 }} />}
      {children}
    </Box>
  );
}

interface StatementPanelProps {
  title: string;
  amountTitle?: string;
  foot?: ReactNode;
  children: ReactNode;
}

export function StatementPanel({ title, amountTitle, foot, children }: StatementPanelProps) {
  return (
    <Paper
      variant="outlined"
      component="section"
      aria-label={title}
      sx={{ display: 'flex', flexDirection: 'column', overflow: 'hidden' }}
    >
      <Box sx={{ ...ROW_SX, minHeight: 40, borderBottom: 1, borderColor: 'divider' }}>
        <Typography variant="sectionTitle" component="h2" sx={{ flex: 1 }}>
          {title}
        </Typography>
        <Typography variant="tableHeader" color="textSecondary">
          {amountTitle}
        </Typography>
      </Box>
      <Box sx={{ flex: 1 }}>{children}</Box>
      {foot && <Box sx={{ borderTop: 1, borderColor: 'divider' }}>{foot}</Box>}
    </Paper>
  );
}

interface StatementRowProps {
  label: string;
  amount?: number;
  emphasis?: Emphasis;
  /** Of the amount. */
  color?: string;
  /** In units of 8 px. */
  indent?: number;
  highlighted?: boolean;
  /** A small button, which stands in the indent. */
  toggle?: ReactNode;
  onClick?: () => void;
}

export function StatementRow(props: StatementRowProps) {
  const { label, amount, emphasis, color, indent = 0, highlighted, toggle, onClick } = props;
  const isResult = emphasis === 'result';
  const weight = emphasis === 'strong' && { fontWeight: 'fontWeightBold' };
  const sx = {
    ...ROW_SX,
    position: 'relative',
    paddingInlineStart: 2 + indent,
    ...(isResult && { minHeight: 40 }),
    ...(highlighted && { bgcolor: 'tokens.surfaceSubtle' }),
  } as const;
  const cells = (
    <>
      {toggle && <Box sx={{ position: 'absolute', insetInlineStart: 6 }}>{toggle}</Box>}
      <Typography
        component="span"
        variant={isResult ? 'total' : 'body2'}
        sx={{ flex: 1, overflowWrap: 'anywhere', ...weight }}
      >
        {label}
      </Typography>
      <Typography component="span" variant={isResult ? 'total' : 'amount'} sx={{ color, flexShrink: 0, ...weight }}>
        {amount !== undefined && formatCurrency(amount)}
      </Typography>
    </>
  );
  if (!onClick) return <Box sx={sx}>{cells}</Box>;
  return (
    <ButtonBase role="link" onClick={onClick} sx={{ ...sx, ...LINK_SX }}>
      {cells}
    </ButtonBase>
  );
}
