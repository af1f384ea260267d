import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { promisify } from 'node:util';
import { readWorkbook, writeWorkbook } from '@main/testing/workbooks';
import { expect, test } from 'vitest';
import { fromBuffer, type ZipFile } from 'yauzl';
import { screen, startProgram } from './own-program';
import { newDataFolder } from './program';
import { DIALOG } from './screen';

test('a filled template is checked, corrected in the window and imported; another kind of file is refused', async () => {
  const userData = newDataFolder();
  const file = join(userData, 'items.xlsx');
  const answers = { chooseFile: () => file, chooseSavePath: () => file };
  await startProgram({ userData, answers, route: '/utilities/import-items' });
  writeFileSync(file, 'Item name*,Sale price');
  await screen.click('Browse');
  await screen.says('The file could not be read as an Excel workbook.');

  await screen.click('Download template');
  await screen.says('Template saved');
  await writeWorkbook(file, [...(await readWorkbook(file)).rows, ['چاول', 'R1'], ['item 1', 'R2']]);
  await screen.click('Browse');
  await screen.click('Check Items');
  await screen.says('Item with same name is already present.', 'td');
  await screen.click('Items with Errors : 1');
  await screen.press('Tab', 'Enter');
  await screen.type('Dropped');
  await screen.press('Escape', 'Enter');
  await screen.type('Tea');
  await screen.press('Enter');
  await screen.click('Import 9 Valid Items');
  await screen.says('9 of 9 rows imported.');
  await screen.click('View items');
  await screen.row('Tea');
  await screen.row('چاول');
});

// Windows cannot hold the core.
test.skipIf(process.platform === 'win32')(
  'the next wrong cell opens while the rows are checked, and a half-done import asks before it is left',
  async () => {
    const userData = newDataFolder();
    const file = join(userData, 'items.xlsx');
    await writeWorkbook(file, [
      ['Item', 'Price', 'Tax'],
      ['Tea', 'many', 'VAT 7%'],
      ['Rice', 'few', 'VAT 7%'],
    ]);
    const program = await startProgram({
      userData,
      answers: { chooseFile: () => file },
      route: '/utilities/import-items',
    });
    await screen.click('Browse');
    await screen.click('Check Items');
    await screen.says('Items with Errors : 2');
    const [tea, tax, rice] = await program.page.$$('td.wrong');
    await tea!.click();
    await screen.type('5');
    await program.whileCoreIsBusy(async () => {
      await rice!.click();
      await screen.type('6');
      await screen.press('Enter');
    });
    await tax!.click();
    await screen.type('gst 5%');
    await screen.press('Enter');
    await screen.says('Valid Items : 2');

    await screen.click('Parties', 'nav');
    await screen.says('Leave this import?', DIALOG);
    await screen.click('Stay here');
    await screen.closed();
    await screen.click('Import 2 Valid Items');
    await screen.says('2 of 2 rows imported.');
    expect(program.inFile('SELECT group_concat(item_sale_unit_price) FROM kb_items')).toBe('5.0,6.0');
    await screen.click('Parties', 'nav');
    await screen.arrivesAt('/parties');
  },
);

test('a long sheet shows its first rows, and says to the end how many were not read', async () => {
  const userData = newDataFolder();
  const file = join(userData, 'parties.xlsx');
  const rows = [['Name*'], ...Array.from({ length: 301 }, (_, at) => [`Customer ${at}`])];
  for (const row of [20_001, 20_002, 20_003]) rows[row - 1] = [`Late ${row}`];
  await writeWorkbook(file, rows);
  await startProgram({ userData, answers: { chooseFile: () => file }, route: '/utilities/import-parties' });
  await screen.click('Browse');
  await screen.click('Check Parties');
  await screen.says('Showing 300 of 302 rows.');
  await screen.click('Import 302 Valid Parties');
  await screen.says('302 of 302 rows imported.');
  await screen.says('2 rows below row 20001 were not read.');
});

test('the support bundle holds its three files, and nothing of the books', async () => {
  const userData = newDataFolder();
  const file = join(userData, 'support.zip');
  const program = await startProgram({
    userData,
    answers: { chooseSavePath: () => file },
    route: '/utilities/diagnostics',
  });
  const party = { fullName: 'Zubaida', phoneNumber: '03001234567', email: 'z@shop.pk', openingBalance: 4321.75 };
  // Saved, refused as a duplicate, and refused as malformed.
  for (const sent of [party, party, { ...party, email: party }])
    await program.page.evaluate((sent) => window.borvik.parties.save(sent as never), sent);
  await program.request('COMPANY_DELETE', { name: 'None', passcode: 'sesame' });
  await screen.says('Database integrity: OK');
  await screen.click('Create support bundle');
  await screen.says(`Saved to ${file}`);

  const zip = await promisify<Buffer, object, ZipFile>(fromBuffer)(readFileSync(file), { lazyEntries: true });
  const entries: Record<string, string> = {};
  for await (const entry of zip.eachEntry())
    entries[entry.fileName] = await text(await zip.openReadStreamPromise(entry));
  expect(Object.keys(entries)).toEqual(['diagnostics.json', 'applicationLogs.tail.log', 'README.txt']);
  expect(JSON.parse(entries['diagnostics.json']!).counts.transactions).toBe(1);
  expect(Object.values(entries).join()).not.toMatch(/Zubaida|1234567|shop\.pk|4321\.75|sesame/);
});
