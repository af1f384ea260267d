/*
 * Types account names and dates into the payment form in random ways, and compares the stored
 * payment with what was meant. Each seed opens the form anew, saves one payment and reads back the
 * newest row. A text that names no day has to be refused first, and a valid date is then typed in
 * its place. The seeds share one shop, so the expected row count grows by one with each of them.
 */
import { type Random, seededRandom } from '@main/testing/seeded-random';
import { expect, test } from 'vitest';
import { openShop } from '../invoice-shop';
import { screen } from '../own-program';
import type { Program } from '../program';

/** For a long run: `TYPISTS=300 FIRST_TYPIST=1 npm test -- names-and-dates`. */
const TYPISTS = Number(process.env.TYPISTS ?? 6);
/**
 * The choices depend on the seed alone, so the typist named in a failure can be run again with its
 * number here and TYPISTS=1.
 */
const FIRST = Number(process.env.FIRST_TYPIST ?? 1);

/**
 * One name begins another and several share a word, so a match on the first letters alone can land
 * on the wrong account.
 */
const ACCOUNTS = ['HBL Main', 'HBL Main Road', 'HBL Shop', 'Meezan', 'Shop till'];
const INVALID = 'Enter a valid date';

/** Types with Shift for the capitals. */
async function type({ page }: Program, text: string): Promise<void> {
  for (const key of text) {
    const isCapital = /[A-Z]/.test(key);
    if (isCapital) await page.keyboard.down('Shift');
    await page.keyboard.press(key as 'a');
    if (isCapital) await page.keyboard.up('Shift');
  }
}

/** Chooses an account by its name, in the open or the closed list. */
async function account(program: Program, { pick, oneIn }: Random) {
  const name = pick(ACCOUNTS);
  // Lower case is just what is typed; the name is returned as listed, for comparison with the
  // stored one.
  const typed = oneIn(3) ? name.toLowerCase() : name;
  await program.page.focus('div[role="combobox"]');
  const isOpen = oneIn(2);
  if (isOpen) await screen.press('ArrowDown');
  const key = isOpen ? 'Enter' : pick(['Enter', 'Tab']);
  await type(program, typed);
  await screen.press(key);
  await screen.closed('[role="listbox"]');
  return { name, told: `typed ${typed} into the ${isOpen ? 'open' : 'closed'} list, ${key}` };
}

const two = (figure: number) => String(figure).padStart(2, '0');

/** Some way of writing a date, and the day that it names, if any. */
function writtenDate({ pick, oneIn, below }: Random): { text: string; day?: string } {
  // Days stop at 28, so each exists in every month; years run from 2020 to 2026.
  const [day, month, year] = [1 + below(28), 1 + below(12), 2020 + below(7)];
  if (oneIn(3)) {
    // A year of five digits, the 30th of February, or a year of one digit. Without a `day` in the
    // answer, the test expects a refusal.
    const wrong = [
      [day, month, `${year}${below(10)}`],
      [30, 2, year],
      [day, month, below(10)],
    ];
    return { text: oneIn(3) ? `${day}/${month} elbow` : pick(wrong).join('/') };
  }
  const parts = oneIn(2) ? [two(day), two(month)] : [day, month];
  // What is not typed stays.
  if (oneIn(3)) return { text: parts.join('/'), day: `${new Date().getFullYear()}-${two(month)}-${two(day)}` };
  const shortYear = oneIn(3) ? String(year).slice(2) : year;
  // The run-together form is always padded with a full year, as in 05032024; the other may be
  // 5-3-24.
  const text = oneIn(3) ? `${two(day)}${two(month)}${year}` : [...parts, shortYear].join(pick(['/', '-', '.']));
  return { text, day: `${year}-${two(month)}-${two(day)}` };
}

async function typeDate(program: Program, text: string): Promise<void> {
  // Starts at the day, so that a second date is typed over the refused one from its beginning.
  await program.page.click('[role="spinbutton"][aria-label="Day"]');
  await type(program, text);
}

test('a name that is typed into a list is chosen whole, and a date is stored as it was typed or not at all', {
  timeout: 900_000 + TYPISTS * 20_000,
}, async () => {
  const { program } = await openShop('BORVIK.DISABLEINVOICEPREVIEW');
  for (const accountName of ACCOUNTS)
    await program.request('BANK_ACCOUNT_SAVE', { accountName, openingBalance: 0, openingDate: '2020-01-01' });

  for (let seed = FIRST; seed < FIRST + TYPISTS; seed++) {
    const random = seededRandom(seed * 7919);
    // Leaves the form's route first, so that opening it is a change of route for each payment.
    await screen.open('/shortcuts');
    await screen.open('/payments/receive/new');
    await screen.fill('Party / Customer', 'Party 1\n');
    await screen.fill('Amount (Rs.)', String(seed));
    const { name, told } = await account(program, random);
    const { text, day } = writtenDate(random);
    await typeDate(program, text);
    await screen.press('Control+KeyS');
    if (!day) {
      await screen.says(INVALID);
      // The fallback 2026-02-28 in the last check is this date.
      await typeDate(program, '28022026');
      await screen.press('Control+KeyS');
    }
    // The notice of the payment before may still be there.
    const saved = () => program.inFile('SELECT count(*) FROM kb_transactions');
    // Counts all transactions, so the shop must start with none: from FIRST 5, seed 7 expects 3.
    await expect.poll(saved).toBe(seed - FIRST + 1);
    const stored = program.inFile(
      `SELECT paymentType_name || ' on ' || date(txn_date) FROM kb_transactions
         JOIN kb_paymentTypes ON paymentType_id = txn_payment_type_id ORDER BY txn_id DESC`,
    );
    // A soft check records a mismatch and lets the next seeds run, whereas a failed count above
    // ends the test.
    expect.soft(stored, `Typist ${seed}: ${told}; typed the date ${text}`).toBe(`${name} on ${day ?? '2026-02-28'}`);
  }
});
