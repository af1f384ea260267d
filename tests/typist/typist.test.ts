import { seededRandom } from '@main/testing/seeded-random';
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { expect, test } from 'vitest';
import { screen, startProgram, switchedOn } from '../own-program';
import type { Program } from '../program';
import { billOrder, blankBill, goOn, reopen } from './bill';
import { account, BANK, paid } from './bill-steps';
import { REMEDIES, someStep, someSteps } from './habits';
import { handsOf } from './hands';
import { pressSave } from './save';
import { meantBill, newestId, ORDER, PURCHASE, SALE, storedBill, type Trade, withPartyRates } from './trades';
import type { FormWords, Step } from './typist';

/** For a long run: `TYPISTS=300 FIRST_TYPIST=1 npm test -- typist`. */
const TYPISTS = Number(process.env.TYPISTS ?? 3);
const FIRST = Number(process.env.FIRST_TYPIST ?? 1);
/** The places of steps in a typist's story that he is to skip: the fewer are left, the plainer the fault. */
const SKIPPED = process.env.SKIPPED_STEPS?.split(',').map(Number) ?? [];

const SWITCHES = [
  ...['DISCOUNTENABLED', 'TAXENABLED', 'ITEMWISEDISCOUNTENABLED', 'ITEMWISETAXENABLED'],
  ...['ACENABLED', 'AC1ENABLED', 'AC2ENABLED', 'AC3ENABLED', 'DISABLEINVOICEPREVIEW'],
];

/** Saves, and does what he is asked for until it is done. */
const save =
  (program: Program, { title }: Trade, key: string): Step =>
  async (typist) => {
    for (const told: string[] = []; ; ) {
      const said = await pressSave(program, typist.hands, key);
      if (said === `${title} saved`) return [...told, 'saved'].join(', ');
      const remedied = await REMEDIES[said]?.(typist);
      if (!remedied) throw new Error(`Refused: ${[...told, said].join(', ')}`);
      told.push(remedied);
    }
  };

async function openForm(program: Program, { newRoute }: Trade): Promise<void> {
  const { page } = program;
  // What a new bill takes over from the last one.
  await page.evaluate(() => localStorage.setItem('borvik.saleCashMode', 'credit'));
  await screen.open('/shortcuts');
  await screen.open(newRoute);
  await program.rests();
  const pricesHoldTax = await page.$('::-p-aria(Prices include tax)');
  if (await pricesHoldTax?.evaluate((input) => (input as HTMLInputElement).checked)) await pricesHoldTax?.click();
}

interface Shop {
  prices: Map<string, number>;
  /** What "Party 1: Item 2" costs. */
  rates: Map<string, number>;
  /** By their ids. */
  bills: Map<number, { date: string; party: string; items: string[] }>;
}

/** Types a bill and saves it; every other typist then opens it again and changes one thing. */
async function typeBill(program: Program, trade: Trade, { prices, rates, bills }: Shop, seed: number): Promise<void> {
  const bill = blankBill((item, party) => rates.get(`${party}: ${item}`) ?? prices.get(item)!);
  let random = seededRandom(seed * 7919);
  const hands = handsOf(
    program,
    () => random,
    (line, seen) => bill.lines[line] && goOn(bill, seen),
  );
  const story: string[] = [];
  let isHurried = false;
  const told = () => [`Typist ${seed}`, ...story.filter(Boolean)].join('\n');
  const take = async (steps: readonly Step[], form: FormWords = trade) => {
    for (const step of steps) {
      // Each step has chances of its own, which stay when another one is skipped.
      random = seededRandom(seed * 7919 + (story.length + 1) * 104_729);
      const did = !SKIPPED.includes(story.length) && (await step({ ...random, bill, hands, prices, form, isHurried }));
      story.push(did ? `${story.length}. ${did}` : '');
    }
  };
  const compare = async (txnId: number, as = trade) => {
    expect.soft(await storedBill(program, as, txnId), told()).toEqual(meantBill(bill));
  };

  await openForm(program, trade);
  try {
    const steps = [...(trade === ORDER ? [paid] : []), ...someSteps(random)];
    const isEdited = random.oneIn(2);
    // Windows cannot hold a process.
    const calm = process.platform !== 'win32' && random.oneIn(4) ? random.below(steps.length) : steps.length;
    await take(steps.slice(0, calm));
    isHurried = calm < steps.length;
    if (isHurried) await program.whileCoreIsBusy(() => take(steps.slice(calm)));
    isHurried = false;
    await take([save(program, trade, 'Control+KeyN')]);
    const txnId = await newestId(program, trade);
    await compare(txnId);
    const { party, lines } = meantBill(bill);
    const note = () => {
      const { date, party, lines } = meantBill(bill);
      const items = lines.flatMap(({ item, price }) => (price > 0 ? item! : []));
      bills.set(txnId, { date: date!, party, items });
    };
    note();
    reopen(bill);
    for (const { item, price } of lines) {
      // Free goods have no price that the next bill could start from, and one that is typed late has an old one.
      const isKnownLater = [...bills.values()].some(
        (later) =>
          later.date > bills.get(txnId)!.date &&
          later.items.includes(item!) &&
          (!trade.hasPartyRates || later.party === party),
      );
      if (price === 0 || isKnownLater) continue;
      if (trade.teachesPrices) prices.set(item!, price);
      if (trade.hasPartyRates && party !== CASH_SALE_PARTY) rates.set(`${party}: ${item}`, price);
    }

    // An invoice shows the prices of its order as those of any new invoice.
    if (trade === ORDER && !bill.pricesHoldTax) {
      await screen.open(`${SALE.newRoute}?convertFrom=${txnId}`);
      await program.rests();
      billOrder(bill);
      await take([someStep(random), paid, someStep(random), save(program, SALE, 'Control+KeyS')], SALE);
      return await compare(await newestId(program, SALE), SALE);
    }
    if (!isEdited) return;
    await screen.open(trade.editRoute(txnId));
    await program.rests();
    // All that the bill has brought then stands where its form says.
    const changes = random.oneIn(2) ? [paid, account] : [someStep(random)];
    await take([...changes, save(program, trade, 'Control+KeyS')], { ...trade, hasCashSwitch: false });
    await compare(txnId);
    note();
  } catch (error) {
    // The next one goes on with a form of his own.
    expect.soft(error, told()).toBeUndefined();
  }
}

test.each([SALE, PURCHASE, ORDER, withPartyRates(SALE), withPartyRates(PURCHASE)])(
  'what a typist means is what is stored: $title, with prices for each party: $hasPartyRates',
  { timeout: 900_000 + TYPISTS * 20_000 },
  async (trade) => {
    const program = await startProgram({
      company: { parties: 3, items: 6, documents: 0, lines: 0, openingStock: 0 },
      settings: switchedOn(
        [...SWITCHES, ...(trade.hasPartyRates ? ['PARTYWISEITEMRATE'] : [])].map((key) => `BORVIK.${key}`),
      ),
      route: '/',
    });
    await program.page.evaluate(() => localStorage.setItem('borvik.billAdjustOpen', '1'));
    await program.request('BANK_ACCOUNT_SAVE', { accountName: BANK, openingBalance: 0, openingDate: '2020-01-01' });
    const [rates, bills]: [Shop['rates'], Shop['bills']] = [new Map(), new Map()];
    const prices = new Map([0, 1, 2, 3, 4, 5].map((more) => [`Item ${more + 1}`, trade.firstPrice + more]));
    for (let seed = FIRST; seed < FIRST + TYPISTS; seed++)
      await typeBill(program, trade, { prices, rates, bills }, seed);
  },
);
