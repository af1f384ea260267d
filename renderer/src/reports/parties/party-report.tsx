import { moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { drillLink } from '@renderer/foundation/reports/report-links';
import { useFeature, useSettingValue } from '@renderer/foundation/settings/snapshot';
import { tinLabel } from '@shared/printing/text-settings';
import { Queries } from '@shared/settings/keys';
import { useMemo } from 'react';
import { usePrintOptions } from '../frame/print-options';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { fieldSum } from '../row-sums';
import { useWithPartyLink } from '../trade/trade-columns';

const BALANCE_FIELDS = ['receivableBalance', 'payableBalance'];
const PARTY_LIST_OPTION_FIELDS = {
  phone: ['phone'],
  email: ['email'],
  address: ['address'],
  tin: ['tin', 'gstin'],
  balance: BALANCE_FIELDS,
};
const DEFAULT_PARTY_LIST_PRINT_OPTIONS = { phone: true, email: true, balance: true };

const option = (key: keyof typeof PARTY_LIST_OPTION_FIELDS, label: string) => ({
  key,
  label,
  fields: PARTY_LIST_OPTION_FIELDS[key],
});

const tinColumn = (gstOn: boolean, country?: string) =>
  gstOn ? textCol('gstin', 'GSTIN') : textCol('tin', tinLabel(country));

const columnsOf = (groupsOn: boolean, tin: ReturnType<typeof tinColumn>[]) => [
  textCol('partyName', 'Party Name', { flex: 1, minWidth: 200 }),
  ...(groupsOn ? [textCol('groupName', 'Party Group', { width: 140 })] : []),
  textCol('phone', 'Phone No.', { width: 140 }),
  textCol('email', 'Email', { flex: 1, minWidth: 180 }),
  textCol('address', 'Address', { width: 200 }),
  ...tin,
  moneyCol('receivableBalance', 'Receivable Balance', { width: 170 }),
  moneyCol('payableBalance', 'Payable Balance', { width: 160 }),
];

export function PartyReport() {
  const report = useReport('/reports/party', { asOfOnly: true });
  const { rows, query } = report;
  const tinOn = useSettingValue(Queries.SETTING_TIN_NUMBER_ENABLED) === '1';
  const gstOn = useFeature('gst_enabled');
  const country = useSettingValue(Queries.SETTING_USER_COUNTRY);
  const groupsOn = useFeature('party_group_enabled');
  const columns = useMemo(
    () => columnsOf(groupsOn, tinOn ? [tinColumn(gstOn, country)] : []),
    [groupsOn, tinOn, gstOn, country],
  );
  const gridColumns = useWithPartyLink(columns);
  const printOptions = usePrintOptions(
    [
      option('phone', 'Print Phone No.'),
      option('email', 'Print Email'),
      option('address', 'Print Address'),
      tinOn && option('tin', 'Print Tax Number'),
      option('balance', 'Print Balance'),
    ],
    DEFAULT_PARTY_LIST_PRINT_OPTIONS,
  );
  const summary = useMemo(() => {
    const receivable = fieldSum(rows, 'receivableBalance');
    const payable = fieldSum(rows, 'payableBalance');
    return [
      { label: 'Total Receivable', value: receivable, totalField: 'receivableBalance' },
      { label: 'Total Payable', value: payable, totalField: 'payableBalance' },
      { label: 'Net Balance', value: receivable - payable, accounting: true },
    ];
  }, [rows]);
  return (
    <ReportLayout
      report={report}
      columns={columns}
      totalFields={BALANCE_FIELDS}
      summary={summary}
      printOptions={printOptions}
    >
      <ReportGrid
        gridId="report_all_parties"
        rows={rows}
        columns={gridColumns}
        rowLink={({ nameId }) => drillLink('/reports/party-statement', query, [], { nameId })}
        emptyTitle="No Parties"
      />
    </ReportLayout>
  );
}
