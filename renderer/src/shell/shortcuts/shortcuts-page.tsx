import Box from '@mui/material/Box';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import ListItemButton from '@mui/material/ListItemButton';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { useFeature, useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { texts } from '@renderer/texts/texts';
import { heights } from '@renderer/theme/tokens';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import type { TFunction } from 'i18next';
import { useTranslation } from 'react-i18next';
import { Kbd } from './kbd';
import { formatShortcut } from './key-names';
import { useAvailability, useRunShortcut } from './run-shortcut';
import { activityRows, runnableRows, type ShortcutRow } from './shortcut-columns';

const COLUMN_MIN_WIDTH = 230;

/** Lists every key that the user can press, and runs the shortcut that he clicks. */
export function ShortcutsPage() {
  const { t } = useTranslation('common', { keyPrefix: 'shell.shortcutsPage' });
  const available = useAvailability();
  const hasEwayBills = useFeature('eway_bill_enabled');
  useSettingsSnapshot();
  const canMakeEwayBills = hasEwayBills && getUtilitySettings().getGSTEnabled();
  return (
    <>
      <PageHeader title={t('title')} info={t('info')} />
      <PageShell>
        <Box
          sx={{
            display: 'grid',
            gridTemplateColumns: `repeat(auto-fit, minmax(min(${COLUMN_MIN_WIDTH}px, 100%), 1fr))`,
            gap: 2,
            alignItems: 'start',
          }}
        >
          <Column
            title={t('actions')}
            hint={t('actionsHint', { alt: formatShortcut('Alt') })}
            modifier="Alt"
            rows={runnableRows('Alt', available)}
          />
          <Column
            title={t('navigation')}
            hint={t('navigationHint')}
            modifier="Shift"
            rows={runnableRows('Shift', available)}
          />
          <Column
            title={t('activities')}
            hint={t('activitiesHint')}
            modifier="Mod"
            rows={[...activityRows(canMakeEwayBills, t('closeFormTab')), { label: t('closeForm'), combo: 'Escape' }]}
          />
          <Column title={t('shellTitle')} hint={t('shellHint')} rows={appRows(t)} />
        </Box>
      </PageShell>
    </>
  );
}

const appRows = (t: TFunction<'common', 'shell.shortcutsPage'>): ShortcutRow[] => [
  { label: t('back'), combo: 'Alt+ArrowLeft' },
  { label: t('forward'), combo: 'Alt+ArrowRight' },
  { label: t('mouseBack'), combo: texts.t('shell.mouseBack') },
  { label: t('mouseForward'), combo: texts.t('shell.mouseForward') },
  { label: t('newMenu'), combo: 'Mod+Enter' },
  { label: t('search'), combo: 'Mod+K' },
  { label: t('reload'), combo: 'Mod+R' },
  { label: t('shortcuts'), combo: 'F12' },
];

interface ColumnProps {
  title: string;
  hint: string;
  /** Said once at the top, and left out of the rows below. */
  modifier?: string;
  rows: readonly ShortcutRow[];
}

function Column({ title, hint, modifier, rows }: ColumnProps) {
  const run = useRunShortcut();
  return (
    <Panel padding="none">
      <Box
        sx={{ display: 'flex', alignItems: 'center', gap: 1, px: 2, py: 1, borderBottom: 1, borderColor: 'divider' }}
      >
        <Tooltip title={hint} describeChild>
          <Typography variant="sectionTitle" component="h2">
            {title}
          </Typography>
        </Tooltip>
        {modifier && (
          <>
            <Kbd combo={modifier} />
            <Typography variant="secondary">+ …</Typography>
          </>
        )}
      </Box>
      <List disablePadding dense>
        {rows.map(({ label, combo, target }) => {
          const face = (
            <>
              <Typography variant="body2" noWrap title={label} sx={{ flex: 1 }}>
                {label}
              </Typography>
              <Kbd combo={modifier && combo.startsWith(`${modifier}+`) ? combo.slice(modifier.length + 1) : combo} />
            </>
          );
          return (
            <ListItem key={label} disablePadding={Boolean(target)} sx={{ gap: 1, minHeight: heights.control }}>
              {target ? (
                <ListItemButton
                  aria-label={`${label} (${formatShortcut(combo)})`}
                  onClick={() => run(target)}
                  sx={{ gap: 1 }}
                >
                  {face}
                </ListItemButton>
              ) : (
                face
              )}
            </ListItem>
          );
        })}
      </List>
    </Panel>
  );
}
