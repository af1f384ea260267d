/*
 * Drives a running program through its page and its requests, and checks what becomes of settings,
 * firms, prefixes and taxes. Changes made together have to reach the page's listeners as one
 * notice. The longest test stops the program, writes a sale straight into the company's file and
 * starts again on the same data folder, so what it reads afterwards comes from storage, and the
 * deletions it tries meet records that are in use. The last test turns a module on from the screen
 * that lacks it.
 */
import { DataSource } from '@main/db/data-source';
import type { SettingsChangedPayload } from '@shared/ipc/answers';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import type { Program } from './program';

/**
 * Lives on the page's window, where listen puts it. Functions given to evaluate run there and read
 * it as a global.
 */
declare const notices: SettingsChangedPayload[][];

const logo = 'data:image/png;base64,iVBORw0KGgo=';
const signature = 'data:image/jpeg;base64,/9j/4AAQ';

/** Lets two listeners of the page write down what they hear. */
const listen = (program: Program) =>
  program.page.evaluate(() => {
    // One list per listener, so a notice that reached only one of them, or one of them twice,
    // shows in the comparison.
    const heard: SettingsChangedPayload[][] = [[], []];
    Object.assign(window, { notices: heard });
    for (const list of heard) window.borvik.app.onSettingsChanged((notice) => list.push(notice));
  });

test('a batch of changes reaches every listener as one notice, which knows who caused them', async () => {
  const program = await startProgram();
  await listen(program);
  await program.page.evaluate(async () => {
    const { db } = window.borvik;
    // The three calls set out together. Awaited one after another, they could be told in separate
    // notices.
    await Promise.all([
      db.SETTINGS_SAVE([{ key: 'gst_enabled', value: '1' }]),
      db.FIRM_SAVE({ firmName: 'Khan Traders' }),
      db.SETTINGS_SAVE([{ key: 'print_upi_qr', value: '1' }]),
    ]);
  });
  const notice = { keys: ['gst_enabled', 'print_upi_qr'], firms: true, selfOnly: true };
  await expect.poll(() => program.page.evaluate(() => notices)).toEqual([[notice], [notice]]);

  // The company's default firm is the core's own choice, so the page has to read it again.
  await program.page.evaluate(async () => {
    const { db } = window.borvik;
    await Promise.all([db.FIRM_SAVE({ firmName: 'Khan Brothers' }), db.FIRM_DELETE(1)]);
  });
  // Index 1 is the second notice of the first listener. Until it arrives the value is undefined
  // and the poll goes on.
  await expect
    .poll(() => program.page.evaluate(() => notices[0]![1]))
    .toEqual({
      keys: ['BORVIK.DEFAULTFIRMID'],
      firms: true,
      selfOnly: false,
    });
});

test('firms, prefixes and taxes are kept, and stay while a document uses them', async () => {
  let program = await startProgram();
  const { data: firmId } = (await program.request('FIRM_SAVE', { firmName: 'Ali & Sons' })) as { data: number };
  await program.request('FIRM_IMAGE_SET', firmId, 'logo', logo);
  await program.request('FIRM_IMAGE_SET', firmId, 'signature', signature);
  for (const value of ['A-', 'B-', 'C-', 'D-', 'E-']) {
    // Saved one at a time, so that ids rise from A- to E-. The sale below takes the lowest id,
    // which is the A- of type 1.
    for (const txnType of [1, 27]) await program.request('PREFIX_SAVE', { firmId, txnType, value });
  }
  const memberIds = [];
  for (const rate of [9.1, 9.2, 1]) {
    const saved = await program.request('TAX_RATE_SAVE', { name: `VAT ${rate}`, rate });
    memberIds.push((saved as { data: { id: number } }).data.id);
  }
  const group = await program.request('TAX_CODE_MAPPING_SAVE', { name: 'VAT', memberIds });
  const groupId = (group as { data: { id: number } }).data.id;

  // Typed, and the program is closed before the window saves it.
  await program.request('SETTINGS_PENDING', { settings: [{ key: 'print_thank_you_note', value: 'Come again' }] });
  await program.request('FIRM_PENDING', firmId, { firmPhone: '0300 1234567' });
  // Asked while the program still runs, because its answer names the file that is opened after the
  // stop.
  const companies = await program.request('COMPANY_LIST');
  await program.stop();

  const company = new DataSource((companies as { activePath: string }).activePath);
  // A sale that points to the new firm, the tax group and the first prefix. The refusals at the
  // end of the test rest on these three references.
  company.run(
    `INSERT INTO kb_transactions (txn_type, txn_name_id, txn_firm_id, txn_tax_id, txn_prefix_id)
     SELECT 1, 1, ?, ?, min(prefix_id) FROM kb_prefix`,
    firmId,
    groupId,
  );
  company.destroy();
  program = await startProgram({ userData: program.userData });

  expect(await program.request('SETTINGS_GET_BY_KEY', 'print_thank_you_note')).toEqual({ data: 'Come again' });
  expect(await program.request('FIRM_GET_BY_ID', firmId)).toMatchObject({ data: { firmPhone: '0300 1234567' } });
  expect(await program.request('FIRM_IMAGES_GET', firmId)).toEqual({ ok: true, logo, signature });
  // One entry per kind of document: position 0 holds the prefixes saved for type 1, position 4
  // those for type 27.
  const [sale, , , , estimate] = (await program.request('PREFIX_GET_SETTINGS', { firmId })) as {
    prefixes: { id: number; value: string; used: boolean }[];
  }[];
  expect(estimate!.prefixes.map(({ value }) => value)).toEqual(['A-', 'B-', 'C-', 'D-', 'E-']);
  expect(sale!.prefixes.map(({ used }) => used)).toEqual([true, false, false, false, false]);

  const refused = { ok: false, kind: 'CONFLICT' };
  expect(await program.request('PREFIX_DELETE', { id: sale!.prefixes[0]!.id })).toMatchObject(refused);
  expect(await program.request('TAX_RATE_DELETE', { id: groupId })).toMatchObject(refused);
  // Even saving the group with the same name and members is refused once a sale uses it.
  expect(await program.request('TAX_CODE_MAPPING_SAVE', { id: groupId, name: 'VAT', memberIds })).toMatchObject(
    refused,
  );
  // A firm in use is refused in another form: a text under data instead of a kind.
  expect(await program.request('FIRM_DELETE', firmId)).toMatchObject({
    data: expect.stringMatching(/^Operation failed/),
  });
  // B- has no document, so being in use counts for the single prefix, not for its whole list.
  expect(await program.request('PREFIX_DELETE', { id: sale!.prefixes[1]!.id })).toEqual({ ok: true });
});

test('a module that is turned off can be turned on where it is missed', async () => {
  const program = await startProgram({ route: '/other-income' });
  await screen.click('Turn on');
  await screen.says('Other income is turned on');
  await screen.saysNoMore('Turn it on to use this screen');
  expect(await program.request('SETTINGS_GET_BY_KEY', 'BORVIK.OTHERINCOMEENABLED')).toEqual({ data: '1' });
});
