import { repairLoanWrites } from '@main/company-file/repairs/loans';
import { repairModernTxnWrites } from '@main/company-file/repairs/transactions';
import { getOpenChequeStatus } from '@main/repositories/cheques/cheque-register';
import { getItemQuantitiesAsOf } from '@main/repositories/items/stock/movements';
import { getStockSummaryValues } from '@main/repositories/items/stock/valuation';
import { closeBook } from '@main/services/close-book';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { periodsFrom, reportDisagreements } from '@main/testing/report-agreement';
import { ledgerTotals, playShopYear, shownFigures } from '@main/testing/shop-year';
import { balances, sideOf } from '@main/testing/shop-year/books';
import { buyMedicine, sellMedicine } from '@main/testing/shop-year/medicine';
import { buyPhones, sellPhones } from '@main/testing/shop-year/phones';
import { OPENING_DAY, type Shop } from '@main/testing/shop-year/shop';
import { sendAnyMedicineBack, sendAnyPhoneBack } from '@main/testing/shop-year/stock-sent-back';
import { trackedStock } from '@main/testing/shop-year/tracked-goods';
import { shiftDay, upToDay } from '@shared/format/days';
import { withoutDust } from '@shared/format/rounded-amounts';
import { beforeAll, expect, test } from 'vitest';
import { registerIpcHandlers } from '../register';

/** `SHOP_YEARS=100 npm run test:unit -- closed-year` is the long form. */
const seeds = Array.from({ length: Number(process.env.SHOP_YEARS ?? 3) }, (_, index) => index + 1);

ownDataFolder();
startFakeDesktop();
beforeAll(registerIpcHandlers);
const company = openCompanyForTests();

/** All that a close at this day must leave as it is: now, and on the days that follow it. */
async function carriedFigures(shop: Shop, day: string) {
  const db = company();
  const ofProducts = (quantities: Map<number, number>) =>
    balances(shop.productIds.map((id) => [id, quantities.get(id) ?? 0]));
  const later = [];
  for (const toDate of [shiftDay(day, 1), shiftDay(day, 20), '2026-12-31']) {
    const [sheet] = (await ask('REPORT_BALANCE_SHEET_GET', { toDate })).rows;
    const amounts = (rows: { id: number; amount: number }[]) => balances(rows.map(({ id, amount }) => [id, amount]));
    later.push({
      parties: amounts((await ask('REPORT_PARTY_GET', { toDate })).rows),
      cash: withoutDust(sheet.cashInHand),
      banks: amounts(sheet.banks),
      loans: amounts(sheet.loans),
      stock: ofProducts(getItemQuantitiesAsOf(db, toDate)),
      openCheques: getOpenChequeStatus(db, toDate).flat().map(withoutDust),
    });
  }
  // An opening balance is rewritten, and the linked amounts are summed anew.
  const staying = `FROM kb_transactions WHERE txn_type NOT IN (5, 6, 31, 32)
    AND (txn_date > ? OR (txn_type IN (24, 27, 28, 30) AND txn_status <> 4))`;
  const now = await shownFigures(shop);
  // A service keeps no stock; what was sold of it goes with the book.
  delete now.items[shop.serviceId];
  return {
    now,
    ledgers: await ledgerTotals(shop),
    cheques: (await ask('CHEQUE_GET_LIST'))
      .filter(({ status, transferDate, block }) => !block && (status === 0 || transferDate! > upToDay(day)))
      .map(({ id, txnType, amount, status, accountId, refNumber }) => [
        id,
        txnType,
        amount,
        status,
        accountId,
        refNumber,
      ]),
    later,
    txns: db.all(
      `SELECT *, (SELECT count(*) FROM kb_lineitems WHERE lineitem_txn_id = txn_id) AS lines,
         (SELECT count(*) FROM kb_cheque_status WHERE cheque_txn_id = txn_id) AS cheques,
         (SELECT round(total(txn_links_amount), 2) FROM kb_txn_links
          WHERE txn_id IN (txn_links_txn_1_id, txn_links_txn_2_id)) AS linked
       ${staying} ORDER BY txn_id`,
      upToDay(day),
    ),
  };
}

/** The repairs run at every start: what they took for an old fault would change overnight. */
function expectNothingToRepair(): void {
  const counts = { ...repairModernTxnWrites(company()), ...repairLoanWrites(company()) };
  expect(Object.entries(counts).filter(([, count]) => count > 0)).toEqual([]);
}

/** What a party owes is what its documents and payments have open, also where they were linked to what is closed now. */
function expectOpenAmountsToAddUp(when: string): void {
  const db = company();
  const open = db.values<[partyId: number, type: number, open: number]>(
    'SELECT txn_name_id, txn_type, txn_current_balance FROM kb_transactions WHERE txn_name_id IS NOT NULL',
  );
  expect(balances(open.map(([partyId, type, amount]) => [partyId, sideOf(type) * amount])), when).toEqual(
    balances(db.values<[number, number]>('SELECT name_id, amount FROM kb_names WHERE name_type = 1')),
  );
}

/** Takes what stays off what it is linked to, and deletes some of the payments. */
async function correctWhatStays({ random }: Shop): Promise<void> {
  for (let done = 0; done < 20; done++) {
    const [txnId, type] = random.pick(
      company().values<[number, number]>(
        'SELECT txn_id, txn_type FROM kb_transactions WHERE txn_type IN (1, 2, 3, 5, 6, 21) AND txn_payment_type_id IS NOT 2',
      ),
    )!;
    if (type === 3 && random.oneIn(2)) await ask('PAYMENT_RECEIVE_DELETE', txnId);
    else await ask('TXN_LINKS_UNLINK', { txnId });
    expectOpenAmountsToAddUp(`after a correction of ${txnId}, of type ${type}`);
  }
}

/** The accountant finds what was forgotten in the closed year, and puts it right where it stands now. */
async function correctOpenings({ random, partyIds, round }: Shop): Promise<void> {
  for (let done = 0; done < 20; done++) {
    const partyId = random.pick(partyIds);
    const { openingBalance = 0, openingBalanceType } = (await ask('parties:getById', partyId))!;
    const otherSide = openingBalanceType === 'pay' ? 'receive' : 'pay';
    const answer = await ask('parties:update', partyId, {
      openingBalance: random.pick([openingBalance + random.amount(500), round(openingBalance / 2), 0]),
      balanceType: random.oneIn(4) ? otherSide : openingBalanceType,
    });
    expectOpenAmountsToAddUp(`after ${JSON.stringify(answer)} for ${partyId}`);
  }
}

const TRADE = [sendAnyMedicineBack, sendAnyPhoneBack, buyMedicine, sellMedicine, buyPhones, sellPhones];

/** After the close all stock is opening stock. It is still known piece by piece, is sold, and can go back. */
async function tradeWhatStays(shop: Shop): Promise<void> {
  for (let done = 0; done < 20; done++) {
    await shop.random.pick(TRADE)(shop);
    const { shown, there } = await trackedStock(shop);
    expect(shown).toEqual(there);
  }
}

async function expectCloseToCarryEverything(shop: Shop, day: string): Promise<void> {
  const db = company();
  const before = await carriedFigures(shop, day);
  const stock = getStockSummaryValues(db, day, shop.productIds);
  expect(await closeBook(day), day).toMatchObject({ ok: true, openingDate: shiftDay(day, 1) });

  expect(await carriedFigures(shop, day), day).toEqual(before);
  const openingValues = db.values<[number, number]>(
    'SELECT item_adj_item_id, item_adj_quantity * item_adj_atprice FROM kb_item_adjustments WHERE item_adj_type = 10 AND item_adj_quantity > 0',
  );
  for (const [id, { value }] of stock) expect(new Map(openingValues).get(id) ?? 0, day).toBeCloseTo(value, 6);
  expect(
    db.all('SELECT * FROM kb_transactions WHERE txn_date <= ? AND txn_type NOT IN (24, 27, 28, 30)', upToDay(day)),
  ).toEqual([]);
  expect(await ask('DATA_VERIFY'), day).toEqual({ data: { integrity: ['ok'], items: [], parties: [] } });
  expect(db.all('PRAGMA foreign_key_check')).toEqual([]);
  expectNothingToRepair();
  expectOpenAmountsToAddUp(`closed on ${day}`);
  for (const period of periodsFrom(shiftDay(day, 1), 120, 60)) {
    expect(await reportDisagreements(ask, period), `closed on ${day}`).toEqual([]);
  }
}

test.each(seeds)(
  'a random year closed at a random day, and twice more later, keeps every figure (seed %i)',
  async (seed) => {
    const shop = await playShopYear(ask, { seed });
    expectNothingToRepair();
    const first = shiftDay(OPENING_DAY, shop.random.below(280));
    for (const day of [first, shiftDay(first, 1 + shop.random.below(80)), '2025-12-31']) {
      await expectCloseToCarryEverything(shop, day);
      if (day === first) {
        await correctOpenings(shop);
        await correctWhatStays(shop);
      }
    }
    shop.today = '2026-02-15';
    await tradeWhatStays(shop);
  },
);
