import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { DIALOG } from './screen';

test.each([
  ['closing the window', (program: Program) => program.page.close({ runBeforeUnload: true })],
  [
    'a restart',
    async (program: Program) => {
      await program.page.click('header h1', { button: 'right' });
      await program.click('Restart');
    },
  ],
])('%s asks before what was typed is lost', async (_, leave) => {
  const program = await startProgram({ route: '/parties/new' });
  await program.page.evaluate(() => window.borvik.localStorage.setValue('confirmBeforeQuit', 'false'));
  await screen.shows('main input:focus');
  await screen.type('Khan');
  const question = 'Current changes will be discarded.';

  for (const harmless of ['Escape', 'Enter']) {
    await leave(program);
    await screen.says(question);
    await screen.press(harmless);
    await screen.closed();
    expect(await program.text()).toContain('Khan');
  }

  await leave(program);
  await screen.says(question);
  await program.endsBy(() => screen.press('Tab', 'Enter'));
});

test.each([
  ['/items?tab=units', 'Add Unit'],
  ['/settings/taxes', 'Add Tax Rate'],
])('on %s, "%s" asks on every way out before what was typed is lost', async (route, button) => {
  const { page } = await startProgram({ route });
  const pressBeside = () => page.mouse.click(20, 780);
  await screen.click(button);
  await screen.shows(`${DIALOG} input:focus`);
  await pressBeside();
  await screen.closed();

  await screen.click(button);
  await screen.shows(`${DIALOG} input:focus`);
  await screen.type('Crate');
  const waysOut = [
    pressBeside,
    () => screen.press('Escape'),
    () => screen.click('Close', DIALOG),
    () => screen.click('Cancel', DIALOG),
  ];
  for (const leave of waysOut) {
    await leave();
    await screen.says('Current changes will be discarded.');
    await screen.press('Enter');
    await screen.saysNoMore('Current changes will be discarded.');
    await screen.shows(`${DIALOG} input[value="Crate"]`);
  }
  await pressBeside();
  await screen.click('Discard');
  await screen.closed();
});
