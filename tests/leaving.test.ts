import { expect, onTestFinished, test } from 'vitest';
import { Program } from './program';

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
  const program = await Program.start();
  onTestFinished(() => program.dispose());
  const { page } = program;
  await page.evaluate(() => window.borvik.localStorage.setValue('confirmBeforeQuit', 'false'));
  await page.locator('nav').wait();
  await program.press('Alt+KeyN');
  await page.waitForSelector('main input:focus');
  await page.keyboard.type('Khan');
  const question = '::-p-text(Current changes will be discarded.)';

  await leave(program);
  await page.waitForSelector(question);
  await program.press('Escape');
  await page.waitForSelector(question, { hidden: true });
  expect(await program.text()).toContain('Khan');

  await leave(program);
  await page.waitForSelector(question);
  // The window may be gone before the key is let go.
  await program.press('Enter').catch(() => undefined);
  await program.ended();
});
