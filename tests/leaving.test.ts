import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import type { Program } from './program';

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
