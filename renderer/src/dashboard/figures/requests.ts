import { borvik } from '@renderer/bridge';
import { accepted, Refused } from '@renderer/foundation/requests/failures';
import { type DashboardPeriod, getDateRangeFromFilter, getPreviousDateRange } from './periods';

function requestsOf(period: DashboardPeriod, today: Date) {
  const { db } = borvik;
  const { fromDate, toDate } = getDateRangeFromFilter(period, today);
  const previous = getPreviousDateRange(period, today);
  return {
    rec: db.GET_RECEIVABLE_AMOUNT().then(accepted),
    pay: db.GET_PAYABLE_AMOUNT().then(accepted),
    sale: db.GET_SALE_DETAILS(fromDate, toDate).then(accepted),
    prevSale: previous && db.GET_SALE_DETAILS(previous.fromDate, previous.toDate).then(accepted),
    pur: db.GET_PURCHASE_AMOUNT(fromDate, toDate).then(accepted),
    cash: db.GET_CASH_IN_HAND_AMOUNT().then(accepted),
    banks: db.BANK_ACCOUNT_GET_LIST().then(accepted),
    items: db.ITEMS_GET_LIST().then(accepted),
    exp: db.GET_EXPENSE_DETAILS(fromDate, toDate).then(accepted),
    income: db.GET_OTHER_INCOME_AMOUNT(fromDate, toDate).then(accepted),
    loans: db.LOAN_ACCOUNT_GET_LIST().then(accepted),
    cheques: db.GET_OPEN_CHEQUE_DETAILS().then(accepted),
    saleOrders: db.GET_OPEN_ORDER_DETAILS('saleOrders').then(accepted),
    challans: db.GET_OPEN_ORDER_DETAILS('deliveryChallans').then(accepted),
    purchaseOrders: db.GET_OPEN_ORDER_DETAILS('purchaseOrders').then(accepted),
    expiring: db.GET_EXPIRING_STOCK_DETAILS().then(accepted),
  };
}

type Requests = ReturnType<typeof requestsOf>;

/** An answer is missing where its request failed, was refused or was not needed. */
export type DashboardAnswers = { [Name in keyof Requests]?: Awaited<Requests[Name]> };

/** Asks for every figure at once. One that fails does not keep the others from the screen. */
export async function askForFigures(period: DashboardPeriod): Promise<{ answers: DashboardAnswers; failed: string[] }> {
  const requests = requestsOf(period, new Date());
  const outcomes = await Promise.allSettled(Object.values(requests));
  const answers: Record<string, unknown> = {};
  const failed: string[] = [];
  for (const [place, name] of Object.keys(requests).entries()) {
    const outcome = outcomes[place]!;
    if (outcome.status === 'fulfilled') answers[name] = outcome.value;
    // What a user may not see is no failure; the frame tells him of the refusal.
    else if (!(outcome.reason instanceof Refused)) {
      console.error(`Dashboard: failed to load ${name}:`, outcome.reason);
      failed.push(name);
    }
  }
  return { answers, failed };
}
