/*
 * Shows date fields, an amount field, a tick list, a period filter, suggestions, a row menu with a
 * bulk result, and a report drawn as a printed page. The component holds the value of each input
 * in its own state and passes it back down, so what is picked is seen at once. A thousand
 * generated sales, made once, feed the tick list, the suggestions and the report. Nothing is saved
 * or deleted: the delete buttons just open a dialog with a fixed result.
 */
import Delete from '@mui/icons-material/DeleteOutlined';
import Edit from '@mui/icons-material/EditOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { AppDatePicker } from '@renderer/foundation/dates/app-date-picker';
import { AmountTextField } from '@renderer/foundation/forms/numeric-fields';
import { AutoSuggest } from '@renderer/foundation/lists/auto-suggest';
import { type BulkResult, BulkResultDialog } from '@renderer/foundation/lists/bulk-actions';
import { listPeriodValue } from '@renderer/foundation/lists/list-periods';
import { PeriodFilter } from '@renderer/foundation/lists/period-filter';
import { RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { TickList } from '@renderer/foundation/lists/tick-list';
import { PageShell } from '@renderer/foundation/page/screens';
import { dateCol, moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { toReportDocument } from '@renderer/foundation/reports/to-report-document';
import { fieldWidth } from '@renderer/theme/tokens';
import { buildReportHtml } from '@shared/reports/report-html';
import type { Dayjs } from 'dayjs';
import { useMemo, useState } from 'react';
import { type SampleSale, sampleSales } from './sample-sales';
import { LONG_NAME, Row, Specimen } from './specimen';

/**
 * One party done and one refused, so the dialog has to show both halves of an outcome. The refused
 * one also carries the overlong name beside its reason.
 */
const RESULT: BulkResult = {
  title: 'Delete parties',
  verb: 'deleted',
  outcome: {
    done: [{ id: 1, label: 'Ali Traders' }],
    refused: [{ id: 2, label: LONG_NAME, reason: 'This party has transactions and cannot be deleted.' }],
  },
};

/** Dates, suggestions, row menus and printed reports. */
export function InputsGroup() {
  // Held as text, with the empty string for no date. The output element beside the fields then
  // reads 'none'.
  const [day, setDay] = useState('2024-08-15');
  // Shared by the three date pickers, so a date picked in one appears in the others, the disabled
  // one included.
  const [picked, setPicked] = useState<Dayjs | null>(null);
  // The initialiser is a function, so the period is built on the first render and not on each one.
  // It starts as a custom period with a start date and no end date.
  const [period, setPeriod] = useState(() => listPeriodValue('custom', undefined, { from: '2024-07-01' }));
  // Keeps the chosen sale, but the field gets its value by looking the txnId up in the options.
  // With nothing chosen no id matches, and the lookup ends in null.
  const [party, setParty] = useState<SampleSale | null>(null);
  // Null means there is no result to show, and closing the dialog sets it back to null.
  const [result, setResult] = useState<BulkResult | null>(null);
  const sales = useMemo(() => sampleSales(1000), []);
  // Kept as text, so the trailing zero of 1250.50 is not lost as it would be in a number.
  const [amount, setAmount] = useState('1250.50');
  // Holds row ids, not rows. They are txnId values, because that is the id the rows below are
  // given.
  const [ticked, setTicked] = useState<ReadonlySet<number>>(new Set());
  // Memoised so that ticking a row, which renders this component again, does not build a thousand
  // new row objects.
  const rows = useMemo(() => sales.map(({ txnId, number }) => ({ id: txnId, label: number })), [sales]);
  // Builds the report's HTML once, since sales keeps its identity. The twelve rows are the newest
  // ones, INV-1000 down to INV-989, and the summary states 12 as a fixed value, so the slice and
  // that number must change together. The party filter is text for the heading and does not narrow
  // the rows, which belong to several parties.
  const page = useMemo(
    () =>
      buildReportHtml(
        toReportDocument(
          'Sale Report',
          [dateCol('date', 'Date'), textCol('partyName', 'Party'), moneyCol('amount', 'Amount')],
          sales.slice(0, 12),
          {
            companyTitle: 'Ali & Sons',
            fromDate: '2024-07-01',
            totalFields: ['amount'],
            appliedFilters: [{ label: 'Party', value: LONG_NAME }],
            summary: [{ label: 'Invoices', value: 12, format: 'number' }],
          },
        ),
      ),
    [sales],
  );
  // The report goes into an iframe through srcDoc, so its styles and the window's do not mix. The
  // sandbox grants the same origin but not scripts, so a script inside the report would not run.
  return (
    <PageShell maxWidth={1200}>
      <Specimen title="Dates">
        <Row>
          <Box sx={{ width: fieldWidth.md }}>
            <AppDateInput label="Invoice date" value={day} onChange={setDay} fullWidth clearable testId="sample-day" />
          </Box>
          <AppDatePicker label="Due date" value={picked} onChange={setPicked} required helperText="Optional" />
          <AppDatePicker ariaLabel="Delivery" value={picked} onChange={setPicked} disabled />
          <AppDatePicker label="Expiry" value={picked} onChange={setPicked} error helperText="Enter a valid date." />
          <output data-testid="sample-day-value">{day || 'none'}</output>
        </Row>
      </Specimen>
      <Specimen title="Amounts and long lists to tick">
        <Row>
          <AmountTextField label="Amount" value={amount} onChange={setAmount} />
          <Box sx={{ width: 360 }}>
            <TickList
              rows={rows}
              ticked={ticked}
              onChange={setTicked}
              texts={{
                list: 'Sales',
                search: 'Search sales',
                searchPlaceholder: 'Search sales',
                all: 'Select all shown',
                count: `${ticked.size} selected`,
                noMatch: 'No sale matches the search.',
              }}
            />
          </Box>
        </Row>
      </Specimen>
      <Specimen title="Period of a list">
        <PeriodFilter value={period} onChange={setPeriod} />
      </Specimen>
      <Specimen title="Suggestions">
        <Box sx={{ maxWidth: fieldWidth.lg * 2 }}>
          <AutoSuggest
            label="Party"
            options={sales}
            value={sales.find(({ txnId }) => txnId === party?.txnId) ?? null}
            onChange={setParty}
            getOptionLabel={({ partyName }) => partyName}
            renderOptionContent={({ partyName, number }) => `${partyName} · ${number}`}
            noOptionsText="No such party"
          />
        </Box>
      </Specimen>
      <Specimen title="Row menu and the result of a bulk action">
        <Row>
          <RowOptionsMenu
            actions={() => [
              { key: 'edit', label: 'Edit', icon: <Edit />, onClick: () => {}, divider: true },
              { key: 'delete', label: 'Delete', icon: <Delete />, color: 'error', onClick: () => setResult(RESULT) },
            ]}
          />
          <Button variant="outlined" onClick={() => setResult(RESULT)}>
            Delete two parties
          </Button>
          <BulkResultDialog result={result} onClose={() => setResult(null)} />
        </Row>
      </Specimen>
      <Specimen title="A report on paper">
        <Box
          component="iframe"
          title="Sale Report"
          sandbox="allow-same-origin"
          srcDoc={page}
          sx={{ width: '100%', height: 480, border: 1, borderColor: 'divider', bgcolor: 'print.paper' }}
        />
      </Specimen>
    </PageShell>
  );
}
