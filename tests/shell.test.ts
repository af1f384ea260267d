/*
 * Works the program's window with keys, clicks and resizes to check what surrounds the pages:
 * title bar, tabs, search, shortcuts, the app lock and the sign-in of users with roles. The
 * helpers taken from screen are given no program, so a test starts one before it uses them. For
 * the lock, setUpLock comes first, then lock and unlock with the same passcode. For roles,
 * startWithRoles leaves the administrator signed in, and signOut leads to the choice of the next
 * user.
 */
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import type { Program } from './program';

const { press, type, click, fill, says, shows, closed, open, address, arrivesAt, settled } = screen;

/**
 * Both the lock and the sign-in ask in a password field, so this selector serves either.
 */
const PASSCODE = 'input[type="password"]';

async function setUpLock(program: Program) {
  await program.request('APP_LOCK_SET', { passcode: 'tulip' });
  await program.request('APP_LOCK_SWITCHES_SET', { enabled: true });
}

async function lock({ page }: Program) {
  await page.evaluate(() => window.dispatchEvent(new Event('borvik:lock-app')));
  // Keys pressed before the field has the focus could still reach the page below the lock.
  await shows(`${PASSCODE}:focus`);
}

async function unlock({ page }: Program, passcode: string) {
  // Does not wait for success, since one caller enters a wrong passcode on purpose. Callers check
  // the outcome themselves.
  await page.locator(PASSCODE).fill(passcode);
  await press('Enter');
}

/** A company with user roles, in which its first administrator is signed in. */
async function startWithRoles() {
  const program = await startProgram({ route: '/' });
  await program.request('URP_TOGGLE', true);
  // Roles were switched on by a request, past the page. Loaded anew, it asks for the first
  // administrator's passcode.
  await program.reload();
  await fill('Passcode (at least 4 characters)', 'first');
  await fill('Confirm passcode', 'frist');
  await press('Enter');
  await says('The two passcodes do not match.');
  // Only the confirmation is filled again, so the passcode above it must have survived the refused
  // try.
  await fill('Confirm passcode', 'first');
  await press('Enter');
  await shows('nav');
  return program;
}

async function signOut(name: string) {
  await click('More actions menu');
  await click(`Sign out ${name}`);
  await says('Choose your user');
}

test('the title bar gives up room step by step, and nothing in it overlaps', async () => {
  const { page } = await startProgram({ route: '/' });
  // Gathered over all looks, widths and routes, so that one failure names every covered button and
  // not just the first.
  const faults: string[] = [];
  for (const look of ['light', 'dark'] as const) {
    for (const width of [1920, 1024, 800, 640, 580]) {
      await page.setViewport({ width, height: 600 });
      for (const route of ['/shortcuts', '/sync', '/parties']) {
        await open(route);
        const covered = await page.evaluate(() => {
          const start = document.querySelector('header')!.children[1]!.getBoundingClientRect();
          const buttons = [...document.querySelectorAll('header button:not(.MuiTab-root)')];
          return buttons.flatMap((button) => {
            const { left, right, top, bottom } = button.getBoundingClientRect();
            // What does not fit into the page's part of the bar is cut there.
            if (right > start.right && left < start.right && left >= start.left) return [];
            // Looks 2 pixels inside each end, at half height: for a button from 100 to 140 at x =
            // 102 and 138. If the topmost element there is neither the button nor inside it,
            // something covers the button.
            const isFree = [left + 2, right - 2].every((x) =>
              button.contains(document.elementFromPoint(x, (top + bottom) / 2)),
            );
            return isFree ? [] : [button.ariaLabel ?? button.textContent];
          });
        });
        faults.push(...covered.map((name) => `${name} on ${route} at ${width}`));
      }
      // Taken once per width, after the loop over the routes, so it shows the last one, /parties.
      await screen.screenshot('title-bar', { look, width, height: 600 });
    }
  }
  expect(faults).toEqual([]);
});

test.each([960, 683])('the tabs of a list can be read in a window of %d pixels', async (width) => {
  const { page } = await startProgram({ route: '/' });
  await page.setViewport({ width, height: 700 });
  for (const route of ['/items', '/expenses', '/orders?type=sale']) {
    await open(route);
    await shows('[role="tab"]');
    // Tabs that do not fit make the scroll width of their list larger than the room its parent
    // has.
    const isCut = await page.$eval('[role="tablist"]', (tabs) => tabs.scrollWidth > tabs.parentElement!.clientWidth);
    // The route is compared along with the result so that a failure tells which page it was.
    expect([route, isCut]).toEqual([route, false]);
  }
});

test('the search stands in one place on every page, and a page has one filled button at most', async () => {
  const { page } = await startProgram({ route: '/' });
  for (const width of [1280, 1366, 1920]) {
    await page.setViewport({ width, height: 720 });
    // Begun anew for each width: the place may change with the window, but not from page to page.
    const places = new Set<string>();
    for (const route of ['/', '/sale/invoices', '/items', '/reports/item-wise-profit-loss', '/sale/invoices/new']) {
      await open(route);
      const place = await page.$eval('[aria-keyshortcuts="Control+K Meta+K"]', (search) => {
        const { left, right } = search.getBoundingClientRect();
        // Kept as text because a Set compares objects by identity, and equal places would count as
        // different ones.
        return `${left} to ${right}`;
      });
      places.add(place);
      expect((await page.$$('.MuiButton-contained')).length).toBeLessThan(2);
    }
    expect([...places]).toHaveLength(1);
  }
});

test('keys open screens wherever the focus is, by the physical key, and lead back and forward as the mouse does', async () => {
  const { page } = await startProgram({ route: '/' });
  // What is open over the page goes with it.
  await press('Control+Enter');
  await page.waitForSelector('[role="menuitem"]:focus');
  await press('Alt+KeyN');
  await arrivesAt('/parties/new');
  await page.waitForSelector('main input:focus');
  // An ordinary capital must still reach the field. It also leaves the form with a change, without
  // which the question about discarding would not come.
  await press('Shift+KeyP');
  expect(await page.$eval('input:focus', (field) => (field as HTMLInputElement).value)).toBe('P');
  await press('Control+KeyK');
  await page.waitForSelector('[role="dialog"] input:focus');
  await press('Alt+KeyB');
  // A party that begins with "P" would be lost.
  await says('Current changes will be discarded.');
  // One Tab leads to the button that discards, and Enter presses it.
  await press('Tab', 'Enter');
  await arrivesAt('/cash-bank/bank-accounts/new');
  // Until the next form is drawn, the party's would ask again.
  await says('Add Bank Account', 'header');
  await page.waitForSelector('[role="dialog"]', { hidden: true });
  // The bank's form has the focus in a field, where the next key would be typed.
  await press('Control+KeyH');
  await arrivesAt('/');
  // Named by the key, not by its character: on a US keyboard Shift and 1 give an exclamation mark.
  await press('Shift+Digit1');
  await arrivesAt('/settings/general');
  await press('F12');
  await arrivesAt('/shortcuts');
  // The history now ends with /, /settings/general, /shortcuts. Back and forward move between the
  // last two, and the mouse's back button then repeats the first step.
  await press('Alt+ArrowLeft');
  await arrivesAt('/settings/general');
  await press('Alt+ArrowRight');
  await arrivesAt('/shortcuts');
  await page.mouse.click(600, 500, { button: 'back' });
  await arrivesAt('/settings/general');
  await press('Control+KeyH');
  await arrivesAt('/');
});

test('under the lock nothing is reached, and what was typed is still there after it', async () => {
  const program = await startProgram({ route: '/' });
  const { page } = program;
  // The text is passed as an argument because the function runs in the page and cannot see the
  // test's variables.
  const isFocused = (text: string) =>
    page.waitForFunction((text) => (document.activeElement as HTMLInputElement).value === text, {}, text);
  // Keys that would open screens, close a dialog, save or go back, then Tabs that try to carry the
  // focus out of the lock.
  const tryEverything = async () => {
    for (const combo of ['Alt+KeyS', 'Escape', 'Control+KeyS', 'Control+KeyW', 'Control+KeyH', 'Control+KeyK', 'F12'])
      await press(combo);
    await press('Alt+ArrowLeft');
    for (let tab = 0; tab < 6; tab++) await press('Tab');
    await settled();
  };
  await setUpLock(program);
  await press('Alt+KeyN');
  await page.waitForSelector('main input:focus');
  await type('Khan');
  // A dialog over the page keeps the focus to itself, but not from the lock.
  await press('Control+KeyK');
  await page.waitForSelector('[role="dialog"] input:focus');
  await type('Rahim');

  await lock(program);
  await tryEverything();
  await unlock(program, 'rose');
  await says('Wrong passcode.');
  // Still the party's form: neither the keys nor the wrong passcode led anywhere.
  expect(await address()).toBe('/parties/new');
  await unlock(program, 'tulip');
  await closed(PASSCODE);
  // The focus returns to the innermost field, the one in the dialog. Escape then closes the dialog
  // and gives it back to the party's name.
  await isFocused('Rahim');
  await press('Escape');
  await isFocused('Khan');

  // The header of the navigation cannot read its company while the program is locked.
  await click('Company: My Company. Click to edit.');
  await click('Update company');
  await fill('Company / firm name', 'Rahim & Sons');
  await lock(program);
  await unlock(program, 'tulip');
  await closed(PASSCODE);
  // A late reading of the company after the unlock could overwrite the typed name, so the check
  // waits for things to come to rest.
  await settled();
  expect(await screen.fieldValue('Company / firm name')).toBe('Rahim & Sons');
});

test('each role is offered what it may do, and the core refuses the rest', async () => {
  const program = await startWithRoles();
  const { page } = program;
  const signIn = async (name: string) => {
    await screen.choose('User', name);
    await closed('[role="option"]');
    await press('Tab');
    // At once: the keys must not wait for a screen, since none comes before the sign-in.
    expect(await page.$(`${PASSCODE}:focus`)).not.toBeNull();
    await type('2222');
    await press('Enter');
    await shows('nav');
  };
  const offered = async () => {
    // The button that carries the shortcut has to be there first, or the keys would open nothing.
    await page.locator('[data-shortcut="CTRL_ENTER"]').wait();
    await press('Control+Enter');
    await page.locator('[role="menuitem"]').wait();
    // An entry may hold more than its name, so only the text of its first child is taken.
    const names = await page.$$eval('[role="menuitem"]', (entries) =>
      entries.map((entry) => entry.firstChild!.textContent),
    );
    await press('Escape');
    // A menu that is still closing would take the next keys.
    await page.waitForSelector('[role="menuitem"]', { hidden: true });
    return names;
  };
  const everything = ['Sale Invoice', 'Purchase Bill', 'Payment In', 'Payment Out', 'Expense', 'Party', 'Item'];

  for (const [userName, userRoleId] of [
    ['Second', 2],
    ['Salesman', 3],
  ] as const)
    await program.request('URP_USER_SAVE', { userName, passcode: '2222', userRoleId });
  expect(await offered()).toEqual(everything);

  await signOut('admin');
  await signIn('Second');
  expect(await offered()).toEqual(everything);

  await signOut('Second');
  await signIn('Salesman');
  // Of the seven entries, role 3 loses Purchase Bill and Payment Out.
  expect(await offered()).toEqual(['Sale Invoice', 'Payment In', 'Expense', 'Party', 'Item']);
  await open('/sale/invoices');
  await press('Alt+KeyP');
  await settled();
  expect(await address()).toBe('/sale/invoices');
  // Asked past the menus, so this refusal comes from the core and not from an entry that is merely
  // left out.
  expect(await program.request('PURCHASE_GET_LIST')).toMatchObject({ error: 'PERMISSION_DENIED' });
  await says('Not allowed');
});

test('a wrong passcode is emptied for the next try, and so is a second one', async () => {
  await startWithRoles();
  await signOut('admin');
  // Twice, because the second refusal finds the message already on the screen and must empty the
  // field all the same.
  for (const wrong of ['wrong', 'again']) {
    await shows(`${PASSCODE}:focus`);
    await type(wrong);
    await press('Enter');
    await shows(`${PASSCODE}[value=""]:focus`);
    await says('Incorrect passcode.');
  }
  // Typed without a click or a clearing, which works only if the field is empty and has the focus.
  await type('first');
  await press('Enter');
  await shows('nav');
});

test('a screen that asked for its rights under the lock asks again after it', async () => {
  const program = await startWithRoles();
  await setUpLock(program);
  await lock(program);
  // Opened while locked, so that the request for its rights is refused. The button in the header
  // after the unlock shows that it asked again.
  await open('/parties');
  await says('The app is locked.', 'main');
  await unlock(program, 'tulip');
  await says('New Party', 'header');
});

test('whoever cannot sign in still reaches the other companies', async () => {
  const program = await startWithRoles();
  const toCompanies = async () => {
    await program.page.locator('[aria-haspopup="menu"]').click();
    await program.click('Manage Companies');
    await arrivesAt('/switch-company');
  };
  await signOut('admin');
  await toCompanies();

  // Without its settings table the core cannot tell whether anyone is signed in, and the page must
  // offer a way out of that too.
  program.inFile('ALTER TABLE kb_settings RENAME TO gone');
  await program.page.evaluate(() => {
    window.location.hash = '#/';
  });
  await says('Could not verify sign-in status');
  await toCompanies();
});
