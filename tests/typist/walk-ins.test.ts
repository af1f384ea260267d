/*
 * Plays days at a counter where the customers are walk-ins, and checks after every visit that
 * their common account stands at 0. `dayAt` keeps the ids of the day's documents and offers the
 * visits by name; the test runs them in a set order and then at random. Visits build on each other
 * through those lists, so a bill must be written before it can be returned, corrected or deleted.
 * The seed fixes the draws, and a failure tells the day with its visits so far.
 */
import { type Random, seededRandom } from '@main/testing/seeded-random';
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { expect, test } from 'vitest';
import { openShop, saveForm } from '../invoice-shop';
import { screen } from '../own-program';
import type { Program } from '../program';
import { BANK } from './bill-steps';
import { PARTY } from './typist';

/** For a long run: `DAYS=30 FIRST_DAY=1 npm test -- walk-ins`. */
const DAYS = Number(process.env.DAYS ?? 1);
const FIRST = Number(process.env.FIRST_DAY ?? 1);

/**
 * Once this cell is shown, the form has taken over the lines of the document it starts from.
 */
const QUANTITY = '[data-line="0"] [data-cell="quantity"]';
const QUOTES = ['/sale/estimates/new', '/sale/delivery-challan/new', '/orders/new?type=sale'];

async function addLine({ below }: Random): Promise<void> {
  await screen.click('Search item by name or code...');
  // With 6 and 2 drawn this types "Item 7", a line break and "4": the break ends the name, and the
  // quantity follows.
  await screen.type(`Item ${1 + below(20)}\n${2 + below(9)}`);
}

async function nameWalkIn(): Promise<void> {
  // Works on the focused field, so the caller has to focus the party first. Marking everything
  // makes the name replace what stands there.
  await screen.press('Control+KeyA');
  await screen.type(CASH_SALE_PARTY);
  await screen.press('Tab');
}

/** A day at the counter, on which everybody pays and nobody types an amount. */
function dayAt(program: Program, random: Random) {
  const { page } = program;
  const { pick, oneIn } = random;
  /** What was written so far, by its id. */
  const bills: number[] = [];
  const returns: number[] = [];
  const quotes: number[] = [];
  // Sets apart two starts from one document: duplicateOf=5&start=1 and duplicateOf=5&start=2.
  let started = 0;

  async function saved(documents: number[]): Promise<void> {
    await saveForm();
    // The highest id is taken for the document just saved, so this has to follow the save
    // directly. The caller's list decides which later visits can use it.
    documents.push(Number(program.inFile('SELECT max(txn_id) FROM kb_transactions')));
  }

  // Leaves one or two lines, written before or after the party. If none came first, the second
  // condition is true without a draw, so the form is not saved empty.
  async function write(route: string, documents: number[], partyIsOptional = false): Promise<void> {
    await screen.open(route);
    const isFirst = oneIn(2);
    if (isFirst) await addLine(random);
    if (!partyIsOptional) {
      await page.focus(PARTY.what);
      await nameWalkIn();
    }
    if (!isFirst || oneIn(2)) await addLine(random);
    await saved(documents);
  }

  async function startFrom(route: string, documents: number[]): Promise<void> {
    // The program starts from a document once for each address that was typed.
    await screen.open(`${route}&start=${++started}`);
    await screen.shows(QUANTITY);
    if (oneIn(3)) await screen.fill('Qty', '1');
    await saved(documents);
  }

  // The keys serve as the story's words and as the list of visits to run. `pop` takes a document
  // out of the day, so a quote is billed once and a deleted bill is not opened again; `pick`
  // leaves it for later. With an empty list such a visit does nothing.
  const visits: Record<string, () => Promise<unknown>> = {
    async sale() {
      const isCash = oneIn(2);
      await page.evaluate((mode) => localStorage.setItem('borvik.saleCashMode', mode), isCash ? 'cash' : 'credit');
      // A cash sale goes without a name, while a credit sale has to name the walk-in.
      await write('/sale/invoices/new', bills, isCash);
    },
    'return without its bill': () => write('/sale/returns/new', returns),
    quote: () => write(pick(QUOTES), quotes),
    'quote that is billed': async () =>
      quotes.length > 0 && startFrom(`/sale/invoices/new?convertFrom=${quotes.pop()}`, bills),
    'bill written again': async () =>
      bills.length > 0 && startFrom(`/sale/invoices/new?duplicateOf=${pick(bills)}`, bills),
    'return written again': async () =>
      returns.length > 0 && startFrom(`/sale/returns/new?duplicateOf=${pick(returns)}`, returns),
    // A bill that came back is left alone.
    'return of a bill': async () => bills.length > 0 && startFrom(`/sale/returns/new?invoiceId=${bills.pop()}`, []),
    async 'corrected bill'() {
      if (bills.length === 0) return;
      await screen.open(`/sale/invoices/${pick(bills)}/edit`);
      await screen.shows(QUANTITY);
      await addLine(random);
      if (oneIn(2)) await screen.choose('Payment Type', pick(['Cash', BANK]));
      // A correction keeps its id, so nothing is added to the lists.
      await saveForm();
    },
    'deleted bill': async () => bills.length > 0 && program.request('SALE_DELETE', bills.pop()!),
  };
  return visits;
}

test.each([
  ['', []],
  [', with payments linked to invoices', ['BORVIK.BILLTOBILLENABLED']],
])(
  'walk-in customers owe nothing and are owed nothing%s',
  { timeout: 900_000 + DAYS * 120_000 },
  async (_, settings) => {
    const { program } = await openShop('BORVIK.DISABLEINVOICEPREVIEW', ...settings);
    await program.request('BANK_ACCOUNT_SAVE', { accountName: BANK, openingBalance: 0, openingDate: '2020-01-01' });
    for (let seed = FIRST; seed < FIRST + DAYS; seed++) {
      const random = seededRandom(seed * 7919);
      const visits = dayAt(program, random);
      // Two sales and two quotes come first, so that the later visits find something to work on.
      // With the nine kinds of visit this makes 13 names.
      const names = ['sale', 'quote', 'sale', 'quote', ...Object.keys(visits)];
      const story: string[] = [];
      // The 13 names are run in order, then four more are picked from them; sale and quote stand
      // there three times and come up more often.
      for (let visit = 0; visit < names.length + 4; visit++) {
        const name = names[visit] ?? random.pick(names);
        story.push(name);
        await visits[name]!().catch((cause) => {
          throw new Error(`Day ${seed}: ${story.join(', ')}`, { cause });
        });
        // Asked after each visit, so the last name in the story is the one that upset the account.
        // An amount that is null or undefined counts as 0.
        const owed = program.inFile(`SELECT amount FROM kb_names WHERE full_name = '${CASH_SALE_PARTY}'`);
        expect(owed ?? 0, `Day ${seed}: ${story.join(', ')}`).toBe(0);
      }
    }
  },
);
