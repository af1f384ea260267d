/*
 * Takes a document from a save button to the next page. An attempt first looks for refusals, then
 * for an open question, and only then builds the payload, sends it and leaves by the chosen
 * action. A question ends the attempt, and a yes starts a new one from the top, so refusals are
 * checked again. Presses made while lines, picture, firm or number are still awaited go through
 * useHeldSave.
 */
import { borvik } from '@renderer/bridge';
import { useToday } from '@renderer/foundation/dates/today';
import { FormTabContext, useFormExit } from '@renderer/foundation/forms/form-exit';
import { useHeldSave } from '@renderer/foundation/forms/use-held-save';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { returnToField } from '@renderer/foundation/page/left-field';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { passcodeArg } from '@renderer/foundation/transactions/passcode';
import { useTxnPasscode } from '@renderer/foundation/transactions/passcode-prompt';
import { txnPartyRef } from '@renderer/parties/party-options';
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { use, useState } from 'react';
import { flushSync } from 'react-dom';
import { useNavigate } from 'react-router';
import { useFormTexts } from '../form-texts';
import { previewAfterSave } from '../kinds/field-settings';
import { isSale } from '../kinds/form-kinds';
import { refreshLookups } from '../lookups/lookups';
import { renewSuggestedNumbers } from '../numbering/use-txn-numbering';
import { buildTxnSavePayload } from '../record/save-payload';
import { LowStockConfirmDialog } from './low-stock-confirm-dialog';
import { rememberCashSale } from './remembered';
import { previewAddress, type SaveAction, saveRefusal } from './save-rules';
import { UntrackedConfirmDialog } from './untracked-confirm-dialog';
import { type SaveQuestion, useSaveQuestions } from './use-save-questions';
import type { TxnFormModel } from './use-txn-form';

/**
 * The draft is spread first, so the entries below it win over draft fields of the same name. A
 * document without a party is sent under the cash sale party.
 */
const payloadOf = ({ draft, editId, fields, footer, numbering, more, udfFields, savedFirmId }: TxnFormModel) =>
  buildTxnSavePayload({
    ...draft,
    editId,
    fields,
    footer: footer.savePayload,
    party: draft.party ? txnPartyRef(draft.party) : { newPartyName: CASH_SALE_PARTY },
    refNumber: numbering.refNumber,
    prefixId: numbering.prefixId,
    firmId: savedFirmId,
    udfFields,
    shown: { ...more.shown, image: fields.image },
    convertFromTxnId: draft.prefill?.mode === 'convert' ? draft.prefill.sourceId : undefined,
    returnOfTxnId: draft.returnOfTxnId ?? undefined,
    links: draft.links,
    advance: draft.prefill?.advance,
  });

function useLeaveSaved({ draft, editId, kind, more, read }: TxnFormModel) {
  const exit = useFormExit();
  const tab = use(FormTabContext);
  const navigate = useNavigate();
  const today = useToday();
  return (action: SaveAction, txnId: number) => {
    const { txnType, header, prefill } = draft;
    // A copy counts only while its field is shown; 0 stands for none and is passed to the exit as
    // undefined.
    const copy = more.shown.copy ? draft.copy : 0;
    const to = previewAddress(txnType, txnId, action, copy);
    const hasOtherTabs = tab?.hasOtherTabs();
    // A form that opens alone reads the lists anew anyway.
    if (hasOtherTabs) {
      refreshLookups();
      renewSuggestedNumbers();
    }
    // A day that the user chose goes on to the next document; today's would be yesterday's by tomorrow.
    const carry = header.date === today ? undefined : { date: header.date };
    if (action === 'new') return exit({ kind: 'new', to: kind.newRoute, carry });
    // The list follows only when no preview is due; otherwise this action goes on to the preview
    // below, as 'print' and 'eway' do.
    if (action === 'list' && !previewAfterSave(txnType, editId !== undefined, prefill?.mode === 'convert', read)) {
      return exit({ kind: 'list', to: kind.listRoute });
    }
    exit({ kind: 'preview', to, txnId, print: action === 'print', copy: copy || undefined });
    // The e-way bill is made on the preview's own page, and going there gives up the other tabs.
    if (action === 'eway' && hasOtherTabs) requestLeave(() => navigate(to));
  };
}

/** From the press of a save button to the page that follows. */
export function useTxnSave(form: TxnFormModel, onRefused: (refusal: string) => void) {
  const t = useFormTexts();
  const { withPasscode, dialog: passcodePrompt } = useTxnPasscode();
  const openQuestion = useSaveQuestions(form);
  const leave = useLeaveSaved(form);
  // The action is kept with the question, so that a yes goes on with the button that was pressed.
  const [asked, setAsked] = useState<SaveQuestion & { action: SaveAction }>();
  // The form stays a moment longer, while the next page is read.
  const [isSaved, setSaved] = useState(false);

  const save = (action: SaveAction, answered?: SaveQuestion['about']) =>
    form.save(t('save.failed'), async ({ txnType, cashSale }) => {
      // The form is still there for a moment after a successful save, and another press would send
      // the same document again.
      if (isSaved) return false;
      const { draft, may, fields, unitsFailed, footer } = form;
      const refusal = saveRefusal(draft, { maySave: may.save, fields, unitsFailed, ...footer.totals });
      if (refusal) {
        onRefused(refusal);
        return form.hold(t(refusal));
      }
      const question = await openQuestion(answered);
      // Returning false ends this attempt without saving; answer starts the next one.
      if (question) {
        setAsked({ ...question, action });
        return false;
      }
      const payload = payloadOf(form);
      const reply = await withPasscode(
        (passcode) => borvik.db[form.kind.saveChannel]({ ...payload, ...passcodeArg(passcode) }),
        'save',
      );
      // A null reply means that nothing was saved: the form stays as it is, without a message.
      if (reply === null) return false;
      const { txnId } = accepted(reply);
      // Never set back, so the form stays closed to further saves until it is left.
      setSaved(true);
      // Only a new sale updates the remembered choice; editing an old one leaves it alone.
      if (isSale(txnType) && !form.editId) rememberCashSale(cashSale);
      showToast.success(t('save.saved', { name: form.title }));
      leave(action, txnId);
    });

  const { linesWaiting, pictureWaiting } = form.draft;
  const [saveWhenReady, isHeld] = useHeldSave<SaveAction>(
    linesWaiting || pictureWaiting || form.isFirmWaiting || form.numbering.isWaiting,
    save,
  );

  // A yes to 'tracking' saves again and may still meet the stock question, while a yes to 'stock'
  // skips both. A no to 'tracking' is passed on as a refusal, and a no to 'stock' puts the user
  // back in the field left before. The variable asked still holds the question after flushSync,
  // because it belongs to the render that made this function.
  const answer = (goOn: boolean) => {
    // The closing question hands the focus back to the button, which must come before it moves to what is to be mended.
    flushSync(() => setAsked(undefined));
    if (goOn && asked) void save(asked.action, asked.about);
    else if (asked?.about === 'tracking') onRefused('save.untracked');
    else returnToField();
  };

  return {
    save: saveWhenReady,
    saving: form.saving || isSaved,
    /** What is scanned meanwhile is no part of this document. */
    isEnding: isHeld || form.saving || isSaved || asked !== undefined,
    dialogs: (
      <>
        <UntrackedConfirmDialog items={asked?.about === 'tracking' ? asked.items : undefined} onClose={answer} />
        <LowStockConfirmDialog ask={asked?.about === 'stock' ? asked.warning : undefined} onClose={answer} />
        {passcodePrompt}
      </>
    ),
  };
}
