import Alert from '@mui/material/Alert';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { useKeptState } from '@renderer/foundation/page/use-kept-state';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { SaleAgeingParty } from '@shared/reports/rows/parties';
import { lazy, Suspense, useMemo } from 'react';
import { reportOffReason } from '../catalog/off-reasons';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { TurnOnSettingButton } from '../frame/report-states';
import { useReport } from '../frame/use-report';
import { fieldSum } from '../row-sums';
import { ALL_INVOICES_COLUMNS, BUCKETS, INVOICE_TOTALS, PARTY_TOTALS, partyColumns } from './ageing-columns';
import { UnpaidInvoicesDialog } from './unpaid-invoices-dialog';

// The chart library is large, and the chart is closed at first.
const AgeingBucketChart = lazy(() =>
  import('./ageing-bucket-chart').then(({ AgeingBucketChart }) => ({ default: AgeingBucketChart })),
);

const OUTSTANDING = [
  { field: 'totalPending', label: 'Total Outstanding' },
  { field: 'unusedPayment', label: 'Unused Payment' },
  { field: 'partyBalance', label: 'Party Balance' },
] as const;

const invoicesOf = ({ partyName, invoices }: SaleAgeingParty) =>
  invoices.map((invoice) => ({ ...invoice, id: invoice.txnId, partyName }));

export function SaleAgeingReport() {
  const paymentTerms = useFeature('payment_terms_enabled');
  const report = useReport('/reports/sale-ageing', { asOfOnly: true, fetchKey: paymentTerms });
  const parties = report.rows;
  const [byParty, setByParty] = useKeptState('byParty', true);
  const [openedId, setOpenedId] = useKeptState<number | null>('openedParty', null);
  const groupsOn = useFeature('party_group_enabled');
  const columns = useMemo(() => (byParty ? partyColumns(groupsOn) : ALL_INVOICES_COLUMNS), [byParty, groupsOn]);
  const invoices = useMemo(() => (byParty ? [] : parties.flatMap(invoicesOf)), [byParty, parties]);
  const buckets = BUCKETS.map(({ field, label }) => ({ label, value: fieldSum(parties, field) }));
  const chart = <Suspense>{report.answer && <AgeingBucketChart buckets={buckets} />}</Suspense>;
  const rows: readonly (SaleAgeingParty | (typeof invoices)[number])[] = byParty ? parties : invoices;
  return (
    <ReportLayout
      report={report}
      columns={columns}
      rows={rows}
      totalFields={byParty ? PARTY_TOTALS : INVOICE_TOTALS}
      summary={OUTSTANDING.map(({ field, label }) => ({ label, value: fieldSum(parties, field), totalField: field }))}
      filterExtras={<ViewSwitch byParty={byParty} onChange={setByParty} />}
      filterExtrasWidth={300}
      aside={{ content: chart, summary: buckets }}
    >
      {!paymentTerms && <PaymentTermsNotice />}
      {byParty ? (
        <ReportGrid
          key="parties"
          gridId="report_sale_ageing"
          rows={parties}
          onRowClick={({ partyId }) => setOpenedId(partyId)}
          emptyTitle="No Overdue Receivables"
        />
      ) : (
        <ReportGrid
          key="invoices"
          gridId="report_sale_ageing_all_invoices"
          rows={invoices}
          rowLink={({ txnId }) => txnPreviewRoute(txnId)}
          emptyTitle="No unpaid invoices"
        />
      )}
      <UnpaidInvoicesDialog
        opened={parties.find(({ partyId }) => partyId === openedId)}
        onClose={() => setOpenedId(null)}
      />
    </ReportLayout>
  );
}

function ViewSwitch({ byParty, onChange }: { byParty: boolean; onChange(byParty: boolean): void }) {
  const text = useReportText();
  return (
    <ToggleButtonGroup
      exclusive
      size="small"
      aria-label={text('View')}
      value={byParty ? 'parties' : 'invoices'}
      onChange={(_, view) => view && onChange(view === 'parties')}
      sx={{ whiteSpace: 'nowrap' }}
    >
      <ToggleButton value="parties">{text('By party')}</ToggleButton>
      <ToggleButton value="invoices">{text('All outstanding invoices')}</ToggleButton>
    </ToggleButtonGroup>
  );
}

function PaymentTermsNotice() {
  const text = useReportText();
  return (
    <Alert severity="info" action={<TurnOnSettingButton reason={reportOffReason('paymentTerms')} size="small" />}>
      {text('Payment terms are off, so ageing counts from the invoice date.')}
    </Alert>
  );
}
