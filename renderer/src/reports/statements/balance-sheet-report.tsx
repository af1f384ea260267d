import ExpandLess from '@mui/icons-material/ExpandLess';
import ExpandMore from '@mui/icons-material/ExpandMore';
import Alert from '@mui/material/Alert';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { textCol } from '@renderer/foundation/reports/report-columns';
import { formatCurrency } from '@shared/format/currency';
import { useMemo, useState } from 'react';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { type BalanceSheetLine, type BalanceSheetStatement, buildBalanceSheetStatement } from './balance-sheet-lines';
import { LINE_COLUMNS, lineCells, translateEffectLabel } from './statement-lines';
import { StatementPanel, StatementPanels, StatementRow } from './statement-panels';

type Lookup = ReturnType<typeof useReportText>;

const balanceSheetColumns = [textCol('side', 'Side'), ...LINE_COLUMNS];
const DATE_LABELS = { from: 'Profit period from', to: 'As on' };

const balanceSheetEmphasis = { heading: 'strong', group: 'strong', line: undefined } as const;

const shownLabel = ({ label, accountId }: BalanceSheetLine, text: Lookup) =>
  accountId === undefined ? translateEffectLabel(label, text) : label;

const cardsOf = ({ assetsTotal, liabilitiesOnly, equity, difference }: BalanceSheetStatement) => [
  { label: 'Total Assets', value: assetsTotal, screenHidden: true },
  { label: 'Total Liabilities', value: liabilitiesOnly, screenHidden: true },
  { label: 'Total Equity', value: equity, accounting: true },
  ...(difference ? [{ label: 'Difference', value: difference, accounting: true }] : []),
];

function documentRows({ sides, difference }: BalanceSheetStatement, text: Lookup) {
  const rows = sides.flatMap(({ title, lines, total }) => {
    const rowOf = (line: BalanceSheetLine, isPart: boolean) => {
      const emphasis = line === total ? 'result' : balanceSheetEmphasis[line.kind];
      return { side: text(title), ...lineCells(line, shownLabel(line, text), emphasis, isPart) };
    };
    return [...lines, total].flatMap((line) => [rowOf(line, false), ...line.parts.map((part) => rowOf(part, true))]);
  });
  if (difference)
    rows.push({
      side: '',
      particulars: text('Difference (Assets - Liabilities)'),
      amount: difference,
      emphasis: 'strong',
    });
  return rows;
}

export function BalanceSheetReport() {
  const report = useReport('/reports/balance-sheet');
  const text = useReportText();
  const data = report.answer?.data[0];
  const sheet = useMemo(() => data && buildBalanceSheetStatement(data), [data]);
  const rows = useMemo(() => (sheet ? documentRows(sheet, text) : []), [sheet, text]);
  const [openGroups, setOpenGroups] = useState<Record<string, boolean>>({});
  const toggle = ({ label }: BalanceSheetLine) => setOpenGroups({ ...openGroups, [label]: !openGroups[label] });

  return (
    <ReportLayout
      report={report}
      description="Assets, liabilities and equity as on the To date; the From date only splits the profit into retained earnings and net income."
      columns={balanceSheetColumns}
      rows={rows}
      summary={sheet && cardsOf(sheet)}
      dateLabels={DATE_LABELS}
      endsToday
      scrollContent
    >
      {sheet && sheet.difference !== 0 && (
        <Alert severity="warning">{`${text('Assets and liabilities differ by')} ${formatCurrency(sheet.difference)}`}</Alert>
      )}
      <StatementPanels stretch>
        {sheet?.sides.map(({ title, lines, total }) => (
          <StatementPanel
            key={title}
            title={text(title)}
            amountTitle={text('Amount')}
            foot={<StatementRow label={text(total.label)} amount={total.amount} emphasis="result" />}
          >
            {lines.map((line) => (
              <Line key={line.label} line={line} isOpen={openGroups[line.label]} onToggle={() => toggle(line)} />
            ))}
          </StatementPanel>
        ))}
      </StatementPanels>
    </ReportLayout>
  );
}

function Line({ line, isOpen, onToggle }: { line: BalanceSheetLine; isOpen?: boolean; onToggle(): void }) {
  const text = useReportText();
  const { kind, amount, parts } = line;
  const label = shownLabel(line, text);
  if (kind === 'heading') return <StatementRow label={label} emphasis={balanceSheetEmphasis[kind]} highlighted />;
  const toggle = parts.length > 0 && (
    <ActionIcon
      label={text(isOpen ? 'Hide details' : 'Show details')}
      icon={isOpen ? <ExpandLess fontSize="small" /> : <ExpandMore fontSize="small" />}
      onClick={onToggle}
    />
  );
  return (
    <>
      <StatementRow label={label} amount={amount} emphasis={balanceSheetEmphasis[kind]} indent={3} toggle={toggle} />
      {isOpen &&
        parts.map((part) => (
          <StatementRow
            key={part.accountId ?? part.label}
            label={shownLabel(part, text)}
            amount={part.amount}
            color="text.secondary"
            indent={5}
          />
        ))}
    </>
  );
}
