/*
 * Lets seeded bookkeepers fill in the forms for expenses, other income and payments, and compares
 * what is stored with what they meant. `writeEntry` runs random steps that change both the form
 * and an `entry`, ends with `save` and reads the newest document back; about half the entries are
 * then opened again, changed and compared once more. The typists of a form share one program, one
 * after the other, so what earlier ones stored is there for the later ones. A failure tells the
 * whole story, which `FIRST_TYPIST` and `SKIPPED_STEPS` help to repeat and shorten.
 */
import { seededRandom } from '@main/testing/seeded-random';
import { expect, test } from 'vitest';
import { answer } from '../invoice-shop';
import { screen, startProgram, switchedOn } from '../own-program';
import type { Program } from '../program';
import { blankEntry, mayNameTotal, reckonEntry, reopenEntry } from './entry';
import * as steps from './entry-steps';
import { handsOf } from './hands';
import { pressSave } from './save';

type EntryStep = steps.EntryStep;

/** For a long run: `TYPISTS=300 FIRST_TYPIST=1 npm test -- typist/entries`. */
const TYPISTS = Number(process.env.TYPISTS ?? 4);
/**
 * The number of the first typist seeds his chances; the next ones count on from it.
 */
const FIRST = Number(process.env.FIRST_TYPIST ?? 1);
/** The places of steps in a typist's story that he is to skip: the fewer are left, the plainer the fault. */
const SKIPPED = process.env.SKIPPED_STEPS?.split(',').map(Number) ?? [];

const ENTRY = { date: 'Date', total: 'Total', account: 'Payment Type' };
/**
 * With no `category` here `nextLine` adds nothing, so the steps that change a line find none.
 */
const PAYMENT = {
  party: 'Party / Customer',
  date: 'Payment Date',
  total: 'Amount (Rs.)',
  account: 'Payment Mode',
  saved: 'Payment saved successfully',
  changed: 'Payment saved successfully',
  hasTaxSwitch: false,
};

const FORMS: (steps.EntryWords & { items?: 'EXPENSE_ITEM_GET_LIST' })[] = [
  {
    ...ENTRY,
    title: 'Expense',
    newRoute: '/expenses/new',
    editRoute: (id) => `/expenses/${id}`,
    saved: 'Expense saved successfully',
    changed: 'Expense updated successfully',
    category: 'Expense Category',
    party: 'Party',
    hasTaxSwitch: true,
    items: 'EXPENSE_ITEM_GET_LIST',
  },
  {
    ...ENTRY,
    title: 'Other Income',
    newRoute: '/other-income/new',
    editRoute: (id) => `/other-income/${id}`,
    saved: 'Other Income saved successfully',
    changed: 'Other Income updated successfully',
    category: 'Income Category',
    hasTaxSwitch: false,
  },
  {
    ...PAYMENT,
    title: 'Payment In',
    newRoute: '/payments/receive/new',
    editRoute: (id) => `/payments/receive/${id}/edit`,
  },
  { ...PAYMENT, title: 'Payment Out', newRoute: '/payments/make/new', editRoute: (id) => `/payments/make/${id}/edit` },
];

/** Those that he takes more often stand in the list twice. */
const STEPS = [
  ...[steps.total, steps.total, steps.nextLine, steps.nextLine, steps.quantity, steps.price, steps.otherItem],
  ...[steps.removal, steps.taxSwitch, steps.party, steps.paid, steps.date, steps.account, steps.category],
];

/** What he does about a refusal, unless it is none of his making. */
const REMEDIES: Readonly<Record<string, EntryStep>> = {
  'Not a number': ({ hands }) => hands.mend(),
  'Please select a category': steps.category,
  'Please select an income category': steps.category,
  'Please select a party (the TAX switch is on).': steps.party,
  'This field is required.': (bookkeeper) => (bookkeeper.entry.party ? steps.total : steps.party)(bookkeeper),
  'Please enter a valid amount': (bookkeeper) =>
    (mayNameTotal(bookkeeper.entry) ? steps.total : steps.price)(bookkeeper),
  'Invalid value provided.': steps.total,
  'The paid amount cannot be more than the total.': steps.paid,
};

const save =
  (program: Program): EntryStep =>
  async (bookkeeper) => {
    // Goes round until the form says that it has saved. Each refusal is remedied and told; one
    // without a remedy, or whose remedy finds nothing to do, ends this typist's turn with an
    // error.
    for (const told: string[] = []; ; ) {
      const said = await pressSave(program, bookkeeper.hands, 'Control+KeyS');
      const { form } = bookkeeper;
      if (said === (form.isStored ? form.changed : form.saved)) return [...told, 'saved'].join(', ');
      const remedied = await REMEDIES[said]?.(bookkeeper);
      if (!remedied) throw new Error(`Refused: ${said}`);
      told.push(`was told "${said}", ${remedied}`);
    }
  };

/** The newest document, in the words of `reckonEntry`. */
const stored = (program: Program) =>
  JSON.parse(
    program.inFile(
      `SELECT json_object('date', date(txn_date), 'account', paymentType_name, 'category', category.full_name,
         'party', party.full_name, 'paid', txn_cash_amount, 'balance', txn_balance_amount, 'lines', (
           SELECT json_group_array(json_object('item', item_name, 'quantity', quantity, 'amount', total_amount))
           FROM kb_lineitems JOIN kb_items USING (item_id) WHERE lineitem_txn_id = txn_id))
       FROM kb_transactions JOIN kb_paymentTypes ON paymentType_id = txn_payment_type_id
         LEFT JOIN kb_names AS category ON category.name_id = iif(txn_type = 29, txn_name_id, txn_category_id)
         LEFT JOIN kb_names AS party ON party.name_id = iif(txn_type = 29, NULL, txn_name_id)
       ORDER BY txn_id DESC`,
    ) as string,
  );

/** Writes an entry and saves it; every other bookkeeper then opens it again and changes something. */
async function writeEntry(program: Program, form: (typeof FORMS)[number], seed: number): Promise<void> {
  // Replaced before each step; `hands` gets it through a function and so draws from the current
  // one, too.
  let random = seededRandom(seed * 7919);
  const hands = handsOf(
    program,
    () => random,
    () => undefined,
  );
  const entry = blankEntry();
  const story: string[] = [];
  // Built when asked, so a failure shows the steps up to then.
  const told = () => [`${form.title}, typist ${seed}`, ...story.filter(Boolean)].join('\n');
  await screen.open('/shortcuts');
  await screen.open(form.newRoute);
  // Nobody begins sooner after the last save; until then a press of Save counts as its second one.
  await new Promise((begun) => setTimeout(begun, 500));
  const write = async (count: number, as: steps.EntryWords) => {
    // Asked again for the second round, as saving the first may have changed what an item costs.
    const items = form.items ? await answer(program.request(form.items)) : [];
    const prices = new Map(items.map(({ itemName, purchasePrice }) => [itemName, purchasePrice]));
    for (const step of [...Array.from({ length: count }, () => random.pick(STEPS)), save(program)]) {
      // Each step has chances of its own, which stay when another one is skipped.
      random = seededRandom(seed * 7919 + (story.length + 1) * 104_729);
      // A skipped step keeps its place as an empty text, so the numbers in `SKIPPED_STEPS` and the
      // chances of later steps stay as they were. The last place of a round is the save.
      const did = !SKIPPED.includes(story.length) && (await step({ ...random, hands, form: as, entry, prices }));
      story.push(did ? `${story.length}. ${did}` : '');
    }
    // The database gives null where the entry has undefined.
    const { date, account, category = null, party = null } = entry;
    expect.soft(stored(program), told()).toEqual({ date, account, category, party, ...reckonEntry(entry) });
  };
  try {
    // Drawn before `write` replaces the chances, so skipping a step does not change who edits.
    const isEdited = random.oneIn(2);
    await write(3 + random.below(8), form);
    if (!isEdited) return;
    await screen.open('/shortcuts');
    // The newest document is the one just saved, as the typists take turns.
    await screen.open(form.editRoute(program.inFile('SELECT max(txn_id) FROM kb_transactions') as number));
    await program.rests();
    // Only once the form rests does the model become what a reopened form shows; the next steps
    // start from there.
    reopenEntry(entry);
    // The story goes on, so places count through both rounds. `isStored` makes `save` expect the
    // other message and keeps `taxSwitch` from doing anything.
    await write(1 + random.below(3), { ...form, isStored: true });
  } catch (error) {
    // The next one goes on with a form of his own.
    expect.soft(error, told()).toBeUndefined();
  }
}

test.each(FORMS)(
  'what is meant by an entry is what is stored: $title',
  { timeout: 900_000 + TYPISTS * 20_000 },
  async (form) => {
    const program = await startProgram({
      company: { parties: 3, items: 1, documents: 0, lines: 0, openingStock: 0 },
      settings: switchedOn(['BORVIK.OTHERINCOMEENABLED']),
      route: '/',
    });
    // `steps.account` picks these by name, so they have to exist.
    for (const accountName of ['HBL', 'Meezan'])
      await answer(program.request('BANK_ACCOUNT_SAVE', { accountName, openingBalance: 0, openingDate: '2020-01-01' }));
    for (const name of steps.CATEGORIES) {
      await answer(program.request('EXPENSE_CATEGORY_SAVE', { name, expenseType: '2' }));
      await answer(program.request('INCOME_CATEGORY_SAVE', name));
    }
    // One after the other: `stored` reads the newest document, which could be someone else's if
    // two wrote at once.
    for (let seed = FIRST; seed < FIRST + TYPISTS; seed++) await writeEntry(program, form, seed);
  },
);
