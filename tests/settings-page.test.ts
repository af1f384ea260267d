/*
 * Starts the program for each test and works through its settings screens as a user would, then
 * checks that what was chosen is stored, shown and obeyed elsewhere. Two tests walk the settings
 * registry, one to find its controls by search and one to turn the switches on its pages; the
 * others follow single tasks such as setting up a shop, adding staff or changing passcodes. Clicks
 * and typing go through the shared screen helpers, while stored values are read by request. Since
 * saving and previewing happen after the input, those results are polled for rather than read
 * once.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { lineOf } from '@main/testing/documents';
import { SETTINGS_REGISTRY } from '@renderer/foundation/settings/registry';
import { settingsPath } from '@renderer/foundation/settings/sections';
import catalogue from '@renderer/locales/en/settings.json';
import { SAMPLE_PICTURE } from '@shared/printing/testing/sample-documents';
import { UI_SETTING_V8_KEYS } from '@shared/settings/feature-switches';
import { expect, test } from 'vitest';
import { answer, openShop } from './invoice-shop';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { DIALOG } from './screen';

const { click, fill, choose, press, type, says, saysNoMore, shows, closed, open, fieldValue } = screen;

const SECTIONS = '[aria-label="Settings sections"]';
const PREVIEW = '#settings-live-preview-frame';

/**
 * Returns the polling expectation, not the value: the caller adds a matcher and awaits it, and the
 * setting is asked for again until it fits.
 */
const stored = (program: Program, key: string) =>
  expect.poll(async () => (await answer(program.request('SETTINGS_GET_BY_KEY', key))).data);
/**
 * Looks at the HTML source handed to the frame, so markup such as colours and image data can be
 * matched as well as text.
 */
const frameHtml = (program: Program, frame: string) =>
  expect.poll(() => program.page.$eval(frame, (found) => found.getAttribute('srcdoc')));

/**
 * The chooser is the beginning of a selector, not a whole one. With "#settings-signature-image +"
 * it becomes "#settings-signature-image + input[type="file"]", the file field right after that
 * element.
 */
async function upload(program: Program, chooser: string): Promise<void> {
  const path = join(program.userData, 'picture.png');
  // The sample is a data URL; what follows the comma is the base64 picture.
  writeFileSync(path, Buffer.from(SAMPLE_PICTURE.split(',')[1]!, 'base64'));
  await program.pickFile(`${chooser} input[type="file"]`, path);
}

/** Switches that other controls wait for. */
const UNFOLDING = [
  'multi_firm_enabled',
  'gst_enabled',
  'is_composition_scheme',
  'barcode_scan_enabled',
  'default_cash_sale_enabled',
  'party_shipping_address_enabled',
  'tax_invoice_enabled',
  'txn_time_enabled',
  'additional_charges_enabled',
  'eway_bill_enabled',
];
/** Controls that exclude one another, with the choice that shows each. */
const CHOICES: Record<string, [label: string, option: string]> = {
  'settings-double-colors': ['Invoice Theme Template', 'Double Divine'],
  'settings-item-table-v8-only': ['Invoice Theme Template', 'Compact Minimal'],
  'settings-thermal-chars': ['Thermal Paper Roll Width', 'Custom (characters per line)'],
  'settings-thermal-text-size': ['Thermal Paper Roll Width', '2 inch (58 mm, 32 characters)'],
};

test('the search finds every control and leads to it', async () => {
  const program = await startProgram({ route: '/settings/general' });
  const { page } = program;
  // Each switch is written under its own key and under its V8 key, so the ten names give twenty
  // rows.
  const rows = UNFOLDING.flatMap((key) => [key, UI_SETTING_V8_KEYS[key]!]).map((key) => ({ key, value: '1' }));
  await program.request('SETTINGS_SAVE', rows);
  // The rows were written by request, so the page is loaded anew to start out with all the waiting
  // controls unfolded.
  await program.reload();
  const labels: Record<string, string> = catalogue.page.labels;
  const search = async (text: string) => {
    // Puts the whole label in at once instead of key by key, which matters with a search for every
    // entry of the registry.
    await fill('Find a setting', '');
    await page.keyboard.sendCharacter(text);
  };

  for (const entry of SETTINGS_REGISTRY) {
    // These controls exist only while a certain choice stands, so that choice is made first,
    // itself by way of the search.
    const choice = CHOICES[entry.id];
    if (choice) {
      await search(choice[0]);
      // The page is still to scroll to what was searched for, away from under the mouse.
      await fill('Find a setting', '');
      await choose(...choice);
    }
    await search(labels[entry.key ?? entry.id]!);
    // A label such as "Count" has matches on several pages; the list offers each of them.
    if ((await screen.address()) !== settingsPath(entry))
      await page.locator(`${SECTIONS} [data-to="${settingsPath(entry)}"]`).click();
    // The highlight is recognised by a corner radius of 4px on the control's row, or on the
    // control itself where it has no row. A control not yet on the page gives null and is waited
    // for. The catch replaces a bare timeout with the id of the entry that failed.
    await page
      .waitForFunction(
        (id) => {
          const control = document.getElementById(id);
          return control && getComputedStyle(control.closest('.setting-row') ?? control).borderRadius === '4px';
        },
        {},
        entry.id,
      )
      .catch(() => expect.fail(`${entry.id} is not highlighted`));
  }

  await open('/settings/general');
  await fill('Find a setting', 'footer note');
  await says('1 setting found');
  await press('Enter');
  await shows('#settings-footer-note:focus');
  await fill('Find a setting', 'zzz');
  await says('No settings found for "zzz"');
  await press('Escape');
  await says('Appearance & language', SECTIONS);
  // An address that names the section in its query has to be led on to that section's own path.
  await page.evaluate(() => {
    location.hash = '/settings?tab=activity';
  });
  await screen.arrivesAt('/settings/activity-log');
});

/** They ask for a passcode first. */
const GUARDED = ['settings-passcode-enabled', 'settings-txn-passcode-enabled', 'settings-staff-logins'];

/** Runs in the page. */
const usableSwitches = () =>
  [...document.querySelectorAll('main [role="switch"]:enabled')].map(({ id }) => id).filter((id) => id !== '');

/** Runs in the page. Answers the keys under which the new state is stored; none when it is not, or does not stay. */
async function turnOver(id: string): Promise<string[]> {
  const read = async () => {
    // A reply without data counts as no rows, so a failed read leads to another round instead of
    // an exception.
    const reply = await window.borvik.db.SETTINGS_GET_ALL();
    const rows = ('data' in reply && reply.data) || [];
    return new Map(rows.map(({ settingKey, settingValue }) => [settingKey, settingValue]));
  };
  const control = document.getElementById(id) as HTMLInputElement;
  // Has to be read before the click, or there would be nothing to tell the changed keys from those
  // that already had the new value.
  const before = await read();
  const isOn = !control.checked;
  const now = isOn ? '1' : '0';
  control.click();
  // Tries for up to 20 seconds. Each round awaits a read, which lets the page go on working in
  // between.
  for (const end = Date.now() + 20_000; Date.now() < end; ) {
    // When a switch goes on, a key that was '0' or absent and is now '1' counts, while one that
    // was '1' before does not. The control must also still show the new state, so a switch that
    // springs back is not taken as turned.
    const keys = [...(await read())].filter(([key, value]) => value === now && before.get(key) !== now);
    if (keys.length > 0 && control.checked === isOn) return keys.map(([key]) => key);
  }
  return [];
}

test('every switch turns over and back, and is stored each time', async () => {
  const { page } = await startProgram({ route: '/settings/general' });
  // Starting with the guarded ids makes the walk pass over them. The same set keeps a switch from
  // being turned again when it turns up under another one or on a second page.
  const turned = new Set(GUARDED);
  async function turnAll(ids: string[]): Promise<void> {
    for (const id of ids) {
      if (turned.has(id)) continue;
      turned.add(id);
      // Comparing the usable switches before and after shows which ones this switch has unfolded.
      // They are turned while it is still in its new state, because turning it back may fold them
      // away again.
      const before = await page.evaluate(usableSwitches);
      const there = await page.evaluate(turnOver, id);
      const unfolded = (await page.evaluate(usableSwitches)).filter((other) => !before.includes(other));
      await turnAll(unfolded);
      // The way back must share at least one key with the way there. A failed turn answers with no
      // keys, so failure in either direction leaves nothing in common and is reported with both
      // lists.
      const back = await page.evaluate(turnOver, id);
      // One may take others with it, which then stay.
      expect(
        back.filter((key) => there.includes(key)),
        `${id}: ${there}; ${back}`,
      ).not.toEqual([]);
    }
  }
  // Many entries share a page; the set opens each path once.
  for (const path of new Set(SETTINGS_REGISTRY.map(settingsPath))) {
    await open(path);
    await turnAll(await page.evaluate(usableSwitches));
  }
});

test('a new shop sets itself up, and its first invoice shows it all', async () => {
  const program = await startProgram({ route: '/' });
  await click('Settings', 'nav');
  await choose('Country', 'India');
  await click('Business profile', SECTIONS);
  await fill('Company / firm name', 'Noor Stores');
  await click('Company: Noor Stores. Click to edit.');
  await click('Update logo');
  await upload(program, DIALOG);
  await shows(`${DIALOG} img`);
  await click('Save logo');
  await shows('nav img');
  await click('Company: Noor Stores. Click to edit.');
  await click('Update company');
  await fill('Phone number', '98450 12345', DIALOG);
  await click('Save changes');
  await expect.poll(() => fieldValue('Phone number')).toBe('98450 12345');

  await click('Taxes & GST', SECTIONS);
  await click('Enable GST / Tax System');
  await fill('Business GSTIN', 'wrong');
  await press('Tab');
  await says('The setting was not saved: Invalid GSTIN Number.');
  // The refused number does not stay in the field, which goes back to what is stored: nothing yet.
  expect(await fieldValue('Business GSTIN')).toBe('');
  await fill('Business GSTIN', '29ABCDE1234F1Z5');
  await click('Add Tax Rate');
  await fill('Tax Name', 'Town');
  await fill('Rate', '3.5');
  await click('Save');
  await click('Add Tax Group');
  await fill('Enter Group Name', 'Local');
  // The group adds up to 3.5% + 1.5% = 5%. Rice at 200 therefore comes to 210.00 on the invoice at
  // the end.
  await click('Town (3.5%)');
  await click('CGST@1.5% (1.5%)');
  await click('Save');
  await says('Town, CGST@1.5%');

  await click('Numbering', SECTIONS);
  // The spaces around the prefix must go, since the first invoice is to be numbered NS-1.
  await fill('New prefix', ' NS- ');
  await click('Add');
  await says('NS-', '[role="combobox"]');

  await click('Print', SECTIONS);
  await click('Theme', SECTIONS);
  await click('#068708');
  await frameHtml(program, PREVIEW).toContain('#068708');
  await choose('Invoice Theme Template', 'GST Theme 3');
  await says('GST Theme 3 on A4, portrait');
  await upload(program, '#settings-signature-image +');
  await says('Replace signature');
  // Typing updates the preview with every change, and none of these updates may add a step to the
  // browser history, or going back would walk through them.
  const steps = await program.page.evaluate(() => history.length);
  await fill('Signature Box Label Text', 'Signed for the owner of the shop');
  await frameHtml(program, PREVIEW).toContain('Signed for the owner of the shop');
  expect(await program.page.evaluate(() => history.length)).toBe(steps);
  // The page is left right after this key, without waiting for a save. The stored text must still
  // end with it.
  await type('!');
  await open('/items');
  await stored(program, 'BORVIK.SETTINGSIGNATURETEXT').toBe('Signed for the owner of the shop!');

  // The group is looked up in the same list as the single rates, and its id serves as the tax of
  // the item.
  const { id: taxId } = (await answer(program.request('TAX_RATES_GET_LIST'))).find(({ name }) => name === 'Local')!;
  await program.request('ITEMS_SAVE', { itemName: 'Rice', salePricePerUnit: 200, itemTaxId: taxId }, null, null, []);
  await press('Alt+KeyS');
  await fill('Full name or business name', 'Zara Khan');
  await fill('Search item by name or code...', 'Rice');
  await press('Enter');
  await shows('[data-cell="quantity"]:focus');
  await type('1');
  await press('Control+KeyS');
  await shows('iframe');
  for (const text of ['Noor Stores', '29ABCDE1234F1Z5', 'NS-1', '3.5%', '210.00', 'owner of the shop!']) {
    await frameHtml(program, 'iframe').toContain(text);
  }
  // Two pictures are expected, the logo and the signature. The s flag lets the dot run across line
  // breaks between them.
  await frameHtml(program, 'iframe').toMatch(/<img src="data:image\/png.*<img src="data:image\/png/s);
});

test('a typed number replaces the default one, and a value typed just before the program ends is kept', async () => {
  const program = await startProgram({ route: '/settings/backup' });
  // The digit has to replace the default; added to it, it would give another number than 3.
  await fill('Auto-Backup Interval (Days)', '3');
  await stored(program, 'BORVIK.AUTOBACKUPDURATION').toBe('3');
  await open('/settings/print/footer');
  await fill('Footer Note / Thank You Message', 'Come again');
  // Stops without waiting for the note to be stored. The second program starts on the same user
  // data, so it can only find what the first one wrote before it ended.
  await program.stop();
  await stored(await startProgram({ userData: program.userData }), 'print_thank_you_note').toBe('Come again');
});

test('a refused firm or charge keeps its dialog, and items are converted only after a question', async () => {
  const { program, storeOne } = await openShop();
  // A document line that uses a unit, which is why the units cannot be switched off further down.
  await storeOne(1, { lineItems: [lineOf(1, 10, 100, { unitId: 1 })] });
  await open('/settings/firms');
  await click('Add Firm');
  await fill('Firm Name', 'Branch');
  await click('Save & New');
  await screen.row('Branch');
  // Save & New leaves the dialog open for another firm. The same name again is refused, and the
  // text must survive the refusal.
  await fill('Firm Name', 'Branch');
  await click('Save');
  await says('Specified firm already exists', DIALOG);
  expect(await fieldValue('Firm Name')).toBe('Branch');
  await click('Cancel');
  await click('Discard');
  await screen.rowMenu('Branch', 'Make default');
  await says('DEFAULT', await screen.row('Branch'));
  await stored(program, 'BORVIK.DEFAULTFIRMID').toBe('2');
  // Turning several firms on and off again must not move the default: Branch keeps its mark, and
  // the business page shows its name.
  await click('Multi Firm');
  await shows('#settings-default-firm');
  await click('Multi Firm');
  await closed('#settings-default-firm');
  await says('DEFAULT', await screen.row('Branch'));
  await open('/settings/business');
  expect(await fieldValue('Company / firm name')).toBe('Branch');

  await open('/settings/taxes');
  await fill('Business NTN', '1'.repeat(33));
  await says('33');
  await click('Add extra charge');
  await click('Save');
  await says('Charge name cannot be empty', DIALOG);
  await fill('Extra charge name', ' Insurance ');
  await press('Enter');
  await says('Insurance', 'td');

  await open('/settings/items');
  await click('Items Unit');
  await says('Item unit is already being used in transactions. It cannot be disabled.');
  // The refusal must reach the store too, not just put up a message.
  await stored(program, 'BORVIK.ITEMUNITENABLED').toBe('1');
  await click('Default Unit');
  await choose('Default base unit', 'BAGS (Bag)');
  await click('Save');
  await says('Change Default Unit');
  await choose('What do you sell?', 'Service');
  await says('Convert 20 products into services?');
  await click('Confirm');
  await stored(program, 'BORVIK.ITEMTYPE').toBe('2');
  // All 20 products have moved over, and none is left behind as a product.
  expect(await program.request('ITEMS_COUNT_BY_TYPE')).toEqual({ products: 0, services: 20 });
});

test('staff logins are turned on; a salesman is added, signs in and is refused', async () => {
  const program = await startProgram({ route: '/settings/users' });
  await click('Turn on');
  await fill('Passcode (at least 4 characters)', '1234');
  await fill('Confirm passcode', '1234');
  await click('Create administrator');
  await click('Add user');
  await fill('User name', 'Bilal');
  // Two characters are too few. The dialog stays open with name and role as entered, so only the
  // passcode is filled in again.
  await fill('Passcode (at least 4 characters)', '55');
  await choose('Role', 'Sales');
  await click('Save user');
  await says('at least 4 characters.', DIALOG);
  await fill('Passcode (at least 4 characters)', '5555');
  await click('Save user');
  await says('Sales', await screen.row('Bilal'));

  await click('Roles & permissions →');
  await choose('Role', 'Sales');
  await click('View: all of Settings screens');
  await says('not saved');
  await click('Save permissions');
  await says('Permissions saved.');
  await saysNoMore('not saved');
  await click('Activity log', SECTIONS);
  await choose('Period', 'This Month');
  await screen.row('admin');

  // Signing out by request does not go through the page, so it is reloaded to arrive at the
  // sign-in form.
  await program.request('URP_LOGOUT');
  await program.reload();
  await choose('User', 'Bilal');
  await fill('Passcode', '5555');
  await click('Sign in');
  await screen.arrivesAt('/');
  await shows('nav');
  await open('/settings/taxes');
  // Matches the parent of the switch, and only while the switch is both disabled and off.
  await shows(':has(> #settings-gst-enabled:disabled:not(:checked))');
  // Goes around the disabled switch with a direct request. The salesman must be refused there as
  // well, so the value stays '0'.
  await program.request('SETTINGS_SAVE', [{ key: 'BORVIK.GSTENABLED', value: '1' }]);
  await stored(program, 'BORVIK.GSTENABLED').toBe('0');
});

test('both passcodes are set, changed and removed', async () => {
  const program = await startProgram({ route: '/settings/security' });
  // Fills the fields of a passcode dialog in order, with Tab between them and Enter after the
  // last. Selecting all first replaces what an earlier, refused attempt may have left in a field.
  const enter = async (...passcodes: string[]) => {
    for (const [index, passcode] of passcodes.entries()) {
      await shows(`${DIALOG} input:focus`);
      await press('Control+KeyA');
      await type(passcode);
      await press(index < passcodes.length - 1 ? 'Tab' : 'Enter');
    }
  };

  await click('Enable Application Passcode Protection');
  await enter('open1', 'open1');
  await shows(':has(> #settings-passcode-enabled:checked)');
  await click('Change passcode');
  await enter('wrong', 'open2', 'open2');
  await says('The current passcode is wrong.');
  // Only the current passcode is corrected. The two new ones are still in their fields, so open2
  // is what removes the protection afterwards.
  await fill('Current passcode', 'open1');
  await press('Enter');
  await click('Remove passcode');
  await enter('open2');
  await says('Set passcode');
  await expect.poll(() => program.request('APP_LOCK_STATUS')).toMatchObject({ enabled: false, hasPasscode: false });

  const SWITCH = 'Enable Passcode for transaction edit/delete';
  await open('/settings/transactions');
  await click(SWITCH);
  // Only four digits count: 11119 is taken as 1111 and agrees with the second field, and 1111 is
  // then the current passcode in the next step.
  await enter('11119', '1111');
  await click('Change Passcode');
  await enter('1111', '2222', '2222');
  await click(SWITCH);
  // The passcode from before the change no longer works. The dialog stays open after the mismatch
  // and accepts the new one.
  await enter('1111');
  await says('Passcode mismatch', DIALOG);
  await enter('2222');
  await saysNoMore('Change Passcode');

  await click(SWITCH);
  await enter('3333', '3333');
  await click('Change Passcode');
  // The way out for a forgotten passcode: it is cleared without being entered, and the protection
  // goes off with it.
  await click('Forgot passcode?');
  await click('Clear passcode');
  await closed();
  await stored(program, 'BORVIK.DELETEAUTHENABLED').toBe('0');
});

test('in Kuwait a bill keeps its fils, on the screen, in the books and in words', async () => {
  // A company without documents, so the bill made below is number 1, as the preview's address
  // expects.
  const program = await startProgram({
    company: { parties: 1, items: 1, documents: 0, lines: 0 },
    route: '/settings/general',
  });
  await choose('Country', 'Kuwait');
  await stored(program, 'BORVIK.AMOUNTDECIMALNUMBER').toBe('3');
  // Taking the currency away and choosing it again must leave the three decimals that came with
  // the country.
  await choose('Business currency', '--None--');
  await stored(program, 'BORVIK.CURRENCYSYMBOL').toBe('');
  await choose('Business currency', 'KWD');
  await stored(program, 'BORVIK.CURRENCYSYMBOL').toBe('KWD');
  await stored(program, 'BORVIK.AMOUNTDECIMALNUMBER').toBe('3');
  await open('/settings/transactions/amounts');
  // With rounding on, the total could lose its fils, so it is switched off before the bill is
  // made.
  await click('Round Off Total');
  await stored(program, 'BORVIK.ISROUNDOFFENABLED').toBe('0');

  await open('/sale/invoices/new');
  await shows('input[placeholder="Full name or business name"]:focus');
  await type('Party 1');
  await press('Tab');
  await fill('Search item by name or code...', 'Item 1');
  await press('Enter');
  await shows('[data-cell="quantity"]:focus');
  // The quantity is left as it stands; the amount typed two cells further on becomes the total of
  // the bill.
  await press('Tab', 'Tab');
  await type('3.335');
  await press('Control+KeyS');
  await screen.arrivesAt('/sale/invoices/1/preview');
  await frameHtml(program, 'main iframe').toContain('Three Dinars and Three Hundred Thirty Five Fils only');
  // Read from the database file itself. An amount kept to two decimals would be 3.33 or 3.34 here.
  expect(program.inFile("SELECT amount FROM kb_names WHERE full_name = 'Party 1'")).toBe(3.335);

  await open('/settings/general');
  await choose('Country', 'Pakistan');
  await stored(program, 'BORVIK.AMOUNTDECIMALNUMBER').toBe('2');
  // A change of country brings its own decimals but leaves the user's choice about rounding alone.
  await stored(program, 'BORVIK.ISROUNDOFFENABLED').toBe('0');
});
