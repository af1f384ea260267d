import { sumOf } from '../../format/lenient-numbers';
import { itemLinesOf } from '../document-amounts';
import { ITEM_TYPES } from '../document-kinds';
import { KEEPS_WIDTH } from '../fit-on-sheet';
import { minimumItemRows } from '../item-columns';
import { type ShownColumn, shownColumns } from './item-table-columns';
import { type Content, type Look, table, tbody, td, th, thead, tr } from './markup';
import type { V8Theme } from './v8-theme';

const BOXED = [3, 5, 6, 7, 8, 9];
const ABOVE_AND_BELOW = 'borderBottomForTxn borderTopForTxn';

const sideRules = (t: V8Theme): Content => BOXED.includes(t.theme) && 'borderLeftForTxn borderRightForTxn';

function headerRow(t: V8Theme, shown: ShownColumn[]): string {
  const whole = sumOf(shown, ({ ratio }) => ratio) || 1;
  const rules = t.theme === 9 ? 'borderBottomForTxn' : (t.theme !== 10 || t.isWhite) && ABOVE_AND_BELOW;
  const look = { class: [rules, sideRules(t), 'borderColorGrey'], style: t.theme !== 9 && t.bar };
  return tr(shown.map(({ header, ratio, align }) => th(header, { ...look, align, width: (ratio * 100) / whole })));
}

/** Only the two rows are coloured, not the table: its colour would fill the rest of a sheet on which it breaks. */
function totalsRow(t: V8Theme, shown: ShownColumn[]): string {
  const look = {
    class: ['boldText', ABOVE_AND_BELOW, sideRules(t), 'borderColorGrey'],
    style: (t.theme === 11 || t.theme === 12) && t.bar,
  };
  const cells = shown.map(({ total, align }) => td(total, { ...look, align }));
  return tr(cells, {
    class: ['withTheRest', t.theme === 11 && 'theme11lastRow', t.theme === 12 && 'theme12trlesspadding'],
  });
}

function tableLook(t: V8Theme): Look {
  const premium = (t.theme === 11 || t.theme === 12) && `theme10ItemTablePadding theme${t.theme}ItemTable`;
  return {
    class: ['txnItemTableForPrint', premium],
    style: [1, 2, 3, 10].includes(t.theme) && `margin-bottom:${t.px(20)}`,
    with: KEEPS_WIDTH,
  };
}

/** The item table of all twelve themes. */
export function itemDetails(t: V8Theme): string {
  const lines = itemLinesOf(t.d);
  const blanks = Math.max(0, Math.ceil(minimumItemRows(t.get)) - lines.length);
  if (!ITEM_TYPES.has(t.txnType) || lines.length + blanks === 0) return '';

  const shown = shownColumns(t, lines);
  const blankClass = [sideRules(t), t.theme === 10 ? 'theme10BorderColor' : 'borderColorGrey'];
  const lineClass = [t.theme <= 4 && 'borderBottomForTxn', blankClass];
  const rows = lines.map((line, index) =>
    tr(shown.map(({ cell, align }) => td(cell(line, index), { align, class: lineClass }))),
  );
  const blankRow = tr(shown.map(({ slot }) => td(slot === 'name' && '&nbsp;', { class: blankClass })));
  return table(
    [
      thead(headerRow(t, shown)),
      tbody([rows, blankRow.repeat(blanks), t.options.totalsSummary && totalsRow(t, shown)]),
    ],
    tableLook(t),
  );
}
