/*
 * Shows the period of a report on a button and opens a panel to change it, with presets on one
 * side and day inputs on the other. Each change goes to onChange at once; the component itself
 * holds just the anchor of the panel and the register of wrong entries. With asOf there is one day
 * instead of a range. A picked preset closes the panel, while entered days leave it open until the
 * user closes it.
 */
import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import DateRange from '@mui/icons-material/DateRangeOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import MenuList from '@mui/material/MenuList';
import Stack from '@mui/material/Stack';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import {
  normalizeYmd,
  PERIOD_PRESETS,
  type PeriodPreset,
  periodRange,
} from '@renderer/foundation/reports/report-periods';
import { WrongEntries, WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { type Ref, useState } from 'react';
import { DropPanel } from '../filters/drop-panel';
import { periodButtonText } from './period-text';
import type { ReportPeriod } from './view-state';

export interface DateLabels {
  from: string;
  to: string;
}

interface ReportDateRangeButtonProps {
  value: ReportPeriod;
  onChange(period: ReportPeriod): void;
  asOf?: boolean;
  labels?: DateLabels;
  ref?: Ref<HTMLButtonElement>;
}

export function ReportDateRangeButton({
  value,
  onChange,
  asOf,
  labels = { from: 'From', to: 'To' },
  ref,
}: ReportDateRangeButtonProps) {
  const text = useReportText();
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const close = () => setAnchor(null);
  // One register for the life of the button, shared with the day inputs through the context. The
  // state initializer keeps a render from replacing it.
  const [wrongDays] = useState(() => new WrongEntries());
  // The panel stays open when show() returns true. Escape goes past this check straight to close,
  // so a wrong entry cannot keep the user in the panel.
  const closeChecked = () => wrongDays.show() || close();
  const name = text(asOf ? 'As of' : 'Period');
  const shown = periodButtonText(value, text, asOf);
  // A report of balances offers just today. Elsewhere custom is left out, because it comes from
  // entering days, not from a pick.
  const presets = PERIOD_PRESETS.filter(({ id }) => (asOf ? id === 'today' : id !== 'custom'));

  const pick = (period: PeriodPreset) => {
    // The emptied fromDate must come after the spread range, or the preset's first day would
    // survive in a report that has no start.
    onChange({ period, ...periodRange(period), ...(asOf && { fromDate: '' }) });
    close();
  };
  const { fromDate, toDate } = value;
  // Year-month-day texts sort like the days they name, so 2024-03-01 < 2024-03-05 marks a period
  // from the 5th to the 1st. A period with an open end does not count as reversed.
  const isReversed = Boolean(fromDate && toDate && toDate < fromDate);
  const dayInput = (end: 'fromDate' | 'toDate', label: string, isWrong = false) => (
    <AppDateInput
      clearable
      fullWidth
      label={text(label)}
      value={value[end]}
      error={isWrong || undefined}
      helperText={
        (isWrong && text('The period ends before it begins.')) ||
        (value.period === 'custom' && !value[end] && text('No limit'))
      }
      onChange={(entered) => {
        const days = { fromDate, toDate, [end]: normalizeYmd(entered) };
        // An entered day turns a preset into custom and keeps the other end. Clearing the day of a
        // balance report gives allTime instead, and without a toDate the button then reads Today.
        onChange({ period: asOf && !days.toDate ? 'allTime' : 'custom', ...days });
      }}
    />
  );

  return (
    <>
      <Button
        ref={ref}
        variant="outlined"
        size="small"
        startIcon={<DateRange />}
        endIcon={<ArrowDropDown />}
        aria-label={`${name}: ${shown}`}
        aria-haspopup="dialog"
        title={shown}
        data-testid="report-period"
        onClick={(event) => setAnchor(event.currentTarget)}
        sx={{ minWidth: 110 }}
      >
        <Box component="span" sx={{ overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' }}>
          {shown}
        </Box>
      </Button>
      <DropPanel
        anchor={anchor}
        onClose={(_event, reason) => (reason === 'escapeKeyDown' ? close() : closeChecked())}
        name={name}
      >
        <WrongEntriesContext value={wrongDays}>
          <Box sx={{ display: 'flex' }}>
            <MenuList dense autoFocusItem sx={{ minWidth: 140, borderInlineEnd: 1, borderColor: 'divider' }}>
              {presets.map(({ id, label }) => (
                <MenuItem key={id} selected={id === value.period} onClick={() => pick(id)}>
                  {text(label)}
                </MenuItem>
              ))}
            </MenuList>
            <Stack sx={{ width: 240, p: 2, gap: 2 }}>
              {!asOf && dayInput('fromDate', labels.from)}
              {dayInput('toDate', asOf ? 'As of' : labels.to, isReversed)}
              <Button
                variant="contained"
                size="small"
                onClick={closeChecked}
                sx={{ mt: 'auto', alignSelf: 'flex-end' }}
              >
                {text('Done')}
              </Button>
            </Stack>
          </Box>
        </WrongEntriesContext>
      </DropPanel>
    </>
  );
}
