import { roundOffToDecimal } from '@shared/format/my-double';
import type { OperationName } from '@shared/ipc/catalogue';
import type { Answer, Operation } from '@shared/ipc/operations';
import { ItemType } from '@shared/items/item-types';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { type Random, seededRandom } from '../seeded-random';
import { type Books, CASH } from './books';

/** Sends a request to the core, within this process or through a running program's window. */
export type Send = <Name extends OperationName>(
  name: Name,
  ...args: Parameters<Operation<Name>>
) => Promise<Answer<Name>>;

/** Parties, stock and banks have their opening balances on this day; the year begins on the next. */
export const OPENING_DAY = '2024-12-31';

export interface Shop {
  /** Raises when the request is refused. */
  send: Send;
  random: Random;
  /** In which the company counts its amounts. */
  decimals: number;
  /** To these decimals. */
  round: (amount: number) => number;
  books: Books;
  /** The day that the year has come to. */
  today: string;
  firmIds: number[];
  defaultFirmId: number;
  partyIds: number[];
  productIds: number[];
  serviceId: number;
  bankIds: number[];
  expenseCategoryIds: number[];
  incomeCategoryIds: number[];
  taxes: { id: number; rate: number }[];
}

/** Operations that answer in words do so for a failure too. */
export const isRefusal = (answer: unknown): boolean => {
  if (typeof answer === 'string') return !/success/i.test(answer);
  const { ok, success, error } = Object(answer);
  return answer === false || ok === false || success === false || Boolean(error);
};

const raisingRefusals =
  (send: Send): Send =>
  (name, ...args) => {
    const refuse = (reason: string): never => {
      throw new Error(`${name} ${JSON.stringify(args)}: ${reason}`);
    };
    return send(name, ...args).then(
      (answer) => (isRefusal(answer) ? refuse(JSON.stringify(answer)) : answer),
      (error: Error) => refuse(error.message),
    );
  };

/** A field of an answer that `send` has let through, which is therefore no refusal. */
export const fieldOf = (answer: object, field: 'id' | 'data'): number => Reflect.get(answer, field);

/** For what the books say must not be done. */
export async function mustBeRefused(request: Promise<unknown>, reason: string): Promise<void> {
  const outcome = await request.then(
    () => 'it was done',
    (error: Error) => error.message,
  );
  if (!outcome.includes(reason)) throw new Error(`Expected the refusal "${reason}", but: ${outcome}`);
}

/** Cash or a bank. */
export const anyAccount = ({ random, bankIds }: Shop): number => random.pick([CASH, ...bankIds]);

async function countIn(shop: Shop, decimals: number): Promise<void> {
  await shop.send('SETTINGS_SAVE', [{ key: Queries.SETTING_AMOUNT_DECIMAL, value: String(decimals) }]);
  shop.decimals = decimals;
  shop.random.countIn(decimals);
}

/** The shopkeeper tries out other settings. Neither is a reason for any figure to change. */
export async function switchSettings(shop: Shop): Promise<void> {
  const { send, random, decimals } = shop;
  await send('SETTINGS_SAVE', [{ key: Queries.SETTING_BILL_TO_BILL_ENABLED, value: String(random.below(2)) }]);
  if (decimals !== 3) await countIn(shop, 2 - decimals);
}

/** Fills a new company with what a shop starts its year with. */
export async function openShop(request: Send, seed: number): Promise<Shop> {
  const send = raisingRefusals(request);
  // What is linked to what must not depend on it.
  await send('SETTINGS_SAVE', [{ key: Queries.SETTING_BILL_TO_BILL_ENABLED, value: String(seed % 2) }]);
  if (!(await send('FIRM_GET_BY_ID', 1)).data) await send('FIRM_SAVE', { firmName: 'The Shop' });
  const firmIds = [1, fieldOf(await send('FIRM_SAVE', { firmName: 'Second Counter' }), 'data')];
  const defaultFirmId = firmIds[seed % 3 === 0 ? 1 : 0]!;
  await send('SETTINGS_SAVE', [{ key: Queries.SETTING_DEFAULT_FIRM_ID, value: String(defaultFirmId) }]);
  const shop: Shop = {
    send,
    random: seededRandom(seed),
    decimals: 2,
    round: (amount) => roundOffToDecimal(amount, shop.decimals),
    books: { txns: [], links: [], moneyEntries: [], stockEntries: [], loanEntries: [] },
    today: OPENING_DAY,
    firmIds,
    defaultFirmId,
    partyIds: [],
    productIds: [],
    serviceId: await addItem(send, { itemName: 'Delivery', itemType: ItemType.ITEM_TYPE_SERVICE }),
    bankIds: [],
    expenseCategoryIds: [
      fieldOf(await send('EXPENSE_CATEGORY_SAVE', { name: 'Freight', expenseType: 1 }), 'data'),
      fieldOf(await send('EXPENSE_CATEGORY_SAVE', { name: 'Upkeep', expenseType: 2 }), 'data'),
    ],
    incomeCategoryIds: [
      fieldOf(await send('INCOME_CATEGORY_SAVE', 'Commission'), 'data'),
      fieldOf(await send('INCOME_CATEGORY_SAVE', 'Scrap'), 'data'),
    ],
    taxes: [],
  };
  await countIn(shop, [2, 0, 3][(seed - 1) % 3]!);
  for (const rate of [5, 17.5]) {
    const saved = await send('TAX_RATE_SAVE', { name: `Shop tax ${rate}`, rate });
    if (saved.ok) shop.taxes.push({ id: saved.data!.id, rate });
  }
  for (let number = 1; number <= 6; number++) await addParty(shop, number);
  for (let number = 1; number <= 8; number++) await addProduct(shop, number);
  for (let number = 1; number <= 2; number++) await addBank(shop, number);
  return shop;
}

/** In turn one that owes, one that is owed and one that starts even. */
async function addParty({ send, random, books, partyIds }: Shop, number: number): Promise<void> {
  const type = [undefined, Type.TXN_TYPE_ROPENBALANCE, Type.TXN_TYPE_POPENBALANCE][number % 3];
  const total = type ? random.amount(5000) : 0;
  const saved = await send('parties:save', {
    name: `Party ${number}`,
    openingBalance: total,
    balanceType: type === Type.TXN_TYPE_POPENBALANCE ? 'pay' : 'receive',
    openingBalanceDate: OPENING_DAY,
  });
  if (!saved.success) return;
  const partyId = saved.data.nameId;
  partyIds.push(partyId);
  if (!type) return;
  const [opening] = await send('PAYMENT_GET_UNLINKED_INVOICES', { nameId: partyId, txnType: type });
  books.txns.push({
    txnId: opening!.id,
    type,
    day: OPENING_DAY,
    firmId: 1,
    partyId,
    total,
    paid: 0,
    accountId: CASH,
    lines: [],
  });
}

async function addItem(send: Send, item: Parameters<Operation<'ITEMS_SAVE'>>[0]): Promise<number> {
  await send('ITEMS_SAVE', item, null, null, []);
  return (await send('ITEMS_GET_LIST')).find(({ itemName }) => itemName === item.itemName)!.id;
}

async function addProduct({ send, random, books, productIds, taxes }: Shop, number: number): Promise<void> {
  const quantity = number % 4 === 0 ? 0 : 20 + random.below(200);
  const [price, salePrice] = [random.amount(200), random.amount(300)];
  const itemId = await addItem(send, {
    itemName: `Product ${number}`,
    itemType: ItemType.ITEM_TYPE_INVENTORY,
    purchasePricePerUnit: price,
    // Every other one gets its price from its first sale.
    salePricePerUnit: number % 2 ? salePrice : 0,
    itemTaxId: random.pick(taxes).id,
    stockQuantity: quantity,
    atPrice: price,
    date: OPENING_DAY,
  });
  productIds.push(itemId);
  if (quantity) books.stockEntries.push({ itemId, day: OPENING_DAY, quantity, price });
}

async function addBank({ send, random, books, bankIds }: Shop, number: number): Promise<void> {
  const amount = random.amount(50_000);
  const account = { accountName: `Bank ${number}`, openingBalance: amount, openingDate: OPENING_DAY };
  const to = fieldOf(await send('BANK_ACCOUNT_SAVE', account), 'id');
  bankIds.push(to);
  books.moneyEntries.push({ type: Type.TXN_TYPE_BANK_OPENING, day: OPENING_DAY, amount, to });
}
