import { join } from 'node:path';
import { openBigShop } from './big-shop';
import { heavyLogo } from './heavy-logo';
import { milliseconds, type Report } from './report';

/** Runs in the page: saves an invoice as its form does, and waits until its preview stands on the screen. */
async function saveAndPreview(refNumber: string): Promise<number> {
  const lineItems = Array.from({ length: 10 }, (_, line) => ({ itemId: line + 1, quantity: 1, rate: 10, total: 10 }));
  const amounts = { cashAmount: 0, balanceAmount: 100, discountAmount: 0, taxAmount: 0 };
  const start = performance.now();
  const saved = await window.borvik.db.SALE_SAVE({ nameId: 100, date: '2026-04-01', refNumber, lineItems, ...amounts });
  location.hash = `#/transactions/${(saved as { txnId: number }).txnId}/preview`;
  const isDrawn = () => document.querySelector('iframe')?.contentDocument?.body?.textContent.includes(refNumber);
  while (!isDrawn()) await new Promise(requestAnimationFrame);
  // After the frame with the page.
  await new Promise((drawn) => setTimeout(drawn));
  return performance.now() - start;
}

/** Runs in the page: the longest wait between two frames until the text is seen. */
async function longestFrameUntil(text: string): Promise<number> {
  let longest = 0;
  let last = await new Promise(requestAnimationFrame);
  while (!document.querySelector('.MuiSnackbar-root')?.textContent.includes(text)) {
    const now = await new Promise(requestAnimationFrame);
    longest = Math.max(longest, now - last);
    last = now;
  }
  return longest;
}

/** Runs in the page: adds as many invoices of today as the print center takes at once. */
async function sellFiveHundred(): Promise<void> {
  const lineItems = Array.from({ length: 4 }, (_, line) => ({ itemId: line + 1, quantity: 1, rate: 10, total: 10 }));
  const amounts = { cashAmount: 0, balanceAmount: 40, discountAmount: 0, taxAmount: 0 };
  const date = new Date().toLocaleDateString('sv');
  for (let sale = 0; sale < 500; sale++)
    await window.borvik.db.SALE_SAVE({ nameId: 100 + sale, date, refNumber: `B-${sale}`, lineItems, ...amounts });
}

/** The preview and the print center of a shop with 5,000 parties, 5,000 items and 100,000 documents. */
export default async function measurePrintScreens(report: Report): Promise<void> {
  const program = await openBigShop();
  const { page, screen, userData } = program;
  program.answers.chooseSavePath = () => join(userData, 'batch.pdf');

  const times: number[] = [];
  for (let run = 0; run < 8; run++) {
    await screen.open('/shortcuts');
    times.push(await page.evaluate(saveAndPreview, `PREVIEW-${run}`));
  }
  report('Saving until the preview, the first time', times[0]!, 1000);
  report('Saving until the preview', Math.min(...times), 300);

  await page.evaluate(sellFiveHundred);
  await screen.open('/shortcuts');
  await program.request('FIRM_IMAGE_SET', 1, 'logo', heavyLogo());
  await program.reload();
  await screen.open('/print-center');
  await screen.row('B-499');
  await screen.click('Select all rows');
  let longest = 0;
  const saveBatch = async () => {
    await screen.click('Save PDF');
    longest = await page.evaluate(longestFrameUntil, '500 documents:');
  };
  report('500 invoices with a 2 MB logo, from the click', await milliseconds(saveBatch), 20_000);
  report('Meanwhile, the longest wait for a frame', longest, 500);
  await program.dispose();
}
