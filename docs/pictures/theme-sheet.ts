/*
 * Draws one picture that shows an invoice in each theme whose id starts with "v8:". A headless
 * browser first turns the logo and the signature into pictures for the invoice data. The same page
 * then renders and photographs the invoice theme by theme, and at last shows all these photographs
 * in a grid for the final picture. Since one page serves every step, each step must set the
 * viewport and media type it depends on.
 */
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { launchBrowser } from '@desktop/browser/launch';
import { fitOnSheet } from '@shared/printing/fit-on-sheet';
import { PX_PER_MM } from '@shared/printing/page';
import { renderInvoiceDocument } from '@shared/printing/render';
import { FULL_SETTINGS, fullInvoice } from '@shared/printing/testing/full-invoice';
import { V8_THEME_COLOR_SETTING, V8_THEME_COLORS } from '@shared/printing/theme-colors';
import { INVOICE_THEMES } from '@shared/printing/themes';
import type { Page } from 'puppeteer-core';
import { removeFolder } from '../../tests/remove-folder';

const LOGO = `<rect width="100" height="100" rx="18" fill="#0c7c7c"/>
  <text x="50" y="66" style="font: bold 46px sans-serif" fill="white" text-anchor="middle">NH</text>`;
const SIGNATURE =
  '<path d="M4 60c14-44 26-46 22-12s-14 26-4 4 22-28 20-8 12 10 18-4 10 22 20 2 8 12 18 4" fill="none" stroke="#1d5fa8" stroke-width="2.5"/>';

/** Of the swatches, one for each theme. */
const COLORS = [0, 13, 0, 11, 5, 10, 0, 1, 0, 1, 7, 3];

/** Paper takes pictures as points only. */
async function pictureOf(page: Page, drawing: string): Promise<string> {
  // The drawing of 100 units fills a square of 200 pixels, twice its size, and what it leaves free
  // stays transparent.
  await page.setViewport({ width: 200, height: 200 });
  await page.setContent(`<body style="margin: 0"><svg viewBox="0 0 100 100">${drawing}</svg>`);
  return `data:image/png;base64,${await page.screenshot({ encoding: 'base64', omitBackground: true })}`;
}

/** An A4 sheet without its margins of 10 mm. */
const WITHIN_MARGINS = { width: Math.floor(190 * PX_PER_MM), height: Math.floor(277 * PX_PER_MM) };

/**
 * The padding gives back the margin that the photographs lack: 10 mm of a sheet 210 mm wide are
 * 4.76 %. Percentages of padding go by the width on all four sides, so top and bottom get the
 * same.
 */
const LOOK = `<style>
  body { display: grid; grid-template-columns: repeat(4, 1fr); gap: 12px; margin: 12px; background: #e5e7eb; }
  figure { margin: 0; font: 26px sans-serif; text-align: center; }
  img { box-sizing: border-box; width: 100%; padding: 4.76%; background: white; }
</style>`;

/** Draws a full invoice in each of the numbered themes, side by side. */
export async function drawThemeSheet(path: `${string}.png`): Promise<void> {
  // The process id keeps the profiles of two runs apart.
  const profile = join(tmpdir(), `borvik-pictures-${process.pid}`);
  const browser = await launchBrowser({ profile, headless: true }, ['--hide-scrollbars', 'about:blank']);
  const page = await browser.target.asPage();
  const data = fullInvoice();
  data.firm.logoDataUrl = await pictureOf(page, LOGO);
  data.firm.signatureDataUrl = await pictureOf(page, SIGNATURE);

  const sheets: string[] = [];
  for (const { id, label } of INVOICE_THEMES.filter(({ id }) => id.startsWith('v8:'))) {
    // The number of sheets done so far is the index of this theme: the second theme finds one
    // sheet and takes COLORS[1], which is swatch 13. A new theme therefore needs its own entry in
    // COLORS, at its place in the order.
    const settings = { ...FULL_SETTINGS, [V8_THEME_COLOR_SETTING]: V8_THEME_COLORS[COLORS[sheets.length]!]! };
    // The pass before left the page in print, and the fitting is to run under the screen's styles.
    await page.emulateMediaType('screen');
    await page.setContent(renderInvoiceDocument({ data, settings, theme: id }).html);
    await page.evaluate(fitOnSheet);
    await page.emulateMediaType('print');
    await page.setViewport(WITHIN_MARGINS);
    const picture = await page.screenshot({ encoding: 'base64' });
    sheets.push(`<figure><img src="data:image/png;base64,${picture}"><figcaption>${label}</figcaption></figure>`);
  }
  // Four columns share 2576 - 2 × 12 - 3 × 12 = 2516 pixels, 629 for each. The height is only a
  // start, as the full page is photographed.
  await page.setViewport({ width: 2576, height: 100 });
  await page.setContent(`${LOOK}${sheets.join('')}`);
  await page.screenshot({ path, fullPage: true });
  await browser.close();
  // Only after the browser has closed, since it keeps its files there while it runs.
  await removeFolder(profile);
}
