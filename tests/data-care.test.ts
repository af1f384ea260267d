/*
 * Takes a small company of three parties and two items through the pages that replace or repair
 * its data: backup and restore, import, closing the book and the data check. Each test changes
 * something on purpose and then compares balances, counts or messages with what they should be.
 * File dialogs are answered by functions in `program.answers`, which have to be set before the
 * click that needs them.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Answer } from '@shared/ipc/operations';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { DIALOG } from './screen';

const { click, fill, type, press, says, shows, closed, open } = screen;

const company = { parties: 3, items: 2, documents: 40, lines: 60 };
const balances = async (program: Program) =>
  ((await program.request('PARTIES_GET_LIST')) as Answer<'PARTIES_GET_LIST'>).map(
    ({ name, balance }) => `${name} ${balance!.toFixed(2)}`,
  );
const addParty = ({ page }: Program) =>
  page.evaluate(() => window.borvik.parties.save({ fullName: 'Newcomer', openingBalance: 5 }));

/** Done when the window has loaded itself anew, at its start. */
async function reloads({ page }: Program, text: string): Promise<void> {
  // The mark lives on the window object and is lost with the page, so its absence proves a real
  // reload. It must be set before the reload happens, so this is to be called right after the
  // confirming click.
  await page.evaluate(() => Object.assign(window, { isOld: true }));
  await says(text);
  await page.waitForFunction(() => !('isOld' in window));
  await shows('nav');
  expect(await screen.address()).not.toContain('utilities');
}

test('back up, change something, restore, and the old figures are back; then the new ones, from the safety copy', async () => {
  const program = await startProgram({ company, route: '/utilities/backup' });
  const archive = join(program.userData, 'monday.zip');
  const before = await balances(program);
  await says('No backup made yet.');
  program.answers.chooseSavePath = () => archive;
  await click('Back up now');
  await says(`Backup created successfully at ${archive}`);
  await says('Last backup: ');

  // Comes after the backup, so the restore has to take this fourth party away again.
  await addParty(program);
  await click('Restore Backup', 'header');
  program.answers.chooseFile = () => archive;
  await click('Choose a backup file');
  await click('Choose file and restore');
  await reloads(program, 'Reloading…');
  await says('"Restore Backup" lists it.');
  expect(await balances(program)).toEqual(before);

  await open('/utilities/restore');
  await says('Safety copy: your data from before a restore');
  await click('Restore', 'main');
  await click('Yes, restore now');
  await reloads(program, 'Database restored successfully.');
  await open('/parties');
  // Three parties and the newcomer: the safety copy was taken before the first restore replaced
  // the data.
  await says('1–4');
});

test('an import asks first, and goes on after a canceled safety backup but not after a failed one', async () => {
  const program = await startProgram({ company, route: '/utilities/import-database' });
  const dump = join(program.userData, 'dump.sqlite');
  program.answers.chooseSavePath = () => dump;
  await program.page.evaluate(() => window.borvik.backup.create());
  // The dump holds three parties and the company now four, so the length of the list tells later
  // whether the import took place.
  await addParty(program);
  program.answers.chooseFile = () => dump;

  // `dump` is a file, so no folder can lie below it and writing the safety backup has to fail.
  program.answers.chooseSavePath = () => join(dump, 'no folder', 'safety.zip');
  await click('Choose a database file');
  await click('Yes, start import');
  await says('The safety backup could not be created, so nothing was imported.');
  expect(await balances(program)).toHaveLength(4);

  const drop = (name: string) =>
    program.page.$eval(
      '[data-testid="drop-area"]',
      (area, name) => {
        const dataTransfer = new DataTransfer();
        dataTransfer.items.add(new File(['x'], name));
        area.dispatchEvent(new DragEvent('drop', { bubbles: true, cancelable: true, dataTransfer }));
      },
      name,
    );
  await drop('data.xlsx');
  await says('Invalid file type.');
  // Capital letters in the extension must not matter. The single byte of content is shown as 0.00
  // MB.
  await drop('dump.SQLITE');
  await says('Format: SQLITE · Size: 0.00 MB');
  // No path stands for a canceled dialog, which, unlike the failure above, does not stop the
  // import.
  program.answers.chooseSavePath = () => undefined;
  await click('Proceed to import');
  await click('Yes, start import');
  await reloads(program, 'Reloading…');
  expect(await balances(program)).toHaveLength(3);
});

test('the book is closed once the words are typed, and its copy brings the history back', async () => {
  const program = await startProgram({ company, route: '/utilities/close-book' });
  // Dates are compared as text: '2023-12-31' is less than '2024', but '2024-01-01' is greater, so
  // the count takes in just the years before 2024.
  const oldSales = () => program.inFile("SELECT count(*) FROM kb_transactions WHERE txn_date < '2024'");
  const [before, sales] = [await balances(program), oldSales()];
  await says('No pre-close backups yet.');
  await fill('Closing date', '31122023');
  await click('New number prefixes for the next period (optional)');
  // Too long on purpose: the refusal comes after the words are typed, and must leave the book as
  // it was.
  await fill('Sale invoice', 'FAR-TOO-LONG-');
  await click('Close book');
  await shows(`${DIALOG} input:focus`);
  await type('CLOSE BOOK');
  await press('Enter');
  await says('The book was not closed. Nothing was changed. The request contains invalid data');
  await closed();

  await fill('Sale invoice', 'INV24-');
  await click('Close book');
  await fill('Type CLOSE BOOK to confirm', 'close book');
  await shows(`${DIALOG} .MuiButton-contained:disabled`);
  await fill('Type CLOSE BOOK to confirm', 'CLOSE BOOK');
  await click('Confirm');
  await says('Book closed. Opening balances are dated 01/01/2024.');
  // The sales up to the closing day are gone, yet the balances stay the same, as opening balances
  // have taken their place.
  expect([await balances(program), oldSales()]).toEqual([before, 0]);
  expect(program.inFile('SELECT prefix_value FROM kb_prefix WHERE prefix_is_default')).toBe('INV24-');

  await says('Before closing up to 31/12/2023');
  await click('Restore');
  await fill('Type RESTORE to confirm', 'RESTORE');
  await click('Restore', DIALOG);
  await reloads(program, 'Database restored successfully.');
  expect(oldSales()).toBe(sales);
  // The restore has itself left a copy of the state that it replaced.
  expect(readdirSync(join(program.userData, 'backups')).join()).toContain('pre-restore-');
});

test('the data check lists what is out of step, and fixes it', async () => {
  const program = await startProgram({ company, route: '/utilities/verify-data' });
  program.inFile("UPDATE kb_names SET amount = amount - 1234.5 WHERE full_name = 'Party 2'");
  // Has no WHERE, so both items are put out of step; with the one party above that makes the 3
  // records found below.
  program.inFile('UPDATE kb_items SET item_stock_quantity = item_stock_quantity + 7');
  await click('Start scan');
  await says('3 records do not match their transactions.');
  await says('1,234.50', 'table');
  await click('Fix these 3 records');
  await click('Fix', DIALOG);
  await says('Data fixed and verified.');
  await says('All item stock quantities and party balances match their transactions.');
});
