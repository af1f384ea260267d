import { partyBalanceView } from '../balance';

const NEW_TRANSACTIONS = {
  sale: { key: 'sale', labelKey: 'parties:list.actions.createSaleInvoice', route: '/sale/invoices/new' },
  paymentIn: { key: 'receive', labelKey: 'parties:list.actions.receivePayment', route: '/payments/receive/new' },
  purchase: { key: 'purchase', labelKey: 'parties:list.actions.createPurchaseBill', route: '/purchase/bills/new' },
  paymentOut: { key: 'make', labelKey: 'parties:list.actions.makePayment', route: '/payments/make/new' },
} as const;

const SELLING = ['sale', 'paymentIn'] as const;
const BUYING = ['purchase', 'paymentOut'] as const;

const forParty = (route: string, partyId: number) => `${route}?partyId=${partyId}`;

/** The payment that would bring the party's balance to 0. */
export function settleRoute(balance: number | null, partyId: number): { labelKey: string; to: string } | undefined {
  const { amount } = partyBalanceView(balance);
  if (amount === 0) return undefined;
  return amount > 0
    ? { labelKey: 'parties:detail.actions.receivePayment', to: forParty(NEW_TRANSACTIONS.paymentIn.route, partyId) }
    : { labelKey: 'parties:detail.actions.makePayment', to: forParty(NEW_TRANSACTIONS.paymentOut.route, partyId) };
}

/** For a party that the business owes, buying comes first. */
export function newTransactionActions(
  balance: number | null,
  partyId: number,
  rights: Readonly<Record<keyof typeof NEW_TRANSACTIONS, boolean>>,
): { key: string; labelKey: string; to: string }[] {
  const order = partyBalanceView(balance).tone === 'pay' ? [...BUYING, ...SELLING] : [...SELLING, ...BUYING];
  return order
    .filter((name) => rights[name])
    .map((name) => {
      const { route, ...action } = NEW_TRANSACTIONS[name];
      return { ...action, to: forParty(route, partyId) };
    });
}

/** The party's whole history, in all firms. */
export const partyStatementRequest = (nameId: number) => ({ nameId, viewMode: 'accounting', firmId: 0 }) as const;
