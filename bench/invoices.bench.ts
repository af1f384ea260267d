import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { documentServices } from '@desktop/documents';
import type { PrintableHtml } from '@desktop/types';
import { pdfPageOptions } from '@main/printing/pdf';
import { getPrintCenterTransactions } from '@main/printing/print-center-list';
import { packPictures } from '@shared/printing/batch-pictures';
import type { PageSpec } from '@shared/printing/page';
import { bulkDocument } from '@shared/printing/print-center';
import { renderInvoiceDocument } from '@shared/printing/render';
import { EVERYTHING_ON, sampleDocument } from '@shared/printing/testing/sample-documents';
import { inBigCompany } from './big-company';
import { heavyLogo } from './heavy-logo';
import { best, milliseconds, type Report } from './report';

const THEMES = ['modern:modern', 'v8:10', 'v8:11'];

export default async function measureInvoices(report: Report): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'borvik-bench-'));
  const documents = documentServices(folder, () => Promise.reject(new Error('Nothing is asked here')));
  const toPdf = ({ html, page }: { html: PrintableHtml; page: PageSpec }) =>
    documents.htmlToPdf(html, pdfPageOptions(page));
  const data = sampleDocument({ lines: 10 });
  const firm = { ...data.firm, logoDataUrl: heavyLogo() };
  const invoices = Array.from({ length: 500 }, (_, number) => ({
    ...sampleDocument({ lines: 5, txnRefNumberChar: `INV-${number}` }),
    firm,
  }));

  for (const theme of THEMES) {
    const render = () => renderInvoiceDocument({ data, settings: EVERYTHING_ON, theme });
    report(`An invoice to PDF, ${theme}`, await best(() => toPdf(render())), 200);
    const batch = () => bulkDocument(packPictures({ invoices }), EVERYTHING_ON, theme);
    report('  500 with a 2 MB logo, drawn', await milliseconds(batch), 1000);
    report('  500 with a 2 MB logo, as one PDF', await milliseconds(() => toPdf(batch())), 20_000);
  }
  await documents.closeDocuments();
  rmSync(folder, { recursive: true });

  const month = { fromDate: '2024-04-01', toDate: '2024-04-30' };
  await inBigCompany(async (company) =>
    report('The print center’s list of a month', await best(() => getPrintCenterTransactions(company, month)), 20),
  );
}
