/*
 * Takes a form from the press of a save button to the stored entry and the next page. The checks
 * run first and stop at the first refusal, which marks the value to mend. Only then is a typed
 * category created, so a refused save leaves no category behind, and the payload is sent with a
 * passcode where one is given. The same payload builder serves the amount checks and the sending,
 * so both judge the same figures. Once stored, the form is locked until the next page replaces it.
 */
import { borvik } from '@renderer/bridge';
import { FormTabContext, useFormExit } from '@renderer/foundation/forms/form-exit';
import { useHeldSave } from '@renderer/foundation/forms/use-held-save';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { passcodeArg } from '@renderer/foundation/transactions/passcode';
import { useTxnPasscode } from '@renderer/foundation/transactions/passcode-prompt';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { pickedPartyId } from '@renderer/parties/party-options';
import { refreshLookups } from '@renderer/transactions/lookups/lookups';
import { formatCurrency } from '@shared/format/currency';
import { toNum } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import { type CategoryOption, EXPENSE_TYPE_INDIRECT } from '@shared/ipc/operations/expenses';
import { AMOUNT_TOLERANCE } from '@shared/vocabulary/statuses';
import { use, useState } from 'react';
import { ENTRY_KINDS, newTxnRoute, useExpenseTexts } from '../kinds';
import { namesItem } from '../lines/expense-lines';
import { rememberNewTxn, rememberOpenedTxn } from '../list/use-screen';
import { isSameName } from '../names';
import { buildExpenseSavePayload, footerTaxRefused } from './save-payload';
import type { ExpenseFormModel } from './use-expense-form';

export type ExpenseSaveAction = 'list' | 'preview' | 'print' | 'new';

/** The value that a refused save marks. A discount, a tax and what is paid stand in the footer. */
const VALUE_TO_MEND: Readonly<Record<string, 'rows' | 'amount' | 'party' | 'categoryId' | 'footer'>> = {
  'form.noItemName': 'rows',
  'form.noSuchItem': 'rows',
  'form.badAmount': 'amount',
  'form.noParty': 'party',
  'expense.noCategory': 'categoryId',
  'income.noCategory': 'categoryId',
  'form.discountTooHigh': 'footer',
  'form.noTaxRate': 'footer',
  'form.overpaid': 'footer',
  'form.settledLater': 'footer',
};

/**
 * The category is an argument because the form is the one of the render in which save was pressed:
 * its draft still lacks the id of a category created since.
 */
function payloadOf(form: ExpenseFormModel, categoryId: number) {
  const { draft, fields, footer, record } = form;
  // Later keys win. Both the form and the draft have a footer, and the save payload of the footer
  // replaces them. A party that is not picked is sent as 0, and the saved time and image go along
  // only with an edit, so a copy does not take them over.
  return buildExpenseSavePayload({
    ...form,
    ...draft,
    txnId: form.editId,
    header: { ...draft, categoryId, partyId: pickedPartyId(draft.party) ?? 0 },
    timeShown: fields.transactionTime,
    refShown: fields.invoiceNo,
    footer: footer.savePayload,
    amount: toNum(draft.amount),
    paid: toNum(draft.footer.received),
    taxPercent: footer.totals.taxPercent,
    savedTaxId: record?.taxId,
    savedTime: form.editing ? record?.txnTime : undefined,
    savedImage: form.editing ? record?.image : undefined,
  });
}

/** The key of the first thing that keeps the entry from being saved. */
function saveRefusal(form: ExpenseFormModel): string | undefined {
  const { kind, draft, usedRows, isTyped, footer, taxCodes } = form;
  // Without used rows this passes, as an entry with a typed amount needs no items.
  if (!usedRows.every(namesItem)) return 'form.noItemName';
  // An item id of 0 means a name that is not in the list yet. Saving an expense would create it,
  // which takes the right to add items.
  if (kind === 'expense' && !form.may.itemAdd && usedRows.some(({ itemId }) => itemId === 0)) return 'form.noSuchItem';
  // Discount and tax are checked only when the total comes from the lines; a typed amount skips
  // both checks.
  if (!isTyped && footer.totals.discountTooHigh) return 'form.discountTooHigh';
  if (!isTyped && footerTaxRefused(footer.totals.taxPercent, footer.totals.invoiceTax, taxCodes))
    return 'form.noTaxRate';
  if (draft.withTax && pickedPartyId(draft.party) === null) return 'form.noParty';
  if (!draft.categoryId && !draft.categoryText.trim()) return `${kind}.noCategory`;
  // The category may still be 0 here, which does no harm: only the two amounts are used.
  const { amount, balanceAmount } = payloadOf(form, draft.categoryId);
  const unpaid = toNum(balanceAmount);
  // Both parts together must exceed zero. With 120 paid and -20 unpaid the sum is 100, so this
  // check passes and the next one refuses the entry as overpaid.
  if (amount + unpaid <= 0 && !cameToNothing(form)) return 'form.badAmount';
  if (unpaid < 0) return 'form.overpaid';
  // If 500 was left unpaid and 200 of it is still open, 300 has been settled since. The unpaid
  // part may then not fall below 300, apart from the tolerance.
  return unpaid < settledLater(form) - AMOUNT_TOLERANCE ? 'form.settledLater' : undefined;
}

/** An entry without an amount that is stored already may be corrected otherwise. */
const cameToNothing = ({ editing, record }: ExpenseFormModel): boolean =>
  editing && record !== undefined && record.amount + record.balanceAmount === 0;

/** How much of the edited entry was left to its party and has been settled by payments of their own. */
export const settledLater = ({ editing, record }: ExpenseFormModel): number =>
  editing && record ? withoutDust(record.balanceAmount - record.currentBalance) : 0;

/** The chosen category, or the typed one, which is created when there is none of its name. */
async function categoryForSave({ kind, draft, categories, change }: ExpenseFormModel): Promise<number> {
  if (draft.categoryId) return draft.categoryId;
  const name = draft.categoryText.trim();
  const among = (rows?: readonly CategoryOption[]) => rows?.find(({ fullName }) => isSameName(fullName, name))?.nameId;
  // A form in another tab may have created it since the list was read.
  const listed = among(categories.rows) ?? among(await categories.reload());
  if (listed) return listed;
  // An expense category is sent with its type, one of other income as a bare name.
  const category = kind === 'expense' ? ({ name, expenseType: EXPENSE_TYPE_INDIRECT } as const) : name;
  const { data: categoryId = 0 } = accepted(await borvik.db[ENTRY_KINDS[kind].saveCategory](category));
  // The list is read again before the draft points to the new id, so the id can be found in it.
  await categories.reload();
  // Keeps the new id in the draft. If the save stops after this, the next try uses it and does not
  // create the category again.
  change({ categoryId, categoryText: '' });
  return categoryId;
}

/** From the press of a save button to the page that follows. */
export function useExpenseSave(form: ExpenseFormModel) {
  const t = useExpenseTexts();
  const { kind, name } = form;
  const { withPasscode, dialog } = useTxnPasscode();
  const exit = useFormExit();
  const tab = use(FormTabContext);
  // The form stays a moment longer, while the next page is read.
  const [isSaved, setSaved] = useState(false);

  function leave(action: ExpenseSaveAction, txnId?: number) {
    // Other tabs and a following new form go on with the shared lists, which this save may have
    // made outdated.
    if (tab?.hasOtherTabs() || action === 'new') refreshLookups();
    if (action === 'new') return exit({ kind: 'new', to: newTxnRoute(kind) });
    // Without an id there is nothing to preview or print, so the list is shown.
    if (action === 'list' || !txnId) return exit({ kind: 'list', to: ENTRY_KINDS[kind].routes.list });
    const print = action === 'print';
    exit({ kind: 'preview', to: txnPreviewRoute(txnId, print ? 'print' : ''), txnId, print });
  }

  const save = (action: ExpenseSaveAction) =>
    form.save(t('form.saveFailed'), async () => {
      // The form is still on screen after a successful save, and a second press would store the
      // entry again.
      if (isSaved || form.readOnly) return false;
      // Each key this can return needs its place in the table of values to mend, since the lookup
      // below takes it for granted.
      const refusal = saveRefusal(form);
      if (refusal) {
        const settled = formatCurrency(settledLater(form));
        const text = t(refusal, { percent: form.footer.totals.taxPercent, settled });
        // Some texts are longer than their field.
        form.refuse({ [VALUE_TO_MEND[refusal]!]: text });
        return form.hold(text);
      }
      const payload = payloadOf(form, await categoryForSave(form));
      const reply = await withPasscode(
        (passcode) => borvik.db[ENTRY_KINDS[kind].save]({ ...payload, ...passcodeArg(passcode) }),
        'save',
      );
      // No reply means nothing was stored: the form stays open and can be saved again.
      if (reply === null) return false;
      const { data: newId } = accepted(reply);
      setSaved(true);
      if (newId && action !== 'new') (form.editing ? rememberOpenedTxn : rememberNewTxn)(kind, newId);
      showToast.success(t(form.editing ? 'form.updated' : 'form.saved', { name }));
      // An update may answer without an id; the id under edit then leads to the preview.
      leave(action, newId ?? form.editId);
    });

  const [handleSave] = useHeldSave(form.draft.pictureWaiting, save);
  // Stays true after success, so the buttons do not come back before the page changes.
  return { handleSave, saving: form.saving || isSaved, passcodePrompt: dialog };
}
