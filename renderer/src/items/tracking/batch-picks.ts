import { plainAmount } from '@shared/format/plain-numbers';
import { GOODS_TYPES, PURCHASE_SIDE, QUANTITY_DUST, SALE_SIDE } from '@shared/items/stock-directions';
import { type BatchRow, batchId, hasBatchData, type TrackingConfig } from '@shared/items/tracking';
import type { BatchQuantity, BatchValues } from '@shared/items/tracking-schemas';
import {
  type BatchDraft,
  batchDraftOf,
  batchFieldText,
  batchOf,
  batchValuesOf,
  draftHasData,
  isExpired,
  positiveOrNull,
  shownFields,
} from './batch-values';

export interface BatchPick {
  batch: BatchValues;
  /** Null when the line's own quantity stands. */
  quantity: number | null;
  /** What the quantity is counted in, when units were offered. */
  unitId?: number;
}

/** A quantity as it is typed, with the unit chosen for it. */
export interface TypedQuantity {
  text: string;
  unitId?: number;
}

/** What the user has entered in the batch dialog. */
export interface BatchEntries {
  draft: BatchDraft;
  draftQuantity: TypedQuantity;
  /** He has typed in the new batch or its quantity. */
  touched: boolean;
  /** By the id of the stored batch. */
  taken: Readonly<Record<number, TypedQuantity>>;
}

interface BatchNeed {
  txnType: number;
  /** In the item's base unit. */
  quantity: number;
  cfg: TrackingConfig;
  /** Of the document: a bill that is entered late sold what was good then. */
  date: string;
}

/**
 * The batch that a picked item gets without a question; "dialog" when the user has to choose. New goods always ask, and
 * an order for what no batch holds never does.
 */
export function autoBatchChoice(
  batches: readonly BatchRow[],
  { txnType, quantity, cfg, date }: BatchNeed,
): BatchValues | 'dialog' | null {
  const isSale = SALE_SIDE.includes(txnType);
  const fitting = batches.filter((batch) => !isSale || (batch.currentQuantity > 0 && !isExpired(batch, cfg, date)));
  const [only, second] = PURCHASE_SIDE.includes(txnType) ? [] : fitting;
  if (only && !second && (!isSale || only.currentQuantity + QUANTITY_DUST >= quantity)) return batchOf(only);
  return batches.length > 0 || GOODS_TYPES.includes(txnType) ? 'dialog' : null;
}

/** Shows again what several batches share already: beside the stored ones, and as typed for one that is new. */
export function withShares(
  entries: BatchEntries,
  shares: readonly BatchQuantity[],
  batches: readonly BatchRow[],
  cfg: TrackingConfig,
): BatchEntries {
  const quantities = new Map(shares.map((share) => [batchId(share), { text: plainAmount(share.quantity) }]));
  const taken = Object.fromEntries(batches.map((row) => [row.istId, quantities.get(batchId(row)) ?? { text: '' }]));
  const shown = { ...entries, taken: { ...taken, ...entries.taken } };
  const known = new Set(batches.map(batchId));
  const added = shares.find((share) => !known.has(batchId(share)));
  if (!added || entries.touched) return shown;
  return { ...shown, draft: batchDraftOf(added, cfg), draftQuantity: quantities.get(batchId(added))!, touched: true };
}

/** The line's own quantity stands unless the user has typed one for the batch. */
function pickOf(batch: BatchValues, typed: TypedQuantity | undefined): BatchPick {
  const quantity = positiveOrNull(typed?.text);
  return quantity && typed?.unitId ? { batch, quantity, unitId: typed.unitId } : { batch, quantity };
}

/**
 * The stored batches that show everything that was typed. Who types another number over that of the batch `before`
 * leaves its other details standing, and does not mean them.
 */
function fittingBatches(
  typed: BatchValues,
  batches: readonly BatchRow[],
  cfg: TrackingConfig,
  before: BatchValues = {},
): BatchRow[] {
  const fields = shownFields(cfg);
  const textsOf = (values: BatchValues) => fields.map((field) => batchFieldText(values, field).toLowerCase());
  const showing = (given: string[]) =>
    given.some(Boolean)
      ? batches.filter((row) => textsOf(row).every((text, at) => !given[at] || given[at] === text))
      : [];
  const given = textsOf(typed);
  const old = textsOf(before);
  const retyped = given.map((text, at) => (text === old[at] ? '' : text));
  const hasNewNumber = retyped[fields.findIndex(({ field }) => field === 'batchNumber')];
  const fitting = showing(given);
  return fitting.length === 0 && hasNewNumber ? showing(retyped) : fitting;
}

/**
 * The typed batch first, then those from which a quantity is taken; or what is wrong with the typed one. It is one of
 * those if it fits: its number was typed to find it. Goods that are not new have their batch already, and its number
 * says which. A `chosen` batch that is not counted is the only one.
 */
export function batchPicks(
  entries: BatchEntries,
  batches: readonly BatchRow[],
  cfg: TrackingConfig,
  isNew = false,
  chosen?: BatchRow,
): BatchPick[] | string {
  const { draft, draftQuantity, touched, taken } = entries;
  const counted = batches.filter(({ istId }) => positiveOrNull(taken[istId]?.text));
  const picks = counted.map((row) => pickOf(batchOf(row), taken[row.istId]));
  if (chosen) return counted.includes(chosen) ? picks : [pickOf(batchOf(chosen), draftQuantity)];
  if (picks.length > 0 && !(touched && draftHasData(draft, cfg))) return picks;
  const { values, error } = batchValuesOf(draft, cfg);
  if (error) return error;
  const fitting = fittingBatches(values, batches, cfg, draft.origin);
  if (fitting.some((row) => counted.includes(row))) return picks;
  const [meant, another] = isNew ? [] : fitting;
  return [pickOf(meant && !another ? batchOf(meant) : values, draftQuantity), ...picks];
}

/** Whether a batch is picked that is none of the stored ones, though there are some. */
export function picksUnknown(picks: readonly BatchPick[], batches: readonly BatchRow[]): boolean {
  const known = new Set(batches.map(batchId));
  return known.size > 0 && picks.some(({ batch }) => hasBatchData(batch) && !known.has(batchId(batch)));
}
