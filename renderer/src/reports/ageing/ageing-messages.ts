import { formatMoney, formatReportDate } from '@renderer/foundation/reports/cell-texts';
import type { SaleAgeingInvoice } from '@shared/reports/rows/parties';

export const ageingReminderText = (balance: number, firmName: string): string =>
  ['Hi,', `It's a friendly reminder to you for paying ${formatMoney(balance)} to me.`, '', 'Thank you,', firmName].join(
    '\n',
  );

const invoiceLines = ({ date, invoiceNo, amount, dueDate, balance }: SaleAgeingInvoice) => [
  `Invoice Date: ${formatReportDate(date)}`,
  `Invoice Number: ${invoiceNo}`,
  `Invoice Amount: ${formatMoney(amount)}`,
  `Due Date: ${formatReportDate(dueDate)}`,
  `Balance Amount: ${formatMoney(balance)}`,
  '',
];

export const ageingInvoicesText = (
  partyName: string,
  invoices: readonly SaleAgeingInvoice[],
  firmName: string,
): string =>
  [
    `Dear ${partyName},`,
    '',
    'Thanks for doing business with us. Below are your invoice(s) details.',
    '',
    ...invoices.flatMap(invoiceLines),
    'Thank You,',
    firmName,
  ].join('\n');
