/*
 * Draws the pictures of the documentation and saves them as PNG files one folder up. A program on
 * a new data folder gets a company and two months of trade, then is led through its screens. Their
 * order matters: the preview shows the invoice that was just typed. The sheet of invoice themes
 * comes last, in a browser of its own.
 */
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { createFirstCompany } from '@main/companies/first-company';
import { hurry } from '../../tests/hurry';
import { newDataFolder, Program } from '../../tests/program';
import { drawThemeSheet } from './theme-sheet';
import { enterTrade } from './trade';

const WINDOW = { width: 1366, height: 768 };
const pathOf = (name: string) => fileURLToPath(new URL(`../${name}.png`, import.meta.url)) as `${string}.png`;

/** A sale from its entry to its profit, in a small shop. */
async function drawScreens(): Promise<void> {
  const userData = newDataFolder();
  await createFirstCompany(join(userData, 'borvik.sqlite'));
  const program = await Program.start({ userData });
  const { page, screen } = program;
  program.inFile("UPDATE kb_firms SET firm_name = 'Madina Store', firm_address = '12 Mall Road, Lahore'");
  await enterTrade(program);
  await hurry(page);
  await page.setViewport(WINDOW);
  // The trade went in through requests and not through the screens, so the page is loaded anew
  // before it is drawn.
  await program.reload();
  const draw = async (name: string) => {
    await screen.closeToast();
    await screen.closed('.MuiSnackbar-root');
    await screen.settled();
    await page.screenshot({ path: pathOf(name) });
  };

  // The chart comes last.
  await screen.shows('main svg text');
  await draw('home');

  await screen.press('Alt+KeyS');
  await screen.shows('input[placeholder="Full name or business name"]:focus');
  await screen.type('Hotel Shalimar\n');
  await screen.click('Search item by name or code...');
  // Each key is the start of a name in the trade's goods. Enter must wait until that option is the
  // selected one, or it could take another item.
  for (const [item, quantity] of Object.entries({ Basmati: 6, Cooking: 12, Green: 5, Sugar: 10 })) {
    await screen.type(item);
    await screen.shows(`[role="option"][aria-selected="true"] [title^="${item}"]`);
    await screen.type(`\n${quantity}\n`);
  }
  // At the goods' sale prices the lines are 8700 + 6240 + 950 + 1650 = 17540, so this pays only a
  // part.
  await screen.fill('Received', '10000');
  await draw('invoice');

  await screen.click('Save & Preview');
  await screen.says('Do not show invoice preview');
  await draw('preview');

  await screen.open('/reports/profit-and-loss');
  await screen.changeLook('dark');
  await screen.says('Gross Profit');
  await draw('report');
  await program.dispose();
}

await drawScreens();
await drawThemeSheet(pathOf('invoice-themes'));
process.exit();
