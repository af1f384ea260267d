import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { lineBaseQty, lineUnitRate, type UnitCatalog } from '@renderer/foundation/transactions/line-units';
import { manualPrice, num } from '@renderer/foundation/transactions/pricing-basics';
import { autoBatchChoice } from '@renderer/items/tracking/batch-picks';
import { IstType, type TrackingConfig } from '@shared/items/tracking';
import { type DiscountBy, finishedLines, repriceLine } from '../../amounts/line-amounts';
import { keptQuantity, type TxnLineRow } from '../../amounts/line-row';
import { roundAmount } from '../../amounts/rounding';
import {
  appendGridRows,
  changeGridRows,
  type LinePatch,
  patchGridRow,
  type Rows,
  removeGridRow,
  replaceGridRow,
} from './grid-rows';
import { type GridPricing, type LinePick, newBlankLine, nextRowId, pricedLine } from './new-lines';
import { asksPartyRates, fetchPartyRates, withOffer } from './party-rates';
import { type UnitScope, withLineUnit } from './unit-changes';

export interface LineQuestion {
  about: 'batch' | 'serials' | 'unit';
  rowId: number;
}

export interface EditorState extends GridPricing {
  rows: Rows;
  onRowsChange: (rows: Rows) => void;
  onWaiting?: (waiting: boolean) => void;
  nameId?: number | null;
  /** Of the document. */
  date: string;
  itemsById: ReadonlyMap<number, ItemOption>;
  catalog: UnitCatalog;
  tracking: TrackingConfig;
  ask: (question: LineQuestion) => void;
}

/** Every change of a grid's lines. Each works on the newest list, also before the form has drawn the last one. */
export function createLineEditor(initial: EditorState) {
  let state = initial;
  let waits = 0;

  /** Answers what ends the wait. */
  function wait() {
    if (waits++ === 0) state.onWaiting?.(true);
    return () => {
      if (--waits === 0) state.onWaiting?.(false);
    };
  }

  async function whileWaiting(work: () => Promise<void>) {
    const end = wait();
    try {
      await work();
    } finally {
      end();
    }
  }

  function update(change: (rows: Rows) => Rows) {
    const rows = change(state.rows);
    if (rows === state.rows) return;
    state = { ...state, rows };
    state.onRowsChange(rows);
  }

  function change(id: number, changed: (row: TxnLineRow, scope: UnitScope) => TxnLineRow | TxnLineRow[]) {
    const { itemsById, txnType, catalog } = state;
    update((rows) =>
      replaceGridRow(rows, id, (row) => changed(row, { item: itemsById.get(row.itemId), txnType, catalog })),
    );
  }

  const patch = (id: number, changed: LinePatch, discountBy?: DiscountBy) =>
    update((rows) => patchGridRow(rows, id, changed, state.taxInclusive, discountBy));

  /** What was typed before the item had a name is meant for this one. */
  function patchTyped(id: number, line: TxnLineRow): void {
    const { unitId, rate, taxId, taxRate, discountPercent, givenDiscount, wrong } = line;
    // Before the price: a typed one is that of this unit already.
    if (unitId) change(id, (row, scope) => withLineUnit(row, unitId, scope));
    if (rate || wrong?.rate) patch(id, manualPrice({ rate }));
    if (taxId) patch(id, { taxId, taxRate });
    if (givenDiscount) patch(id, { discountAmount: givenDiscount.amount }, 'amount');
    else if (discountPercent || wrong?.discountPercent) patch(id, { discountPercent });
  }

  /** The line as its item is offered now. */
  function offeredLine(row: TxnLineRow, partyRate?: number): TxnLineRow | undefined {
    const item = state.itemsById.get(row.itemId);
    const { quantity, fromScanDialog } = row.offered ?? { quantity: row.quantity };
    return item && pricedLine({ id: row.id, item, quantity, fromScanDialog }, state, partyRate);
  }

  function atOffer(row: TxnLineRow, partyRate?: number): TxnLineRow {
    const line = row.offered && offeredLine(row, partyRate);
    return line ? withOffer(row, line) : row;
  }

  /** A copied line that costs what its party is offered anyway was not priced by hand. */
  function asOffered(row: TxnLineRow, partyRate?: number): TxnLineRow {
    const line = offeredLine(row, partyRate);
    return line?.rate === roundAmount(row.rate * lineUnitRate(row)) ? { ...row, offered: line.offered } : row;
  }

  /** Changes the lines of these items by what the party pays for them, once that has come. */
  async function withPartyRates(lines: Rows, changed: (row: TxnLineRow, partyRate?: number) => TxnLineRow) {
    const itemIds = [...new Set(lines.map(({ itemId }) => itemId))];
    const take = (rates: Readonly<Record<number, number>>) =>
      update((rows) =>
        changeGridRows(rows, (row) => (itemIds.includes(row.itemId) ? changed(row, rates[row.itemId]) : row)),
      );
    const question = { ...state, on: state.settings.partyWiseRate, itemIds };
    if (!asksPartyRates(question)) return take({});
    await whileWaiting(async () => {
      const rates = await fetchPartyRates(question);
      // Those of another party are on their way.
      if (state.nameId === question.nameId) take(rates);
    });
  }

  /** The prices that nobody typed are the party's own. */
  function followParty(lines: Rows) {
    const offered = lines.filter((row) => row.offered);
    if (state.settings.partyWiseRate && offered.length > 0) void withPartyRates(offered, atOffer);
  }

  /** Places the lines at once, at the prices of their items. */
  function place(picks: readonly LinePick[], put: (rows: Rows, lines: Rows) => Rows) {
    const lines = picks.map((pick) => pricedLine(pick, state));
    update((rows) => put(rows, lines));
    followParty(lines);
  }

  function askTracking(rowId: number, item: ItemOption) {
    const { serialOn, anyBatch } = state.tracking;
    if (item.istType === IstType.SERIAL && serialOn) state.ask({ about: 'serials', rowId });
    if (item.istType === IstType.BATCH && anyBatch) void whileWaiting(() => chooseBatch(rowId, item));
  }

  async function chooseBatch(rowId: number, item: ItemOption) {
    const { txnType, nameId, date } = state;
    const batches = await borvik.db
      .ITEM_TRACKING_BATCHES_GET({ itemId: item.id, txnType, nameId: nameId || null })
      .then(accepted)
      .catch(() => null);
    const row = state.rows.find(({ id, itemId }) => id === rowId && itemId === item.id);
    if (!row) return;
    const quantity = lineBaseQty(row, row.quantity + num(row.freeQuantity));
    const need = { txnType, quantity, cfg: state.tracking, date };
    const batch = batches ? autoBatchChoice(batches, need) : 'dialog';
    if (batch === 'dialog') state.ask({ about: 'batch', rowId });
    else if (batch) change(rowId, (row) => ({ ...row, batch }));
  }

  return {
    /** Takes what the form has drawn. */
    follow(drawn: EditorState) {
      state = drawn;
    },
    followParty: () => followParty(state.rows),
    takeCopy: () => void withPartyRates(state.rows, asOffered),
    /** An item's own price is taken anew. A typed one stays, and what it means changes. */
    followTaxMode: () =>
      update((rows) =>
        changeGridRows(rows, (row) => {
          const { taxInclusive } = state;
          const line = atOffer(row, row.offered?.partyRate);
          return line.taxInclusive === taxInclusive ? line : repriceLine(line, {}, taxInclusive);
        }),
      ),
    wait,
    update,
    change,
    patch,
    /** The focus has left a line. */
    finish: () => update(finishedLines),
    /** Answers how many lines are left. */
    remove(id: number): number {
      update((rows) => removeGridRow(rows, id));
      return state.rows.length;
    },
    addScanned: (picks: readonly LinePick[]) => place(picks, appendGridRows),

    /** Answers the place of the new line. */
    add(item: ItemOption, quantity = 1): number {
      const id = nextRowId();
      place([{ id, item, quantity }], appendGridRows);
      askTracking(id, item);
      return state.rows.length - 1;
    },

    /** Keeps a text that names no item as a line of its own. Answers its place. */
    addText(typedItem: string): number {
      update((rows) => appendGridRows(rows, [{ ...newBlankLine(state.taxInclusive), typedItem }]));
      return state.rows.length - 1;
    },

    changeItem(id: number, item: ItemOption) {
      const row = state.rows.find((row) => row.id === id);
      if (!row) return;
      if (row.itemId === item.id) return patch(id, { typedItem: undefined });
      const { freeQuantity, description, count, wrong } = row;
      const pick = { id, item, quantity: keptQuantity(row), extra: { freeQuantity, description, count, wrong } };
      place([pick], (rows, lines) => replaceGridRow(rows, id, () => [...lines]));
      if (!row.itemId) patchTyped(id, row);
      askTracking(id, item);
    },
  };
}
