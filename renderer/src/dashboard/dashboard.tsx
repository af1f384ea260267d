import FilterList from '@mui/icons-material/FilterListOutlined';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import LinearProgress from '@mui/material/LinearProgress';
import MenuItem from '@mui/material/MenuItem';
import Select from '@mui/material/Select';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell } from '@renderer/foundation/page/screens';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useAppLocked } from '@renderer/foundation/rights/lock-state';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { createStore } from '@renderer/foundation/state/store';
import { fadeInSx } from '@renderer/theme/motion';
import { radiusSx } from '@renderer/theme/tokens';
import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { DashboardView } from './dashboard-view';
import { DASHBOARD_PERIODS, type DashboardPeriod } from './figures/periods';
import { askForFigures, FIGURE_RIGHTS, type FigureName } from './figures/requests';
import { buildDashboardState, type DashboardState, type DashboardText } from './figures/state';

const PROGRESS_SX = { position: 'absolute', top: 6, insetInline: 16, height: 3, borderRadius: radiusSx.pill } as const;

async function loadDashboardData(
  period: DashboardPeriod,
  allowed: Readonly<Record<FigureName, boolean>>,
  t: DashboardText,
): Promise<{ state: DashboardState; failed: FigureName[] }> {
  try {
    const { answers, failed } = await askForFigures(period, allowed, t);
    return { state: buildDashboardState(answers, t), failed };
  } catch (error) {
    console.error('Failed to load live database metrics:', error);
    throw error;
  }
}

/** By the step of the window's history: the way back leads to the same figures, and the menu to those of all time. */
const chosenPeriods = createStore<Readonly<Record<string, DashboardPeriod>>>({});

/** The home screen: the business at a glance. */
export function Dashboard() {
  const { t } = useTranslation('dashboard');
  const { key } = useLocation();
  const period = chosenPeriods.use()[key] ?? 'ALL_TIME';
  // Under the lock every request is refused.
  const locked = useAppLocked();
  const { user } = useUrpSession();
  const { allowed, ready } = useUrpAccess(FIGURE_RIGHTS);
  const asks = ready && !locked;
  const { value, loading, error, reload } = useLoaded(
    async () => (asks ? loadDashboardData(period, allowed, t) : undefined),
    t('requests.all'),
    `${period} ${asks} ${user?.userId} ${Object.values(allowed)}`,
  );
  const failed = error ? ['all'] : (value?.failed ?? []);

  return (
    <Box sx={{ position: 'relative' }}>
      <PageHeader
        title={t('nav:home')}
        onRefresh={reload}
        refreshing={loading}
        toolbar={
          <PeriodSelect
            period={period}
            onChange={(period) => chosenPeriods.set({ ...chosenPeriods.get(), [key]: period })}
          />
        }
      />
      {loading && <LinearProgress aria-hidden sx={PROGRESS_SX} />}
      <PageShell>
        {failed.length > 0 && (
          <Alert
            severity="warning"
            sx={fadeInSx}
            action={
              <Button color="inherit" size="small" onClick={reload}>
                {t('retry')}
              </Button>
            }
          >
            {t('loadFailed', { list: failed.map((name) => t(`requests.${name}`)).join(', ') })}
          </Alert>
        )}
        <DashboardView
          state={value?.state}
          period={period}
          loading={loading}
          isKnown={(name) => allowed[name] && !failed.includes(name)}
        />
      </PageShell>
    </Box>
  );
}

function PeriodSelect({ period, onChange }: { period: DashboardPeriod; onChange: (period: DashboardPeriod) => void }) {
  const { t } = useTranslation('dashboard');
  return (
    <Select
      value={period}
      onChange={({ target }) => onChange(target.value)}
      inputProps={{ 'aria-label': t('period') }}
      startAdornment={
        <InputAdornment position="start">
          <FilterList fontSize="small" />
        </InputAdornment>
      }
    >
      {DASHBOARD_PERIODS.map((period) => (
        <MenuItem key={period} value={period}>
          {t(`periods.${period}`)}
        </MenuItem>
      ))}
    </Select>
  );
}
