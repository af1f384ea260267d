/*
 * Makes the form state of one document and, unless it starts blank, fills it from a stored one.
 * The form opens at once with newDraft; loadStart then reads the source over the bridge and
 * answers a step, which the effect applies to the draft. A refusal or a failed read comes back the
 * same way, as a step that ends the loading and sets startError.
 */
import { borvik } from '@renderer/bridge';
import { useFormCarry } from '@renderer/foundation/forms/form-exit';
import { useForm } from '@renderer/foundation/forms/use-form';
import { canGoBack, getHistoryPosition } from '@renderer/foundation/page/history-position';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, ipcErrorMessage, Refused } from '@renderer/foundation/requests/failures';
import { settingValue } from '@renderer/foundation/settings/snapshot';
import { isOne } from '@shared/settings/stored-settings';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { formText } from '../form-texts';
import { isReturn, isSale, txnFormKind } from '../kinds/form-kinds';
import { TXN_FORM_SETTING_KEYS } from '../kinds/setting-keys';
import { itemList, partyList, taxCodeList, unitList } from '../lookups/lookups';
import { type DraftStep, newDraft, type TxnStart } from './draft';
import { nothingLeft } from './left-to-return';
import { startRefusal, withArrival } from './loaded-draft';
import { PREFILL_PARAM, RETURN_SOURCE_PARAM, useOneShotQueryId } from './one-shot-query';
import { readCashDefault } from './remembered';
import { returnedType } from './sources';

/**
 * The queries are read on every render, whichever start wins, because hooks may not be called
 * conditionally. With several ids the order decides: edit, convert, duplicate, return. A return
 * ignores the convert id, and every other type ignores the return id.
 */
function useStart(txnType: number, editId: number | undefined): TxnStart {
  const duplicateOf = useOneShotQueryId(PREFILL_PARAM.duplicate);
  const convertFrom = useOneShotQueryId(PREFILL_PARAM.convert);
  const returnOf = useOneShotQueryId(
    RETURN_SOURCE_PARAM[txnType === TxnTypeConstant.TXN_TYPE_SALE_RETURN ? 'sale' : 'purchase'],
  );
  if (editId) return { mode: 'edit', txnId: editId };
  if (convertFrom && !isReturn(txnType)) return { mode: 'convert', txnId: convertFrom };
  if (duplicateOf) return { mode: 'duplicate', txnId: duplicateOf };
  return returnOf && isReturn(txnType) ? { mode: 'return', txnId: returnOf } : { mode: 'blank' };
}

/**
 * Reads the stored document and waits for the lists, whichever comes first. Answers the step, what to tell, and whether
 * there is nothing to fill in.
 */
async function loadStart(
  txnType: number,
  start: TxnStart & { txnId: number },
): Promise<{ step: DraftStep; toast?: string; leave?: true }> {
  // With tell false the error still reaches the draft, but no toast is shown.
  const failed = (startError: string, tell = true) => ({
    step: () => ({ loading: false, startError }),
    toast: tell ? startError : undefined,
  });
  // A return reads its source through the channel of the kind it is made against, so a sale return
  // uses that of the sale. The other modes, conversion included, use the channel of the form's own
  // type.
  const { getChannel } = txnFormKind(start.mode === 'return' ? returnedType(txnType) : txnType);
  try {
    const detail = accepted(await borvik.db[getChannel](start.txnId));
    const source = detail.header;
    const refusal = startRefusal({ start, txnType }, source);
    if (refusal !== null || !source) return failed(refusal ?? '');
    // The source fits, but nothing of it is left to return, so besides the error the answer asks
    // the form to close.
    if (start.mode === 'return' && detail.leftToReturn && nothingLeft(detail.leftToReturn)) {
      return {
        ...failed(formText(isSale(source.txn_type) ? 'opening.invoiceReturned' : 'opening.billReturned')),
        leave: true,
      };
    }
    // Awaited only after the source has been accepted, so a refusal is told without waiting for
    // the lists.
    const [parties, items, taxCodes, unitCatalog] = await Promise.all([
      partyList.settled(),
      itemList.settled(),
      taxCodeList.settled(),
      unitList.settled(),
    ]);
    const arrival = { detail, parties, items: items.options, taxCodes, unitCatalog, read: settingValue };
    return { step: (draft) => withArrival(draft, source, arrival) };
  } catch (error) {
    // A duplicate or conversion gets a toast only for a Refused error; an edit or a return gets
    // one for any failure.
    const isPrefill = start.mode === 'duplicate' || start.mode === 'convert';
    const fallback = formText(start.mode === 'edit' ? 'opening.loadFailed' : 'opening.sourceFailed');
    return failed(ipcErrorMessage(error, fallback), !isPrefill || error instanceof Refused);
  }
}

/** The document of one form, started as its address says. */
export function useDraft(txnType: number, editId: number | undefined) {
  const start = useStart(txnType, editId);
  const navigate = useNavigate();
  const day = useFormCarry()?.date;
  const form = useForm({
    initial: () => {
      // Only a sale can start as a cash sale; for other types the remembered choice is not even
      // read.
      const cashSale = isSale(txnType) && readCashDefault(isOne(settingValue, TXN_FORM_SETTING_KEYS.defaultCashSale));
      return newDraft(txnType, start, settingValue, { cashSale, day });
    },
    onFailure: showToast.error,
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a form starts once
  useEffect(() => {
    // Once the form has closed, a late answer must neither change it nor show a toast nor navigate
    // away from the page that is open by then.
    let isOpen = true;
    if (start.mode !== 'blank') {
      void loadStart(txnType, start).then(({ step, toast, leave }) => {
        if (!isOpen) return;
        form.change(step);
        if (toast) showToast.error(toast);
        if (leave) canGoBack(getHistoryPosition()) ? navigate(-1) : navigate(txnFormKind(txnType).listRoute);
      });
    }
    return () => {
      isOpen = false;
    };
  }, []);

  return form;
}
