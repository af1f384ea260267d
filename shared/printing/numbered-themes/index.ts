import { escapeHtml } from '../../format/html';
import { Queries } from '../../settings/keys';
import { settingNumber } from '../../settings/stored-settings';
import { ONE_SHEET } from '../fit-on-sheet';
import type { InvoicePrintData } from '../print-data';
import { footerNote } from '../text-settings';
import { type Content, div, paragraphs } from './markup';
import { COPY_CLASS, v8StyleSheet } from './style-sheet';
import { theme9 } from './theme-9';
import { theme10 } from './theme-10';
import { themes1To4 } from './themes-1-to-4';
import { GST_5_TO_8, themes5To8 } from './themes-5-to-8';
import { bottomDesign11, themes11And12 } from './themes-11-and-12';
import { themeTextSizeRatio, V8Theme, type V8ThemeContext } from './v8-theme';

function sections(t: V8Theme): Content {
  if (GST_5_TO_8.has(t.theme)) return themes5To8(t);
  if (t.theme === 9) return theme9(t);
  if (t.theme === 10) return theme10(t);
  return t.theme === 11 || t.theme === 12 ? themes11And12(t) : themes1To4(t);
}

/** Room for a printed letterhead. The almost white dot keeps a printer from skipping it as blank. */
function extraTopSpace(t: V8Theme): Content {
  const lines = settingNumber(t.get, Queries.SETTING_EXTRA_SPACE_ON_TXN_PDF);
  return lines > 0 && div('.', { style: `padding:${t.px(20 * lines)} 0 ${t.px(10)};color:#fffffe` });
}

const footerNoteHtml = (t: V8Theme): string =>
  paragraphs([escapeHtml(footerNote(t.get))], { align: 'center', class: 'bigTextSize', with: 'data-footer-note' });

function body(t: V8Theme, addPageBreakAfterTransaction: boolean): string {
  const content = [extraTopSpace(t), sections(t), footerNoteHtml(t)];
  return div(t.theme === 11 ? bottomDesign11(t, content) : content, {
    class: [COPY_CLASS, addPageBreakAfterTransaction && 'page-break'],
    with: ONE_SHEET,
  });
}

/** A document as a whole page in one of the twelve numbered themes, once for each of the copies. */
export function renderV8Theme(
  data: InvoicePrintData,
  context: V8ThemeContext,
  copies: readonly number[] = [0],
): string {
  const { get, theme, pageSize } = context;
  const styles = v8StyleSheet(get, pageSize, themeTextSizeRatio(get, theme));
  const bodies = copies.map((copy, index) => body(new V8Theme(data, context, copy), index < copies.length - 1));
  const encoding = '<meta http-equiv="Content-Type" content="text/html; charset=UTF-8">';
  return `<html><head>${encoding}${styles}</head><body>${bodies.join('')}</body></html>`;
}
