import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { documentServices } from '@desktop/documents';
import { exportReportDocumentToExcel } from '@main/workbooks/workbook';
import type { ReportDocument } from '@shared/reports/report-document';
import { buildReportParts } from '@shared/reports/report-html';
import { removeFolder } from '../tests/remove-folder';
import { best, milliseconds, type Report } from './report';

const rows = Array.from({ length: 20 }, (_, row) => `<tr><td>${row + 1}<td>Basmati rice 5 kg<td>2<td>1,250.00</tr>`);
const bill = `<h1>Tax invoice</h1><table border="1">${rows.join('')}</table>`;

const report20000: ReportDocument = {
  reportName: 'Sales',
  columns: ['Date', 'Number', 'Party', 'Type', 'Qty', 'Total', 'Received', 'Balance'].map((header) => ({
    key: header,
    header,
  })),
  data: Array.from({ length: 20_000 }, (_, row) => ({
    ...{ Date: '05/04/2024', Number: `INV-${row}`, Party: `Karachi Traders ${row % 500}`, Type: 'Sale' },
    ...{ Qty: row % 9, Total: row * 2.5, Received: row, Balance: row * 1.5 },
  })),
};

export default async function measureDocuments(report: Report): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'borvik-bench-'));
  const documents = documentServices(join(folder, 'browser'), () => Promise.reject(new Error('Nothing is asked here')));
  const layOut = () => documents.htmlToPdf(bill, { printBackground: true });
  report('One A4 page to PDF, the first time', await milliseconds(layOut), 1000);
  report('One A4 page to PDF, after that', await best(layOut), 150);
  const long = buildReportParts(report20000);
  report('A report of 20,000 rows to PDF', await milliseconds(() => documents.htmlToPdf(long)), 30_000);
  await documents.closeDocuments();

  const toExcel = () => exportReportDocumentToExcel(report20000, join(folder, 'report.xlsx'));
  report('A report of 20,000 rows to Excel', await best(toExcel, 3), 1000);
  await removeFolder(folder);
}
