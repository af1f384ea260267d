/*
 * Remembers for each report whether its chart panel and summary line are open, and draws the
 * buttons that change it. usePanels reads both flags from the preferences and pairs each with a
 * toggle. PanelToggles takes those pairs and leaves out the button of a panel it is not given.
 */
import BarChart from '@mui/icons-material/BarChart';
import Functions from '@mui/icons-material/Functions';
import Box from '@mui/material/Box';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import type { ReactNode } from 'react';
import { updateReportPrefs, useReportPref } from '../prefs/prefs-store';
import { type PrefsFlag, setFlag } from '../prefs/report-prefs';

/** In a lower window the summary line starts folded away. */
const SUMMARY_AUTO_COLLAPSE_HEIGHT = 640;

interface Toggle {
  shown: boolean;
  toggle(): void;
}

function useFlag(flag: PrefsFlag, id: string, unset: boolean) {
  // A stored false must win over a default of true, so the fallback applies only when nothing is
  // stored for this report.
  const value = useReportPref((prefs) => prefs[flag][id]) ?? unset;
  return [value, () => updateReportPrefs((prefs) => setFlag(prefs, flag, id, !value))] as const;
}

/** Whether a report shows its chart panel and its summary line, as the user last left them. */
export function usePanels(reportId: string, asideOpenAtFirst = false): Record<'aside' | 'summary', Toggle> {
  const [open, toggleAside] = useFlag('asideOpen', reportId, asideOpenAtFirst);
  // Stored the other way round, as collapsed, so it is negated below. With nothing stored, a
  // window 600 high gives 600 < 640 and starts collapsed, while one of exactly 640 starts open.
  // Once a choice is stored, the window height no longer counts.
  const [collapsed, toggleSummary] = useFlag('summaryCollapsed', reportId, innerHeight < SUMMARY_AUTO_COLLAPSE_HEIGHT);
  return { aside: { shown: open, toggle: toggleAside }, summary: { shown: !collapsed, toggle: toggleSummary } };
}

export function PanelToggles({ aside, summary }: { aside?: Toggle; summary?: Toggle }) {
  return (
    <Box sx={{ display: 'flex', flexShrink: 0 }}>
      {aside && (
        <PanelToggle
          {...aside}
          label={aside.shown ? 'Hide chart' : 'Show chart'}
          icon={<BarChart fontSize="small" />}
        />
      )}
      {summary && (
        <PanelToggle
          {...summary}
          label={summary.shown ? 'Hide summary' : 'Show summary'}
          icon={<Functions fontSize="small" />}
        />
      )}
    </Box>
  );
}

function PanelToggle({ shown, toggle, label, icon }: Toggle & { label: string; icon: ReactNode }) {
  const text = useReportText();
  return (
    <Tooltip title={text(label)}>
      <IconButton aria-pressed={shown} color={shown ? 'primary' : 'default'} onClick={toggle}>
        {icon}
      </IconButton>
    </Tooltip>
  );
}
