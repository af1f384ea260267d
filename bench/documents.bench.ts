import { documentServices } from '@desktop/documents';
import { best, milliseconds, type Report } from './report';

const rows = Array.from({ length: 20 }, (_, row) => `<tr><td>${row + 1}<td>Basmati rice 5 kg<td>2<td>1,250.00</tr>`);
const bill = `<h1>Tax invoice</h1><table border="1">${rows.join('')}</table>`;

export default async function measureDocuments(report: Report): Promise<void> {
  const documents = documentServices(() => Promise.reject(new Error('Nothing is asked here')));
  const layOut = () => documents.htmlToPdf(bill, { printBackground: true });
  report('One A4 page to PDF, the first time', await milliseconds(layOut), 1000);
  report('One A4 page to PDF, after that', await best(layOut), 150);
  await documents.closeDocuments();
}
