/*
 * Draws the lines of a document as a table, with blank rows or a quick entry strip for new ones,
 * and decides where the cursor goes after each change. Picks, typed texts, scans and removals go
 * to `editor`, which changes the newest list and answers the index to focus; the new rows then
 * come back through the props. Stock, columns and totals are derived from those rows. Questions
 * about a line and the scan dialog open beside the table.
 */
import Box from '@mui/material/Box';
import { inPlace } from '@renderer/foundation/input/going-on';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { ScanDialog } from '@renderer/items/tracking/scan-dialog';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { type FocusEvent, memo, useCallback, useLayoutEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { hasItem, isFilledRow } from '../amounts/line-row';
import type { SaleLineItemGridProps } from './grid-props';
import type { PickedBy } from './item-picker/item-picker';
import { LineDialog } from './line-dialogs';
import { QuickEntryStrip } from './quick-entry-strip';
import { lineRemainingStock } from './rules/remaining-stock';
import { scannedPicks } from './rules/tracked-lines';
import { BlankRow } from './table/blank-row';
import { lineColumns } from './table/columns';
import { LineRows } from './table/line-rows';
import { HeaderRow, TotalsRow, tableMinWidth } from './table/table-edges';
import { TableFrame } from './table/table-frame';
import { useBlankRows } from './table/use-blank-rows';
import { leavesLine, lineIndexOf, useCellFocus } from './table/use-cell-focus';
import { useLineGrid } from './use-line-grid';
import { useScannedItems } from './use-scanned-items';

const MAX_HEIGHT = 480;

/** The goods of a line, while nothing is typed there. */
const GOODS = '[data-cell="item"][aria-expanded="false"]';

/** A dialog above the lines keeps the cursor. */
const isInDialog = (focused: Element) => focused.closest('.MuiModal-root') !== null;

/** The lines of a document. The form keeps them; the grid hands it every new list. */
export const SaleLineItemGrid = memo(function SaleLineItemGrid(props: SaleLineItemGridProps) {
  const { t } = useTranslation('sales');
  const { rows, extraColumns, fill } = props;
  const { scope, switches, question, closeQuestion } = useLineGrid(props);
  const { editor, quickEntry, scanningOn, tracking } = scope;
  // Held as state and not as a ref: the render that follows its mounting hands the element to the
  // focus hook and the rows.
  const [box, setBox] = useState<HTMLElement | null>(null);
  const { activeIndex, focusCell, onFocus } = useCellFocus(box);
  const blanks = useBlankRows(rows.length, focusCell);
  // `directScan` counts at the first render only. Turning it on later does not open the dialog.
  const [scanOpen, setScanOpen] = useState(Boolean(props.directScan) && scanningOn);
  const openScan = useCallback(() => setScanOpen(true), []);

  // The switches are a new object whenever a line changes; the columns must not be.
  const serialOn = tracking.serialOn || rows.some(({ serials }) => serials?.length);
  // Text compares by content, so equal switches keep the memo below valid. Whatever goes in must
  // survive JSON. Lines that have serial numbers already keep `serialOn` set even when the setting
  // is off.
  const shown = JSON.stringify({ ...switches, ...extraColumns, serialOn });
  const columns = useMemo(() => lineColumns(JSON.parse(shown), tracking), [shown, tracking]);
  // The props are spread first, so that the values of the scope win over any of the same name.
  const stockOf = lineRemainingStock({
    ...props,
    txnType: scope.txnType,
    items: scope.itemsById,
    catalog: scope.catalog,
    stockOn: useFeature('stock_tracking_enabled'),
    quantityDecimals: getUtilitySettings().getQuantityDecimal(),
  });

  // A count and not a flag, since each addition has to change it for the effect below to run
  // again.
  const [additions, setAdditions] = useState(0);
  const showLastLine = () => setAdditions((count) => count + 1);
  // Runs once the new line is in the table, so `scrollHeight` includes it. The check for 0 keeps
  // the table from scrolling when it first appears.
  useLayoutEffect(() => {
    if (additions > 0) box?.scrollTo({ top: box.scrollHeight });
  }, [box, additions]);

  const blankCount = quickEntry ? 0 : blanks.count;

  // The index is the editor's answer because `rows` is still the list of this render, without the
  // new line. A user who is on the way out of the cell is not pulled back.
  const pickOnBlank = (item: ItemOption, by: PickedBy) => {
    const index = editor.add(item);
    blanks.consume();
    if (by !== 'leaving') focusCell(index, 'quantity');
  };

  // Only the Tab key leads on to the quantity; after any other way of leaving, the cursor stays
  // where the user put it.
  const keepText = (text: string, by: PickedBy) => {
    const index = editor.addText(text);
    blanks.consume();
    if (by === 'tab') focusCell(index, 'quantity');
  };

  // A scan fills the line under the cursor if that has no item and nothing is being typed in its
  // goods cell. Otherwise it makes a new line at the end, so a half-typed text or a line with
  // goods is not overwritten.
  const takeScanned = (item: ItemOption) => {
    // Read before the editor changes anything, as it tells where the user was when the scan came.
    const focused = document.activeElement!;
    const place = lineIndexOf(focused);
    const row = place === null ? undefined : rows[place];
    if (place !== null && row && !hasItem(row) && focused.matches(GOODS)) {
      editor.changeItem(row.id, item);
      return focusCell(place, 'quantity');
    }
    const index = editor.add(item);
    showLastLine();
    if (isInDialog(focused)) return;
    // A place without a row is a blank one: with 3 lines, place 3 is the first blank. The new line
    // takes over from it, so one blank is used up.
    if (place !== null && !row) blanks.consume();
    focusCell(index, 'quantity');
  };
  /** Its goods are chosen or added by hand. A quantity typed next must not be that of the line above. */
  const seekUnknown = () => {
    // The index `rows.length` used below is that of the first blank row, just after the last line.
    if (isInDialog(document.activeElement!)) return;
    if (quickEntry) enterStrip();
    else focusCell(rows.length, 'item');
  };
  const scans = useScannedItems({
    isSaving: props.isSaving,
    items: scope.items,
    onScan: takeScanned,
    onUnknown: seekUnknown,
  });

  // Searches from the outermost box, whose ref comes from the scan hook. Without a strip on
  // screen, nothing happens.
  const enterStrip = useCallback(
    () => scans.current?.querySelector<HTMLElement>('[data-quick-entry] input')?.focus(),
    [scans],
  );

  // Blur events bubble in React, so this one handler on the table body hears of every cell.
  const onBlur = (event: FocusEvent) => {
    if (leavesLine(event)) editor.finish();
  };
  const onPicked = useCallback((index: number) => focusCell(index, 'quantity'), [focusCell]);
  const onRemove = useCallback(
    (id: number) => {
      // The number of lines left is also the index of the first blank row: removing one of 4 lines
      // answers 3. `rows.length` would still say 4 here.
      const blankIndex = editor.remove(id);
      if (quickEntry) enterStrip();
      // The lines stay where they are, for the next one may have to go, too.
      else focusCell(blankIndex, 'item', false);
    },
    [editor, focusCell, quickEntry, enterStrip],
  );

  return (
    <Box
      ref={scans}
      sx={{ display: 'flex', flexDirection: 'column', minWidth: 0, minHeight: 0, flex: fill ? 1 : 'none' }}
    >
      {quickEntry && (
        <QuickEntryStrip scope={scope} onAdded={showLastLine} onScanDialog={openScan} onOpenEntry={props.onOpenEntry} />
      )}
      <TableFrame ref={setBox} style={fill ? { flex: '1 1 0', minHeight: 146 } : { maxHeight: MAX_HEIGHT }}>
        <table
          aria-label={t('lines.title')}
          aria-rowcount={rows.length + blankCount + 2}
          style={{ minWidth: tableMinWidth(columns), height: fill ? '100%' : undefined }}
        >
          <tbody {...inPlace('line')} onFocus={onFocus} onBlur={onBlur}>
            <LineRows
              rows={rows}
              box={box}
              activeIndex={activeIndex}
              scope={scope}
              columns={columns}
              stockOf={stockOf}
              onPicked={onPicked}
              onRemove={onRemove}
            />
            {Array.from({ length: blankCount }, (_, blank) => (
              <BlankRow
                key={blanks.keyOf(blank)}
                index={rows.length + blank}
                columnCount={columns.length}
                scope={scope}
                live={blanks.isLive(blank)}
                onActivate={() => blanks.promote(blank)}
                onPick={pickOnBlank}
                onLeft={keepText}
              />
            ))}
            <tr className="gap">
              <td colSpan={columns.length + 3} className="faint">
                {quickEntry && rows.length === 0 && <div className="no-lines">{t('lines.empty')}</div>}
              </td>
            </tr>
          </tbody>
          {/* Shown above the lines all the same; the Tab key must reach the first item before the buttons of the header. */}
          <HeaderRow
            columns={columns}
            extraColumns={extraColumns}
            onToggleExtraColumn={props.onToggleExtraColumn}
            onMoreSettings={props.onMoreSettings}
            onScanDialog={scanningOn && !quickEntry ? openScan : undefined}
          />
          <TotalsRow rows={rows.filter(isFilledRow)} columns={columns} onAddRow={quickEntry ? undefined : blanks.add} />
        </table>
      </TableFrame>
      {question && (
        <LineDialog
          key={`${question.about} ${question.rowId}`}
          question={question}
          grid={props}
          scope={scope}
          unitColumn={Boolean(switches.unit)}
          onClose={closeQuestion}
        />
      )}
      <ScanDialog
        open={scanOpen}
        cfg={tracking}
        txnType={scope.txnType}
        nameId={props.nameId}
        onClose={() => setScanOpen(false)}
        onSave={(entries) => {
          setScanOpen(false);
          // Unlike `add`, this asks no question about batches or serial numbers; entries of those
          // kinds bring theirs along. All picks are placed in one change of the list.
          editor.addScanned(scannedPicks(entries, scope.itemsById));
          showLastLine();
        }}
      />
    </Box>
  );
});
