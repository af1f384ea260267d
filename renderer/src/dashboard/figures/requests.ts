import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import type { AccessCheck } from '@renderer/foundation/rights/access';
import type { TFunction } from 'i18next';
import { type DashboardPeriod, getDateRangeFromFilter, getPreviousDateRange } from './periods';

const view = (resource: AccessCheck['resource']): AccessCheck => ({ resource, action: 'view' });

/** The right that each request needs; the items come without their value for whoever may not see costs. */
export const FIGURE_RIGHTS = {
  rec: view('TO_RECEIVE_CARD'),
  pay: view('TO_PAY_CARD'),
  sale: view('SALE_CARD'),
  prevSale: view('SALE_CARD'),
  pur: view('PURCHASE_CARD'),
  cash: view('CASH_IN_HAND'),
  banks: view('BANK_ACCOUNT'),
  items: view('ITEM'),
  exp: view('EXPENSE_CARD'),
  income: view('OTHER_INCOME'),
  loans: view('LOAN_ACCOUNTS'),
  cheques: view('CHEQUES'),
  saleOrders: view('SALE_ORDER'),
  challans: view('DELIVERY_CHALLAN'),
  purchaseOrders: view('PURCHASE_ORDER'),
  expiring: view('ITEM_STOCK'),
  costs: view('ITEM_PURCHASE_PRICE'),
};

export type FigureName = keyof typeof FIGURE_RIGHTS;

function requestsOf(period: DashboardPeriod, today: Date) {
  const { db } = borvik;
  const { fromDate, toDate } = getDateRangeFromFilter(period, today);
  const previous = getPreviousDateRange(period, today);
  return {
    rec: () => db.GET_RECEIVABLE_AMOUNT().then(accepted),
    pay: () => db.GET_PAYABLE_AMOUNT().then(accepted),
    sale: () => db.GET_SALE_DETAILS(fromDate, toDate).then(accepted),
    prevSale: () => previous && db.GET_SALE_DETAILS(previous.fromDate, previous.toDate).then(accepted),
    pur: () => db.GET_PURCHASE_AMOUNT(fromDate, toDate).then(accepted),
    cash: () => db.GET_CASH_IN_HAND_AMOUNT().then(accepted),
    banks: () => db.BANK_ACCOUNT_GET_LIST().then(accepted),
    items: () => db.ITEMS_GET_LIST().then(accepted),
    exp: () => db.GET_EXPENSE_DETAILS(fromDate, toDate).then(accepted),
    income: () => db.GET_OTHER_INCOME_AMOUNT(fromDate, toDate).then(accepted),
    loans: () => db.LOAN_ACCOUNT_GET_LIST().then(accepted),
    cheques: () => db.GET_OPEN_CHEQUE_DETAILS().then(accepted),
    saleOrders: () => db.GET_OPEN_ORDER_DETAILS('saleOrders').then(accepted),
    challans: () => db.GET_OPEN_ORDER_DETAILS('deliveryChallans').then(accepted),
    purchaseOrders: () => db.GET_OPEN_ORDER_DETAILS('purchaseOrders').then(accepted),
    expiring: () => db.GET_EXPIRING_STOCK_DETAILS().then(accepted),
  };
}

type Requests = ReturnType<typeof requestsOf>;

/** An answer is missing where its request failed or was not made. */
export type DashboardAnswers = { [Name in keyof Requests]?: Awaited<ReturnType<Requests[Name]>> };

/** Asks at once for every figure that the user may see. One that fails does not keep the others from the screen. */
export async function askForFigures(
  period: DashboardPeriod,
  allowed: Readonly<Record<FigureName, boolean>>,
  t: TFunction<'dashboard'>,
) {
  const requests = requestsOf(period, new Date());
  const names = (Object.keys(requests) as (keyof Requests)[]).filter((name) => allowed[name]);
  const failed: FigureName[] = [];
  const fetchSafe = async (name: keyof Requests) => {
    try {
      return [name, await requests[name]()];
    } catch (error) {
      console.error(`Dashboard: failed to load ${t(`requests.${name}`)}:`, error);
      failed.push(name);
      return [name, undefined];
    }
  };
  const answers: DashboardAnswers = Object.fromEntries(await Promise.all(names.map(fetchSafe)));
  return { answers, failed: names.filter((name) => failed.includes(name)) };
}
