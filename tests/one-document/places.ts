import type { Shop } from '@main/testing/shop-year/shop';
import { createInvoicePrintLoader } from '@renderer/printing/print-data/loader';
import { newDraft } from '@renderer/transactions/form/draft';
import { linkedAmount } from '@renderer/transactions/form/save-rules';
import { txnFormKind } from '@renderer/transactions/kinds/form-kinds';
import { withoutDust } from '@shared/format/rounded-amounts';
import { renderInvoiceDocument, renderThermalReceipt } from '@shared/printing/render';
import { pageText } from '@shared/printing/testing/page-text';
import { Queries } from '@shared/settings/keys';
import { isPaymentLike, TxnPaymentStatusConstants as Status } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { DocumentFigures } from './figures';

/** The documents that a place shows, by their ids, each with the figures that can be read there. */
type Shown = [txnId: number, Partial<DocumentFigures>][];
type Place = (shop: Shop) => Promise<Shown>;

const DOCUMENT_LISTS = [
  'SALE_GET_LIST',
  'PURCHASE_GET_LIST',
  'SALE_RETURN_GET_LIST',
  'PURCHASE_RETURN_GET_LIST',
] as const;
const BILLS: readonly number[] = [
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_SALE_RETURN,
  Type.TXN_TYPE_PURCHASE_RETURN,
];

const lists: Place = async ({ send }) => {
  const shown: Shown = [];
  for (const name of DOCUMENT_LISTS)
    for (const { id, firmId, totalAmount, currentBalance, paymentStatus } of await send(name))
      shown.push([
        id,
        { firmId: firmId!, total: totalAmount, open: currentBalance, status: paymentStatus ?? undefined },
      ]);
  for (const name of ['PAYMENT_RECEIVE_GET_LIST', 'PAYMENT_MAKE_GET_LIST'] as const)
    for (const { id, firmId, amount } of await send(name)) shown.push([id, { firmId: firmId!, money: amount }]);
  return shown;
};

const pagesOfParties: Place = async ({ send, partyIds }) => {
  const rows = await Promise.all(partyIds.map((id) => send('GET_NAME_TRANSACTIONS', id)));
  return rows
    .flat()
    .filter(({ txnTypeId }) => BILLS.includes(txnTypeId) || isPaymentLike(txnTypeId))
    .map((row) => [
      row.id,
      { total: row.totalAmount, open: row.txnCurrentBalance, status: row.txnPaymentStatus ?? undefined },
    ]);
};

const paymentHistories: Place = async ({ send, books }) => {
  const shown: Shown = [];
  for (const { txnId, type } of books.txns.filter(({ type }) => BILLS.includes(type))) {
    const answer = await send('TXN_LINKS_GET', txnId);
    const { links, cashAtTxn, totalAmount, currentBalance } = answer.ok ? answer.data! : Object(type);
    const linked = (byMoney: boolean) =>
      links.reduce(
        (sum: number, { amount, otherTxnType }: { amount: number; otherTxnType: number }) =>
          isPaymentLike(otherTxnType) === byMoney ? sum + amount : sum,
        0,
      );
    shown.push([
      txnId,
      { total: totalAmount, open: currentBalance, money: cashAtTxn + linked(true), adjusted: linked(false) },
    ]);
  }
  return shown;
};

const forms: Place = async ({ send, books }) => {
  const shown: Shown = [];
  for (const { txnId, type } of books.txns.filter(({ type }) => BILLS.includes(type))) {
    const saved = (await send(txnFormKind(type).getChannel, txnId)).header!;
    const unpaid = saved.txn_balance_amount!;
    const linked = linkedAmount({ ...newDraft(type, { mode: 'edit', txnId }, () => undefined), saved }, unpaid);
    shown.push([txnId, { open: unpaid - linked }]);
  }
  return shown;
};

const reports: Place = async ({ send }) => {
  const traded = [...(await send('REPORT_SALE_GET', {})).rows, ...(await send('REPORT_PURCHASE_GET', {})).rows];
  const all = (await send('REPORT_CUSTOM_GET', {})).rows.filter(({ txnType }) => BILLS.includes(txnType));
  return [
    ...traded.map(({ txnId, firmId, total, currentBalance, paymentStatus, tax }): Shown[number] => [
      txnId,
      { firmId, total, open: currentBalance, status: paymentStatus, billTax: tax },
    ]),
    ...all.map(({ txnId, total, balance }): Shown[number] => [txnId!, { total, open: balance! }]),
  ];
};

const taxReturns: Place = async ({ send }) =>
  [...(await send('REPORT_GSTR1_GET', {})).rows, ...(await send('REPORT_GSTR2_GET', {})).rows].map(
    ({ txnId, sign, cgst, sgst, igst, invoiceValue }) => [
      txnId,
      { total: sign * invoiceValue, tax: sign * (cgst + sgst + igst) },
    ],
  );

const pagesOfItems: Place = async ({ send, serviceId }) => {
  const goods = new Map<number, number>();
  const items = (await send('ITEMS_GET_LIST')).filter(({ id }) => id !== serviceId);
  const products = await Promise.all(items.map(({ itemId }) => send('GET_ITEM_TRANSACTIONS', { itemId })));
  for (const { txnId, amount } of [...products, await send('GET_SERVICE_TRANSACTIONS', { itemId: serviceId })].flat())
    if (txnId) goods.set(txnId, (goods.get(txnId) ?? 0) + amount);
  return [...goods].map(([txnId, amount]) => [txnId, { goods: amount }]);
};

const ageing: Place = async ({ send, books }) => {
  const parties = (await send('REPORT_SALE_AGEING_GET', { toDate: '9999-12-31' })).rows;
  const late = new Map(parties.flatMap(({ invoices }) => invoices.map((invoice) => [invoice.txnId, invoice])));
  return books.txns
    .filter(({ type }) => type === Type.TXN_TYPE_SALE)
    .map(({ txnId }) => {
      const invoice = late.get(txnId);
      return [txnId, invoice ? { total: invoice.amount, open: invoice.balance } : { status: Status.PAID }];
    });
};

const PAPER =
  /Total (?:payable amount |receivable amount )?([-\d.,]+) (?:Received|Paid) ([-\d.,]+)(?: Adjusted ([-\d.,]+))? Balance ([-\d.,]+)/;
/** It stands between the discount and the total, and only where there is any. */
const BILL_TAX = /Tax \([\d.]+%\) ([\d.,]+)/;
const RECEIPT = /Total : ([-\d.]+)\|(?:Received|Paid) : ([-\d.]+)(?:\|Adjusted : ([-\d.]+))?\|Balance : ([-\d.]+)/;

/** The figures of a paper's text, in the order in which they stand there. */
function readFrom(text: string, pattern: RegExp): Partial<DocumentFigures> {
  const found = pattern.exec(text);
  if (!found) throw new Error(`No amounts on the paper: ${text}`);
  const [total, money, adjusted, open, billTax] = [...found.slice(1), BILL_TAX.exec(text)?.[1]].map((figure = '0') =>
    Number(figure.replaceAll(',', '')),
  );
  return { total, money, adjusted, open, billTax };
}

const papers: Place = async ({ send, books }) => {
  const load = createInvoicePrintLoader();
  const { data: decimals = null } = await send('SETTINGS_GET_BY_KEY', Queries.SETTING_AMOUNT_DECIMAL);
  const firms = new Map((await send('FIRM_GET_LIST')).data!.map(({ firmId, firmName }) => [firmName, firmId]));
  const shown: Shown = [];
  for (const { txnId } of books.txns.filter(({ type }) => BILLS.includes(type))) {
    const { data } = await load(txnId);
    const job = { data, settings: { ...SETTINGS, [Queries.SETTING_AMOUNT_DECIMAL]: decimals }, theme: 'v8:1' };
    const page = pageText(renderInvoiceDocument(job).html).replace(/(- )?Rs\. /g, (_, minus) => (minus ? '-' : ''));
    const receipt = renderThermalReceipt(job).lines.map((line) => line.trim().replace(/\s+/g, ' '));
    shown.push([txnId, { firmId: firms.get(data.firm.firmName), ...readFrom(page, PAPER) }]);
    shown.push([txnId, readFrom(receipt.join('|'), RECEIPT)]);
  }
  return shown;
};

const SETTINGS = {
  'BORVIK.SHOWRECEIVEDAMOUNTOFTRANSACTION': '1',
  'BORVIK.SHOWBALANCEAMOUNTOFTRANSACTION': '1',
};

/** Another place is another line here; another figure is one in `DocumentFigures`, read wherever it stands. */
export const PLACES: Record<string, Place> = {
  lists,
  'pages of parties': pagesOfParties,
  'payment histories': paymentHistories,
  forms,
  reports,
  'tax returns': taxReturns,
  'pages of items': pagesOfItems,
  ageing,
  papers,
};

export const inCents = (figures: Partial<DocumentFigures>): Partial<DocumentFigures> =>
  Object.fromEntries(
    Object.entries(figures).flatMap(([name, value]) => (value === undefined ? [] : [[name, withoutDust(value)]])),
  );
