import History from '@mui/icons-material/History';
import Star from '@mui/icons-material/Star';
import Box from '@mui/material/Box';
import Chip from '@mui/material/Chip';
import Typography from '@mui/material/Typography';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell } from '@renderer/foundation/page/screens';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { firstOpenable, searchCatalog } from '../catalog/catalog';
import { useReportCatalog, useReportMenu } from '../catalog/use-catalog';
import { useGoTo } from '../catalog/use-report-navigate';
import { rememberedPeriodText } from '../frame/period-text';
import { useReportPrefs } from '../prefs/prefs-store';
import { CHART_SUFFIX } from '../prefs/report-prefs';
import { type QuickEntry, type QuickGroup, quickGroups } from './quick-groups';
import { NoReportsMatch, ReportSearch } from './report-search';
import { SectionPanel } from './section-panel';

export function ReportsHubPage() {
  const { t } = useTranslation('reports');
  const goTo = useGoTo();
  const [search, setSearch] = useState('');
  const input = useRef<HTMLInputElement>(null);
  const groups = quickGroups(useReportMenu(), useReportPrefs());
  const sections = searchCatalog(useReportCatalog(), search);
  const first = firstOpenable(sections);
  return (
    <PageShell>
      <PageHeader title={t('nav:reports.label')} info={t('hub.info')} />
      <ReportSearch input={input} value={search} onChange={setSearch} onEnter={() => first && goTo(first.route)} />
      {!search.trim() && groups.map((group) => <QuickChips key={group.id} {...group} />)}
      {sections.length === 0 && <NoReportsMatch />}
      <Box
        sx={{
          display: 'grid',
          gridTemplateColumns: 'repeat(auto-fill, minmax(min(320px, 100%), 1fr))',
          gap: 2,
          alignItems: 'start',
        }}
      >
        {sections.map((section) => (
          <SectionPanel key={section.id} {...section} />
        ))}
      </Box>
    </PageShell>
  );
}

const GROUP_ICONS = { pinned: Star, recent: History };

function QuickChips({ id, entries }: QuickGroup) {
  const { t } = useTranslation('reports');
  const Icon = GROUP_ICONS[id];
  const title = t(`hub.${id}`);
  return (
    <section aria-label={title}>
      <Typography variant="sectionTitle" component="h2" sx={{ display: 'flex', alignItems: 'center', gap: 0.5, mb: 1 }}>
        <Icon fontSize="small" color="action" />
        {title}
      </Typography>
      <Box sx={{ display: 'flex', flexWrap: 'wrap', gap: 1 }}>
        {entries.map((quick) => (
          <QuickChip key={quick.key} quick={quick} />
        ))}
      </Box>
    </section>
  );
}

function QuickChip({ quick: { key, entry, href, recent } }: { quick: QuickEntry }) {
  const text = useReportText();
  const goTo = useGoTo();
  const label = (
    <>
      {entry.title}
      {key.endsWith(CHART_SUFFIX) && ` · ${text('Chart')}`}{' '}
      {recent?.period && (
        <Box component="span" sx={{ color: 'text.secondary', marginInlineStart: 0.5 }}>
          {rememberedPeriodText(recent.period, text)}
        </Box>
      )}
    </>
  );
  return <Chip variant="outlined" size="medium" label={label} onClick={() => goTo(href)} sx={{ maxWidth: 320 }} />;
}
