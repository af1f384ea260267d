import Star from '@mui/icons-material/Star';
import StarBorder from '@mui/icons-material/StarBorder';
import IconButton from '@mui/material/IconButton';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import ListItemButton from '@mui/material/ListItemButton';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { Panel } from '@renderer/foundation/page/screens';
import { useTranslation } from 'react-i18next';
import type { ReportMenuEntry, ReportMenuSection } from '../catalog/catalog';
import { useGoTo } from '../catalog/use-report-navigate';
import { updateReportPrefs, useReportPref } from '../prefs/prefs-store';
import { togglePinned } from '../prefs/report-prefs';

export function SectionPanel({ title, entries }: ReportMenuSection) {
  return (
    <Panel padding="none" sx={{ overflow: 'hidden' }}>
      <Typography
        variant="sectionTitle"
        component="h2"
        sx={{ px: 2, py: 1.25, borderBottom: 1, borderColor: 'divider' }}
      >
        {title}
      </Typography>
      <List disablePadding>
        {entries.map((entry) => (
          <ReportRow key={entry.id} {...entry} />
        ))}
      </List>
    </Panel>
  );
}

function ReportRow({ id, title, description, route, off }: ReportMenuEntry) {
  const { t } = useTranslation('reports');
  const goTo = useGoTo();
  const line = off ? t(`off.${off.key}`) : description;
  return (
    <ListItem disablePadding secondaryAction={!off && <PinStar id={id} title={title} />}>
      <ListItemButton
        component="button"
        disabled={Boolean(off)}
        aria-label={`${title}: ${line}`}
        title={line}
        onClick={() => goTo(route)}
        // The line of a report that is off says how to turn it on, so it must stay readable.
        sx={{
          display: 'block',
          minWidth: 0,
          py: 0.75,
          textAlign: 'left',
          '&.Mui-disabled': { opacity: 1, pointerEvents: 'auto', cursor: 'default', bgcolor: 'transparent' },
        }}
      >
        <Typography component="div" color={off && 'textSecondary'} sx={{ fontWeight: 'fontWeightMedium' }}>
          {title}
        </Typography>{' '}
        <Typography component="div" variant="caption" color="textSecondary" noWrap>
          {line}
        </Typography>
      </ListItemButton>
    </ListItem>
  );
}

function PinStar({ id, title }: Pick<ReportMenuEntry, 'id' | 'title'>) {
  const { t } = useTranslation('reports');
  const isPinned = useReportPref(({ pinned }) => pinned.includes(id));
  return (
    <Tooltip title={t(isPinned ? 'hub.unpin' : 'hub.pin', { report: title })}>
      <IconButton
        edge="end"
        aria-pressed={isPinned}
        onClick={() => updateReportPrefs((prefs) => togglePinned(prefs, id))}
      >
        {isPinned ? (
          <Star fontSize="small" color="warning" />
        ) : (
          <StarBorder fontSize="small" sx={{ color: 'text.secondary' }} />
        )}
      </IconButton>
    </Tooltip>
  );
}
