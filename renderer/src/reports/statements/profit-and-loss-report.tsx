import { useReportText } from '@renderer/foundation/grid/report-texts';
import { textCol } from '@renderer/foundation/reports/report-columns';
import type { ProfitAndLossData } from '@shared/reports/rows/profit';
import { useMemo } from 'react';
import { useReportNavigate } from '../catalog/use-report-navigate';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import {
  buildProfitAndLossStatement,
  netPurchases,
  netSales,
  type ProfitAndLossLine,
  statementLineLink,
} from './profit-and-loss-lines';
import { LINE_COLUMNS, lineCells, translateEffectLabel } from './statement-lines';
import { StatementPanel, StatementPanels, StatementRow } from './statement-panels';

const statementColumns = [textCol('section', 'Section'), ...LINE_COLUMNS];

const pnlEmphasis = { result: 'result', line: undefined, heading: 'strong', subtotal: 'strong' } as const;

const cardsOf = (data: ProfitAndLossData) => [
  { label: 'Net Sales', value: netSales(data), screenHidden: true },
  { label: 'Net Purchases', value: netPurchases(data), screenHidden: true },
  { label: 'Gross Profit', value: data.grossProfit, screenHidden: true, accounting: true },
  { label: 'Net Profit', value: data.netProfit, accounting: true },
];

export function ProfitAndLossReport() {
  const report = useReport('/reports/profit-and-loss');
  const text = useReportText();
  const data = report.answer?.data[0];
  const sections = useMemo(() => (data ? buildProfitAndLossStatement(data) : []), [data]);
  const rows = useMemo(
    () =>
      sections.flatMap(({ title, lines }) =>
        lines.map((line) => ({
          section: text(title),
          ...lineCells(line, translateEffectLabel(line.label, text), pnlEmphasis[line.kind], line.indent),
        })),
      ),
    [sections, text],
  );
  return (
    <ReportLayout
      report={report}
      description="Sale less cost of goods and direct expenses gives the gross profit; other income less indirect expenses gives the net profit."
      columns={statementColumns}
      rows={rows}
      summary={data && cardsOf(data)}
      scrollContent
    >
      <StatementPanels>
        {sections.map(({ title, lines }) => (
          <StatementPanel key={title} title={text(title)}>
            {lines.map((line) => (
              <Line key={line.label} line={line} query={report.query} />
            ))}
          </StatementPanel>
        ))}
      </StatementPanels>
    </ReportLayout>
  );
}

function amountColor({ kind, sign, amount }: ProfitAndLossLine): string | undefined {
  const leaning = kind === 'result' ? amount : sign;
  if (leaning === undefined) return undefined;
  return leaning < 0 ? 'tokens.negative' : 'tokens.positive';
}

function Line({ line, query }: { line: ProfitAndLossLine; query: URLSearchParams }) {
  const text = useReportText();
  const navigate = useReportNavigate();
  const { label, kind, amount, indent, source } = line;
  return (
    <StatementRow
      label={translateEffectLabel(label, text)}
      amount={kind === 'heading' ? undefined : amount}
      emphasis={pnlEmphasis[kind]}
      color={amountColor(line)}
      indent={indent ? 2 : 0}
      highlighted={kind === 'result'}
      onClick={source && (() => navigate(statementLineLink(source, query)))}
    />
  );
}
