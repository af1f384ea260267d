/*
 * Draws the tools of a report's header: refresh, table or chart, export, print, print options and
 * an action for creating. The switch and the options menu appear only for reports that supply
 * them. Export and both ways to print go through the one documents object, so they share its
 * disabled state. The chosen view is read from the query, while the ticks of the print options
 * belong to the caller.
 */
import Add from '@mui/icons-material/Add';
import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import Download from '@mui/icons-material/Download';
import Print from '@mui/icons-material/Print';
import Refresh from '@mui/icons-material/Refresh';
import ShowChart from '@mui/icons-material/ShowChart';
import TableRows from '@mui/icons-material/TableRowsOutlined';
import Box from '@mui/material/Box';
import Checkbox from '@mui/material/Checkbox';
import Divider from '@mui/material/Divider';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import Tooltip from '@mui/material/Tooltip';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { carryReportLink, type ReportView, withReportView } from '@renderer/foundation/reports/report-links';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { MenuHeading } from '../catalog/menu-heading';
import { useReportNavigate } from '../catalog/use-report-navigate';
import type { DocumentActions } from './document-actions';
import type { ReportLayoutProps } from './layout-props';
import type { ReportPrintOptionsMenu } from './print-options';

type ReportHeaderToolsProps = Pick<
  ReportLayoutProps,
  'report' | 'headerExtras' | 'chartParams' | 'printOptions' | 'createAction'
> & { documents: DocumentActions };

/**
 * Refresh follows report.loading and not the disabled state of the documents, so the user can ask
 * again while no document can be made. An empty list of print options counts as none, which spares
 * the header an arrow with nothing behind it.
 */
export function ReportHeaderTools({
  report,
  headerExtras,
  chartParams,
  printOptions,
  createAction,
  documents,
}: ReportHeaderToolsProps) {
  const { t } = useTranslation('reports');
  const text = useReportText();
  const { disabled, run } = documents;
  return (
    <>
      {headerExtras}
      <ActionIcon label={t('layout.refresh')} icon={<Refresh />} onClick={report.refresh} loading={report.loading} />
      {chartParams && <ViewSwitch query={report.query} carried={chartParams} />}
      <ActionIcon
        label={t('layout.exportExcel')}
        icon={<Download />}
        disabled={disabled}
        onClick={() => run('excel')}
      />
      <ActionIcon label={t('layout.print')} icon={<Print />} disabled={disabled} onClick={() => run('print')} />
      {printOptions && printOptions.options.length > 0 && <PrintOptions {...printOptions} documents={documents} />}
      {createAction && <ActionIcon {...createAction} label={text(createAction.label)} icon={<Add />} />}
    </>
  );
}

const VIEWS = [
  { view: 'table', label: 'Table', Icon: TableRows },
  { view: 'chart', label: 'Chart', Icon: ShowChart },
] as const;

function ViewSwitch({ query, carried }: { query: URLSearchParams; carried: readonly string[] }) {
  const text = useReportText();
  const navigate = useReportNavigate();
  // Starts from the current path and query, with the filters named in carried, so that a switch of
  // view keeps what the user has picked.
  const link = carryReportLink(useLocation().pathname, query, carried);
  // A query without a view, or with one other than chart, counts as table. A press on the button
  // already chosen reports null in an exclusive group; the handler skips it, so one view stays
  // chosen and nothing navigates.
  return (
    <ToggleButtonGroup
      exclusive
      aria-label={text('View')}
      value={query.get('view') === 'chart' ? 'chart' : 'table'}
      onChange={(_event, view: ReportView | null) => view && navigate(withReportView(link, view))}
    >
      {VIEWS.map(({ view, label, Icon }) => (
        <Tooltip key={view} title={text(label)}>
          <ToggleButton value={view} sx={{ px: 0.75, py: 0.5 }}>
            <Icon fontSize="small" />
          </ToggleButton>
        </Tooltip>
      ))}
    </ToggleButtonGroup>
  );
}

function PrintOptions({
  options,
  values,
  onToggle,
  documents,
}: ReportPrintOptionsMenu & { documents: DocumentActions }) {
  const { t } = useTranslation('reports');
  const text = useReportText();
  // Holds both the place of the menu and its open state: the menu is open while an element is kept
  // here.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  // The Print item has to close the menu itself. A tick leaves the menu open, so several options
  // can be set before printing.
  const print = () => {
    setAnchor(null);
    documents.run('print');
  };
  // A key missing from values counts as not ticked. The checkbox is out of the tab order because
  // the menu item around it takes the focus and the click, and tells its state through
  // aria-checked.
  return (
    <Box sx={{ marginInlineStart: -0.5, '& button': { minWidth: 0, width: 20 } }}>
      <ActionIcon label={text('Print Options')} icon={<ArrowDropDown />} onClick={setAnchor} />
      <Menu
        open={Boolean(anchor)}
        anchorEl={anchor}
        onClose={() => setAnchor(null)}
        anchorOrigin={{ vertical: 'bottom', horizontal: 'right' }}
        transformOrigin={{ vertical: 'top', horizontal: 'right' }}
      >
        <MenuItem disabled={documents.disabled} onClick={print}>
          {t('layout.print')}
        </MenuItem>
        <Divider />
        <MenuHeading>{text('Print Options')}</MenuHeading>
        {options.map(({ key, label }) => (
          <MenuItem key={key} role="menuitemcheckbox" aria-checked={Boolean(values[key])} onClick={() => onToggle(key)}>
            <Checkbox checked={Boolean(values[key])} tabIndex={-1} sx={{ p: 0, marginInlineEnd: 1 }} />
            {text(label)}
          </MenuItem>
        ))}
      </Menu>
    </Box>
  );
}
