import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import ExcelJS from 'exceljs';
import type { KeyInput } from 'puppeteer-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { makeBigCompany } from '../bench/big-company';
import { newDataFolder, Program } from './program';

const pictures = fileURLToPath(new URL('../build/screenshots/', import.meta.url));

let program: Program;
beforeAll(async () => {
  const userData = newDataFolder();
  // A company in which "Party 1" to "Party 3" have documents.
  await makeBigCompany(join(userData, 'borvik.sqlite'), { parties: 3, items: 2, documents: 30, lines: 30 });
  program = await Program.start({ userData, answers: { chooseSavePath: () => join(userData, 'parties.xlsx') } });
  await program.page.setViewport({ width: 1280, height: 800 });
  mkdirSync(pictures, { recursive: true });
  await program.click('Parties', 'button');
  await says('1–3');
});
afterAll(() => program.dispose());

const press = async (...keys: KeyInput[]) => {
  for (const key of keys) await program.page.keyboard.press(key);
};
const type = (text: string) => program.page.keyboard.type(text);
const says = (text: string) => program.page.waitForSelector(`::-p-text(${text})`);
const choose = (text: string, place = '[role="dialog"]') => program.page.locator(`${place} ::-p-text(${text})`).click();
const closed = () => program.page.waitForSelector('[role="dialog"]', { hidden: true });
const names = () =>
  program.page.$$eval('[data-id] [data-field="name"]', (cells) => cells.map((cell) => cell.textContent));

async function openRowMenu(party: string, entry: string) {
  const row = await program.page.waitForSelector(`::-p-xpath(//*[@data-id][.//a[text()="${party}"]])`);
  await (await row!.$('[aria-label="Row Options Menu"]'))!.click();
  await choose(entry, '[role="menu"]');
}

test('Enter and Tab alone add one party after another', async () => {
  const { page } = program;
  await page.focus('header .MuiButton-contained');
  await press('Enter');
  await page.waitForSelector('[role="dialog"]');
  await type('Ali Traders');
  await press('Tab');
  await type('0300 1234567');
  await press('Tab');
  await type('1500.50');
  // Past the day and its calendar, whose side the balance is on, more details and Cancel.
  await press('Tab', 'Tab', 'Tab', 'Tab', 'Tab', 'Tab', 'Enter');
  await says('Party "Ali Traders" saved successfully!');
  await page.waitForFunction(() => (document.activeElement as HTMLInputElement).value === '');
  await type('Bano Cloth House');
  await press('Tab');
  await type('+92 300 1234567');
  await press('Enter');
  await says('Ali Traders already has this phone number.');
  await press('Enter');
  await closed();
  await says('1–5');
  expect(await names()).toEqual(['Ali Traders', 'Bano Cloth House', 'Party 1', 'Party 2', 'Party 3']);
});

test('no key loses a half-typed party without a question', async () => {
  await program.page.focus('header .MuiButton-contained');
  await press('Enter');
  await program.page.waitForSelector('[role="dialog"]');
  await type('Hamid');
  const questionGoes = () =>
    program.page.waitForSelector('::-p-text(Current changes will be discarded.)', { hidden: true });
  for (const key of ['Alt+KeyP', 'Escape']) {
    await program.press(key);
    await says('Current changes will be discarded.');
    await press('Escape');
    await questionGoes();
  }
  await type(' & Sons');
  await program.page.waitForSelector('[role="dialog"] input[value="Hamid & Sons"]');
  await press('Escape');
  await says('Current changes will be discarded.');
  await press('Enter');
  await closed();
});

test('a party is changed, but takes no name that another one has', async () => {
  await openRowMenu('Bano Cloth House', 'Edit Party');
  await program.page.waitForSelector('[role="dialog"] input[value="Bano Cloth House"]');
  await program.press('Control+KeyA');
  await type(' ali traders');
  await press('Enter');
  await says('Party name already exists');
  await program.press('Control+KeyA');
  await type('Bano & Daughters');
  await press('Enter');
  await closed();
  await says('Bano & Daughters');
});

test('the list is searched, sorted, written to a workbook and seen in either look', async () => {
  const { page } = program;
  for (const look of ['dark', 'light']) {
    await page.evaluate((look) => localStorage.setItem('borvik_color_mode', look), look);
    await Promise.all([page.waitForNavigation(), page.evaluate(() => window.borvik.app.reload())]);
    await says('1–5');
    await page.screenshot({ path: `${pictures}parties-${look}.png` as `${string}.png` });
  }
  await page.locator('[role="columnheader"][data-field="name"]').click();
  await page.locator('input[placeholder^="Search parties"]').fill('TRADERS');
  await says('1 match');
  await program.click('Clear');
  await says('1–5');
  await program.click('Export to Excel');
  await says('5 row(s) exported.');
  const workbook = new ExcelJS.Workbook();
  await workbook.xlsx.readFile(join(program.userData, 'parties.xlsx'));
  const column = workbook.worksheets[0]!.getColumn(1).values;
  expect(column.slice(-5)).toEqual(['Party 3', 'Party 2', 'Party 1', 'Bano & Daughters', 'Ali Traders']);
});

test('the user is reminded of who owes money on a day of his choice', async () => {
  await openRowMenu('Ali Traders', 'Payment Reminder');
  await says('Dear Ali Traders, your outstanding balance is Rs.1,500.50.');
  await press('Escape');
  await closed();
  await program.page
    .locator('::-p-xpath(//*[@data-id][contains(., "Ali Traders")]//button[@aria-label="Set Reminder"])')
    .click();
  await program.page.locator('[role="dialog"] [type="checkbox"]:enabled').click();
  await press('Tab');
  await type('31122030');
  await press('Enter');
  await closed();
  await says('Remind on 31/12/2030');
});

test('parties with documents stay when several are deleted', async () => {
  await program.click('Back to Parties');
  await program.click('Select all rows');
  await choose('Delete', '[role="toolbar"]');
  await choose('Yes');
  await says('2 deleted.');
  await says('3 could not be deleted:');
});
