/*
 * Builds the state of one expense or other income form, whichever kind it is given. An inner hook
 * decides whether the draft starts blank, from the entry under edit or from a copy, and the
 * exported hook adds what follows from that draft: visible fields, line columns, counted rows and
 * footer figures. The draft is the one state that changes; the rest is worked out again at each
 * render, and the footer writes its edits back into the draft. The save hook takes the resulting
 * model whole.
 */
import { borvik } from '@renderer/bridge';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { settingValue, useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { useTxnFooter } from '@renderer/transactions/footer/use-txn-footer';
import { PREFILL_PARAM, useOneShotQueryId } from '@renderer/transactions/form/one-shot-query';
import { txnTransactionSettings } from '@renderer/transactions/kinds/field-settings';
import { txnLineItemSettings } from '@renderer/transactions/kinds/line-columns';
import { TXN_FORM_SETTING_KEYS as KEYS } from '@renderer/transactions/kinds/setting-keys';
import { taxCodeList } from '@renderer/transactions/lookups/lookups';
import { useSharedList } from '@renderer/transactions/lookups/shared-list';
import { compareNames } from '@shared/format/compare-texts';
import type { ExpenseIncomeRecord } from '@shared/ipc/operations/expenses';
import { getter, isOne, type SettingReader } from '@shared/settings/stored-settings';
import { ENTRY_KINDS, type EntryKind, useExpenseTexts, useKindNames, useKindRights } from '../kinds';
import { isUsedRow, toExpenseItemOption } from '../lines/expense-lines';
import { totalIsTyped } from '../lines/typed-total';
import { editedDraft, expenseDuplicateOf, newExpenseDraft } from './draft';

export const roundOffOn = (): boolean => isOne(settingValue, KEYS.roundOff);

const loadCategories = async (kind: EntryKind) => accepted(await borvik.db[ENTRY_KINDS[kind].categoryOptions]());

async function loadItems(kind: EntryKind) {
  const rows = accepted(await borvik.db[ENTRY_KINDS[kind].items]());
  // The names are put in order after mapping, on a new array, so the rows of the reply stay as
  // they came.
  return rows.map(toExpenseItemOption).sort((one, other) => compareNames(one.itemName, other.itemName));
}

/** The fields and line columns that are shown. An amount that was saved keeps its field. */
function expenseFormSettings(
  kind: EntryKind,
  withTax: boolean,
  editing: boolean,
  saved: Partial<ExpenseIncomeRecord>,
  read: SettingReader,
) {
  const { txnType } = ENTRY_KINDS[kind];
  // The tax switch of the draft reaches both calls, so turning tax on or off in the form can
  // change its fields and its columns at once. The saved entry has a say in the fields only.
  return {
    fields: txnTransactionSettings(txnType, editing, saved, read, withTax).fieldsVisibility,
    cols: txnLineItemSettings(txnType, read, withTax),
  };
}

/** A new entry, a saved one, or the copy of a saved one. */
function useDraft(kind: EntryKind, editId: number | undefined, notFound: string) {
  const duplicateOf = useOneShotQueryId(PREFILL_PARAM.duplicate);
  const givenCategory = useOneShotQueryId('categoryId');
  // The edited entry goes before a copy: with editId 12 the source is 12, with only a duplicate id
  // 7 it is 7, and with neither nothing is loaded.
  const sourceId = editId ?? duplicateOf;

  const read = async (id: number) => {
    // Converting the record reads the tax codes without waiting, so they have to be settled before
    // this returns.
    const [answer] = await Promise.all([borvik.db[ENTRY_KINDS[kind].load](id), taxCodeList.settled()]);
    const record = accepted(answer);
    if (!record) throw new Error(notFound);
    return record;
  };
  // A copy that cannot be read leaves a new entry, which overwrites nothing.
  const readOriginal = (id: number) =>
    read(id).catch((error) => {
      showToast.error(ipcErrorMessage(error, notFound));
      return undefined;
    });

  const form = useForm({
    // A given category counts only when nothing is to be loaded; a source brings its own.
    initial: () => newExpenseDraft(roundOffOn(), sourceId === undefined ? givenCategory : 0),
    stored:
      sourceId === undefined
        ? undefined
        : {
            id: sourceId,
            // The error of an edit goes on to the form. A blank draft in its place would be saved
            // under the stored id and replace that entry.
            load: () => (editId === undefined ? readOriginal(sourceId) : read(sourceId)),
            toValues(record) {
              // Only a copy gets here without a record, because reading for an edit throws when
              // there is none.
              if (!record) return newExpenseDraft(roundOffOn());
              return (editId === undefined ? expenseDuplicateOf : editedDraft)(record, taxCodeList.get().value);
            },
            failed: notFound,
          },
    onFailure: showToast.error,
  });
  return {
    ...form,
    /** Of a category that is given or stands there, the amount is typed next: the rent of this month, a correction. */
    startsIn: sourceId === undefined && givenCategory === undefined ? 'category' : 'amount',
  };
}

/** The entry of one form, with all that follows from it, the settings and the user's rights. */
export function useExpenseForm(kind: EntryKind, editId: number | undefined) {
  const t = useExpenseTexts();
  const { name } = useKindNames(kind);
  const settings = useSettingsSnapshot();
  const read = getter(settings);
  const { ready, allowed: may } = useKindRights(kind);
  // Asked before the entry, which waits for the rates of its lines.
  const taxCodes = useSharedList(taxCodeList).value;
  const categories = useRows(() => loadCategories(kind), t('form.categoriesFailed'));
  const items = useRows(() => loadItems(kind), '');

  const { values: draft, ...form } = useDraft(kind, editId, t('form.notFound', { name }));
  const { record, change } = form;
  const editing = editId !== undefined;
  const { fields, cols } = expenseFormSettings(kind, draft.withTax, editing, record ?? {}, read);
  // Saved lines stay visible after the setting is turned off: an entry with two lines still shows
  // them, one without lines shows only its amount.
  const lineItems = fields.lineItems || Boolean(record?.lines.length);
  // Hidden lines count for nothing, neither in the footer nor in the payload.
  const usedRows = lineItems ? draft.rows.filter(isUsedRow) : [];
  const footer = useTxnFooter({
    state: draft.footer,
    // Merges into the footer that is current when the change is applied, so two quick patches do
    // not undo each other.
    onChange: (patch) => change(({ footer }) => ({ footer: { ...footer, ...patch } })),
    rows: usedRows,
    paidInFull: !draft.withTax,
  });

  // Until the rights are known the form is not read-only; after that an edit needs the right to
  // modify and any other entry the right to add. The saved line count is 0 for a new entry and for
  // a copy.
  return {
    ...form,
    kind,
    name,
    editId,
    editing,
    draft,
    may,
    readOnly: ready && !(editing ? may.modify : may.add),
    fields,
    cols,
    itemwiseTax: isOne(read, KEYS.itemwiseTax),
    multiFirm: isOne(read, KEYS.multiFirm),
    lineItems,
    usedRows,
    isTyped: !lineItems || totalIsTyped(draft),
    savedLineCount: (editing && record?.lines.length) || 0,
    footer,
    taxCodes,
    categories,
    items,
  };
}

export type ExpenseFormModel = ReturnType<typeof useExpenseForm>;
