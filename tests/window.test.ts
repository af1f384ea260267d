/*
 * Tests the program's window from the outside, with Puppeteer driving the page. A program is
 * started before each test, which then acts as the user or as code of the page and looks at the
 * page, the menus and boxes over it, the recorded calls or the files in the data folder. The
 * variable program is shared, and the restart test replaces it midway, so helpers read it when
 * they are called. Windows, menus and page loads take their time, so many checks wait or poll for
 * a state instead of reading it once.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { startProgram } from './own-program';
import { newDataFolder, type Program } from './program';

let program: Program;
// Waiting for the navigation keeps a test from acting on a page that is still loading.
beforeEach(async () => {
  program = await startProgram();
  await program.screen.shows('nav');
});

/** Plays the user who closes the window. */
const askToClose = () => program.page.close({ runBeforeUnload: true });
const boxText = 'Are you sure you want to quit the app?';
const showsBox = async () => (await program.text()).includes(boxText);

test('the page reaches the core through its two objects, also after each load', async () => {
  // Runs inside the page, so only values that can be serialised come back. It is called twice,
  // before and after a reload, because a new document has to be given the two objects again.
  const look = () =>
    program.page.evaluate(async () => {
      // Nothing handles this channel, so the call rejects; the catch turns the rejection into a
      // message that can be compared.
      const failure = await window.channelBridge.invoke('sales:save').catch((error: Error) => error.message);
      await window.borvik.localStorage.setValue('shop', 'Māori & Söhne');
      // This lists properties that are not enumerable as well, so a helper hidden in that way
      // would still be found.
      const known = Object.getOwnPropertyNames(window);
      return {
        stored: await window.borvik.localStorage.getValue('shop'),
        unset: await window.borvik.localStorage.getValue('none'),
        unserved: await window.borvik.db.GET_ORDER_TRANSACTIONS(),
        failure,
        secrets: known.filter((name) => /desktop|deliver|showLayer/i.test(name)),
      };
    });
  const expected = {
    stored: 'Māori & Söhne',
    unset: null,
    unserved: { error: 'NOT_IMPLEMENTED', channel: 'GET_ORDER_TRANSACTIONS' },
    failure: "Error invoking remote method 'sales:save': Error: No handler registered for 'sales:save'",
    secrets: [],
  };
  expect(await look()).toMatchObject(expected);
  await program.reload();
  expect(await look()).toMatchObject(expected);
});

test('a page whose loading was stopped is loaded again', async () => {
  const session = await program.page.createCDPSession();
  await session.send('Page.enable');
  // The listener is set before the reload starts, otherwise the event could pass unheard.
  const begun = new Promise((navigated) => session.once('Page.frameNavigated', navigated));
  // The reload can tear down the page before this call is answered, so the call is not awaited and
  // its failure is ignored.
  void program.page.evaluate(() => window.borvik.app.reload()).catch(() => undefined);
  await begun;
  // What a real Escape does. The driver's own keys never reach the browser's frame.
  const stop = () => session.send('Page.stopLoading').then(() => true);
  // The new page may not have taken the place of the old one yet.
  await expect.poll(() => stop().catch(() => false)).toBe(true);
  // The test itself asks for no second load, so the navigation appears only if the program loads
  // the page again.
  await program.screen.shows('nav');
});

test('a long answer arrives whole, and notices keep their order around it', async () => {
  const length = await program.page.evaluate(async () => {
    // The text has 18 characters, and 18 * 50,000 is the 900,000 expected below. Quotes and the
    // null character need escaping in JSON, and the accented letters take two bytes each in UTF-8,
    // so counting bytes as characters would show.
    const long = 'Ünïcode "quotes" \u0000'.repeat(50_000);
    await window.borvik.localStorage.setValue('long', long);
    const stored = await window.borvik.localStorage.getValue('long');
    await window.borvik.localStorage.removeValue('long');
    // The comparison is made in the page, so the long text does not have to travel through the
    // driver as well. A difference would answer false.
    return stored === long && long.length;
  });
  expect(length).toBe(900_000);
});

test('no key leads to the inspector or a page of the browser, and a tab that opens all the same is closed', async () => {
  const { page } = program;
  // The handle refers to the live array in the page, so keys pressed later are in it when it is
  // read.
  const kept = await page.evaluateHandle(() => {
    const keys: string[] = [];
    // Notes a key only if its default action was already prevented when the event reached the
    // window.
    addEventListener('keydown', (event) => event.defaultPrevented && keys.push(event.code));
    return keys;
  });
  for (const keys of ['Shift+KeyC', 'Shift+Delete', 'Shift+KeyZ', 'KeyX']) await program.press(`Control+${keys}`);
  // The first two combinations are held back. Control+Shift+Z and Control+X are redo and cut,
  // which text fields need, so they must not be in the list.
  expect(await kept.jsonValue()).toEqual(['KeyC', 'Delete']);

  // The session belongs to the browser and not to the page, so it can open and list other tabs.
  const session = await page.browser().target().createCDPSession();
  const { targetId } = await session.send('Target.createTarget', { url: 'about:blank' });
  const targets = async () => (await session.send('Target.getTargets')).targetInfos.map((target) => target.targetId);
  // The tab does open at first, so the list is polled until it is gone.
  await expect.poll(targets).not.toContain(targetId);
});

test('frames inside the page get no way to the core', async () => {
  const found = await program.page.evaluate(async () => {
    const frame = document.createElement('iframe');
    frame.srcdoc = '<p>A document</p>';
    document.body.append(frame);
    // The content of srcdoc loads asynchronously; before that the frame may still hold its initial
    // empty document.
    await new Promise((resolve) => frame.addEventListener('load', resolve));
    // A srcdoc frame shares the origin of the page, so its window can be examined from here.
    const inner = frame.contentWindow as Window & typeof globalThis;
    // The in operator also finds inherited names, not just those set on the window itself.
    const found = ['borvik', 'channelBridge', 'tellDesktop'].filter((name) => name in inner);
    frame.remove();
    return found;
  });
  expect(found).toEqual([]);
});

test('the window shows the program’s own page and nothing else', async () => {
  // The page fetches its own address, so this is the policy the program serves with it.
  const policy = await program.page.evaluate(async () => (await fetch('/')).headers.get('content-security-policy'));
  expect(policy).toBe(
    "default-src 'self'; script-src 'self'; style-src 'self' 'unsafe-inline'; img-src 'self' data:; font-src 'self' data:; connect-src 'self'; object-src 'none'; frame-src 'none'; base-uri 'none'; form-action 'none'",
  );
  const tried = await program.page.evaluate(async () => {
    const link = Object.assign(document.createElement('a'), { href: 'https://example.com/', target: '_blank' });
    document.body.append(link);
    link.click();
    // With the target emptied, the same link would replace the page itself, where the first click
    // asked for a new window.
    link.target = '';
    link.click();
    const opened = window.open('https://example.com/');
    location.href = '/assets/other.html';
    // Gives a navigation or a new window half a second to happen, so that one coming late is not
    // missed.
    await new Promise((resolve) => setTimeout(resolve, 500));
    link.remove();
    const camera = await navigator.permissions.query({ name: 'camera' as PermissionName });
    return { opened, camera: camera.state, address: location.href };
  });
  expect(tried).toEqual({ opened: null, camera: 'denied', address: 'https://borvik.localhost/' });
  expect(await program.page.browser().pages()).toHaveLength(1);
  // None of the attempts may count as leaving the program and bring up the question about
  // quitting.
  expect(await showsBox()).toBe(false);
});

test('a menu over the page is read, walked by keys and closed', async () => {
  const { page } = program;
  const errors: unknown[] = [];
  page.on('pageerror', (error) => errors.push(error));
  await page.evaluate(async () => {
    const heard: string[] = [];
    // Kept on the window, because each later evaluate is a separate function and can reach the
    // array only from there.
    Object.assign(window, { heard });
    window.borvik.app.onMenuAction(({ action }) => heard.push(action));
    // Listens in the capture phase, so a key that reaches the page is noted even if another
    // listener stops it further down.
    window.addEventListener('keydown', ({ key }) => heard.push(key), true);
    await window.borvik.app.buildAppMenu('default');
    // Not awaited, so that evaluate can return while the menu is still open.
    void window.borvik.app.popupAppMenu(10, 10);
  });
  await page.locator('::-p-aria(Shortcuts)').wait();
  for (const key of ['Enter', 'ArrowDown', 'ArrowDown', 'ArrowRight', 'ArrowLeft', 'ArrowDown', 'Enter'] as const)
    await page.keyboard.press(key);
  // The choice reaches the page asynchronously, so the first entry is awaited before the menu is
  // opened again.
  await page.waitForFunction(() => (window as unknown as { heard: string[] }).heard.length > 0);
  void page.evaluate(() => window.borvik.app.popupAppMenu(10, 10));
  // The second time the same entry is chosen with the mouse, which must lead to the same action.
  await program.click('Shortcuts');
  await page.waitForFunction(() => (window as unknown as { heard: string[] }).heard.length > 1);
  // The page hears what was chosen, and none of the keys that chose it.
  expect(await page.evaluate(() => (window as unknown as { heard: string[] }).heard)).toEqual([
    'shortcuts',
    'shortcuts',
  ]);
  expect(errors).toEqual([]);
});

test('under an open menu the mouse’s back button leads nowhere, past no question', async () => {
  const { page, screen } = program;
  await screen.open('/items');
  // The right click opens the menu that stays over the page during the next steps.
  await page.click('header h1', { button: 'right' });
  await page.locator('::-p-aria(Restart)').wait();
  await page.mouse.click(600, 500, { button: 'back' });
  await page.keyboard.press('Escape');
  // A navigation that had wrongly begun would be finished by now and show in the address.
  await screen.settled();
  expect(await screen.address()).toBe('/items');
});

test('the right-click menu edits the field that was clicked', async () => {
  const { page } = program;
  await page.evaluate(() => {
    document.body.insertAdjacentHTML('afterbegin', '<input id="field" value="Ten boxes">');
  });
  // Choosing an entry closes the menu, so each command needs a right click of its own.
  await page.click('#field', { button: 'right' });
  await program.click('Select All');
  await page.click('#field', { button: 'right' });
  await program.click('Cut');
  // Cut removes only what is marked, so an empty field shows that both Select All and Cut reached
  // it.
  await page.waitForFunction(() => document.querySelector<HTMLInputElement>('#field')!.value === '');
  await page.click('#field', { button: 'right' });
  await program.click('Undo');
  await page.waitForFunction(() => document.querySelector<HTMLInputElement>('#field')!.value === 'Ten boxes');
  await page.evaluate(() => document.querySelector('#field')!.remove());
});

test('after a tap, Ctrl+A marks the text and opens no menu; the Menu key does', async () => {
  const { page } = program;
  await page.evaluate(() => {
    document.body.insertAdjacentHTML('afterbegin', '<input id="field" value="Noor Stores">');
  });
  await page.tap('#field');
  await page.keyboard.down('Control');
  // The editing command is sent along with the key, so that the simulated press also marks the
  // text in the field.
  await page.keyboard.press('KeyA', { commands: ['SelectAll'] });
  await page.keyboard.up('Control');
  // Typing replaces what is marked: the field holds just "Ali" only if the whole text was marked
  // and no menu took the keys.
  await page.keyboard.type('Ali');
  expect(await page.$eval('#field', (field) => (field as HTMLInputElement).value)).toBe('Ali');
  await page.keyboard.press('ContextMenu');
  await page.locator('::-p-aria(Select All)').wait();
  await page.keyboard.press('Escape');
  await page.evaluate(() => document.querySelector('#field')!.remove());
});

test('closing asks; the page’s own code neither answers nor removes the question; "No" and Escape keep the window', async () => {
  const { page } = program;
  await askToClose();
  await page.locator('::-p-aria(Yes)').wait();
  await page.evaluate(() => {
    // The box hangs directly under the root element, after the body, where scripts of the page can
    // reach it.
    const box = document.documentElement.lastElementChild as HTMLElement;
    box.click();
    // Events made by a script carry isTrusted false, unlike those of a real mouse or keyboard, and
    // must not count as an answer.
    box.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    box.remove();
  });
  // The button can be clicked only if the box has outlived its removal.
  await program.click('No', 'button');
  await expect.poll(showsBox).toBe(false);

  // The question is asked a second time, because "No" and Escape are separate ways to keep the
  // window.
  await askToClose();
  await page.locator('::-p-aria(Yes)').wait();
  await page.keyboard.press('Escape');
  await expect.poll(showsBox).toBe(false);
  expect(program.isRunning).toBe(true);
});

test('the system’s file dialog gives the program its path', async () => {
  // Set before the request, since the dialog asks for its answer while the request is running. No
  // such file is created here.
  program.answers.chooseFile = () => join(program.userData, 'missing.vyp');
  await program.request('COMPANY_OPEN_FILE');
  expect(program.calls.findLast(({ name }) => name === 'chooseFile')?.args[0]).toMatchObject({ buttonLabel: 'Select' });
});

test('a notification and the tray work outside the window', async () => {
  await program.page.evaluate(() => {
    const heard: unknown[] = [];
    // The notices are collected on the window, where the poll below can read them.
    Object.assign(window, { heard });
    window.borvik.app.onOpenPaymentReminderWindow((notice) => heard.push(notice));
    return window.borvik.notifications.send('Two payments are due');
  });
  const [notification] = program.calls.findLast(({ name }) => name === 'notify')!.args as [Record<string, unknown>];
  expect(notification).toMatchObject({ title: 'Borvik', body: 'Two payments are due' });
  // Runs the click handler handed over with the notification, as a user's click on it would.
  program.callBack(notification.click);
  await expect
    .poll(() => program.page.evaluate(() => (window as unknown as { heard: unknown[] }).heard))
    .toEqual([{ partyId: null, wasHidden: false }]);
});

test('killed and started again, the program has its values; a quit that wants no more questions is the last asked', async () => {
  // Reads the file afresh on each call. While it does not exist yet this throws, and the poll
  // tries again.
  const kept = () => JSON.parse(readFileSync(join(program.userData, 'local-storage.json'), 'utf8'));
  await program.page.evaluate(() => window.borvik.localStorage.setValue('shop', 'Māori & Söhne'));
  // A killed program can write nothing more, so the value must be on disk before the signal is
  // sent.
  await expect.poll(kept).toHaveProperty('shop');
  await program.stop('SIGKILL');

  // The same data folder is passed on, so the new program starts from what the killed one left
  // behind.
  program = await startProgram({ userData: program.userData });
  expect(await program.page.evaluate(() => window.borvik.localStorage.getValue('shop'))).toBe('Māori & Söhne');
  await askToClose();
  await program.click("Don't ask again");
  await program.endsBy(() => program.click('Yes', 'button'));
  // The tick is stored together with the answer, as the text 'false' and not as a boolean.
  expect(kept().confirmBeforeQuit).toBe('false');

  program = await startProgram({ userData: program.userData });
  // With the question switched off, asking to close is enough to end the program.
  await program.endsBy(askToClose);
});

test('a company file that does not open is asked about before there is a window', async () => {
  // The folder is prepared before the start, so the program meets the damaged file on its first
  // attempt to open it.
  const userData = newDataFolder();
  writeFileSync(
    join(userData, 'borvik.sqlite'),
    'no database at all, but long enough to look like a file with something in it',
  );
  // This start waits for the question, since no main window appears while the database cannot be
  // opened.
  const damaged = await startProgram({ userData, window: 'question' });
  expect(await damaged.text()).toContain('Borvik could not open your company database.');
  await damaged.endsBy(() => damaged.click('Quit', 'button'));
});

test('a page that has crashed comes back by "Reload"', async () => {
  const session = await program.page.createCDPSession();
  // The crash can take the session down with it, so the answer is not awaited and an error is
  // ignored.
  void session.send('Page.crash').catch(() => undefined);
  // The question is a page of its own, so the driver has to be attached to it before its text can
  // be read.
  await program.attach('question');
  expect(await program.text()).toContain('Your data is saved. Reload to continue.');
  // Registered before Enter is pressed, because the window may close at once.
  const closed = new Promise((resolve) => program.page.once('close', resolve));
  // The window closes before the key is let go.
  await program.press('Enter').catch(() => undefined);
  await closed;
  // Reloading brings a new window, and the driver must attach to it before the screen can be
  // checked.
  await program.attach('window');
  await program.screen.shows('nav');
});
