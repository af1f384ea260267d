/*
 * Holds the state of the adjustment form and carries a save from the typed values to the database.
 * The values come from a blank adjustment or, with an adjustmentId, from the stored one, and are
 * validated by the rules of the adjustment model. A save first checks whether a tracked item would
 * move without batches or serial numbers; if so it stops and waits for an answer, otherwise it
 * sends the payload, reports success, and then closes the dialog or clears it for the next
 * adjustment.
 */
import { borvik } from '@renderer/bridge';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, statusCodeFailure } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { readIfAllowed } from '@renderer/foundation/rights/access';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { todayYmd } from '@shared/format/days';
import { IstType, type TrackingConfig } from '@shared/items/tracking';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { itemUnitText } from '../item-rows';
import { useTrackingConfig } from '../tracking/use-tracking-config';
import {
  type AdjustmentValues,
  adjustmentErrors,
  adjustmentPayload,
  adjustmentValuesOf,
  newAdjustment,
  type TrackedBy,
  untrackedAdjustmentWarning,
} from './adjustment-model';

export interface AdjustedItem {
  itemId: number;
  itemName: string;
  /** Its stock now. */
  qty?: number;
  istType?: number;
  baseUnitId?: number | null;
}

export interface StockAdjustmentOptions {
  item: AdjustedItem;
  /** The adjustment to edit; a new one without it. */
  adjustmentId?: number;
  /** Called after every save, also one that leaves the dialog open. */
  onSave?: () => void;
  onClose: () => void;
}

const { ERROR_ITEM_ADJ_SAVE_SUCCESS: SAVED, ERROR_ITEM_ADJ_SAVE_FAILED: FAILED } = ErrorCode;
const adjustmentFailure = (answer: unknown) => statusCodeFailure(answer, SAVED, FAILED);

/**
 * The item's kind alone is not enough, the setting has to be on as well. A serial item with
 * serialOn off gives null, and then there is no tracking button, no question and no list in the
 * payload.
 */
function trackedByOf({ istType }: AdjustedItem, cfg: TrackingConfig): TrackedBy {
  if (istType === IstType.BATCH && cfg.anyBatch) return 'batch';
  return istType === IstType.SERIAL && cfg.serialOn ? 'serial' : null;
}

/**
 * With the feature off nothing is requested, and a read that brings no answer counts as an empty
 * list.
 */
async function readUnits() {
  if (!featureOn('unit_conversion_enabled')) return [];
  return accepted((await readIfAllowed('ITEM_UNIT', borvik.db.ITEMS_GET_UNITS)) ?? []);
}

async function readAdjustment(adjId: number, failed: string) {
  const stored = await borvik.db.STOCK_ADJUSTMENT_GET(adjId);
  // An empty answer, or one without an adjId, must not reach adjustmentValuesOf, which reads the
  // fields of a stored adjustment.
  if (!stored || !('adjId' in stored)) throw new Error(failed);
  return stored;
}

/** The state of an adjustment's form, and how it is saved. */
export function useStockAdjustment({ item, adjustmentId: adjId, onSave, onClose }: StockAdjustmentOptions) {
  const { t } = useTranslation('items');
  const cfg = useTrackingConfig();
  const trackedBy = trackedByOf(item, cfg);
  const isEdit = adjId !== undefined;
  const failed = t('stockAdjust.loadFailed');
  const form = useForm({
    initial: () => newAdjustment(todayYmd()),
    stored: isEdit
      ? {
          id: adjId,
          load: () => readAdjustment(adjId, failed),
          toValues: (stored) => adjustmentValuesOf(stored, todayYmd()),
          failed,
        }
      : undefined,
    validate: (values) => adjustmentErrors(values, trackedBy),
  });
  const units = useRows(readUnits, '').rows;
  /** Stands while the user is asked whether to save without batches or serial numbers. */
  const [question, setQuestion] = useState<{ andNew: boolean } | null>(null);

  const send = async (values: AdjustmentValues, andNew: boolean) => {
    const payload = adjustmentPayload(values, { itemId: item.itemId, trackedBy, isEdit });
    const { db } = borvik;
    const answer = await (isEdit
      ? db.STOCK_ADJUSTMENT_UPDATE({ ...payload, adjId })
      : db.STOCK_ADJUSTMENT_SAVE(payload));
    const failure = adjustmentFailure(answer);
    // Thrown before the toast, onSave and the reset, so none of them runs for a save that was
    // refused.
    if (failure) throw new Error(failure);
    showToast.success(t(isEdit ? 'stockAdjust.updated' : 'stockAdjust.success'));
    onSave?.();
    if (!andNew) return onClose();
    // The next adjustment keeps the date and type of this one; quantity, price, details, batches
    // and serial numbers start empty.
    form.reset(newAdjustment(values.date, values.type));
  };

  const save = (andNew: boolean, confirmed = false) =>
    form.save(FAILED, async (values) => {
      if (confirmed || !untrackedAdjustmentWarning(values, trackedBy, form.record)) return send(values, andNew);
      // Nothing has been sent yet. The choice between closing and going on is kept, so that the
      // save after the answer ends as the first one was meant to.
      setQuestion({ andNew });
      return false;
    });

  return {
    ...form,
    cfg,
    trackedBy,
    isEdit,
    /** What the quantity counts. */
    unitText: itemUnitText({ baseUnitId: item.baseUnitId }, units),
    save,
    asksUntracked: question !== null,
    // Clearing the question does not change the constant this function closed over, so andNew can
    // still be read on the next line. The second save passes confirmed as true, or it would ask
    // the same question again.
    answerUntracked: (saveAnyway: boolean) => {
      setQuestion(null);
      if (saveAnyway && question) void save(question.andNew, true);
    },
  };
}

export type StockAdjustmentState = ReturnType<typeof useStockAdjustment>;
