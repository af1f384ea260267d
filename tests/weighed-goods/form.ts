import { borvik } from '@renderer/bridge';
import { NumericFilters, readNumber } from '@renderer/foundation/forms/numeric-filters';
import { accepted } from '@renderer/foundation/requests/failures';
import { reloadUtilitySettings } from '@renderer/foundation/settings/load-settings';
import { settingValue } from '@renderer/foundation/settings/snapshot';
import { manualPrice, typedDiscount } from '@renderer/foundation/transactions/pricing-basics';
import { txnPartyRef } from '@renderer/parties/party-options';
import { footerSavePayload, footerTotals } from '@renderer/transactions/amounts/footer-state';
import { changeFooter, changeHeader, editIdOf, newDraft, type TxnStart } from '@renderer/transactions/form/draft';
import { withArrival } from '@renderer/transactions/form/loaded-draft';
import { lowStockCheck } from '@renderer/transactions/form/low-stock';
import { addsBackOld, saveRefusal } from '@renderer/transactions/form/save-rules';
import { txnTransactionSettings } from '@renderer/transactions/kinds/field-settings';
import { txnFormKind } from '@renderer/transactions/kinds/form-kinds';
import { createLineEditor } from '@renderer/transactions/lines/rules/line-editor';
import { taxRateOf } from '@renderer/transactions/lines/rules/new-lines';
import { withLineUnit } from '@renderer/transactions/lines/rules/unit-changes';
import { itemList, partyList, taxCodeList, unitList } from '@renderer/transactions/lookups/lookups';
import { buildTxnSavePayload } from '@renderer/transactions/record/save-payload';
import { trackingConfig } from '@shared/items/tracking';

/** What the user does in the cells of a line, in this order. */
export interface Typed {
  quantity?: number;
  freeQuantity?: number;
  unitId?: number;
  price?: number;
  discountPercent?: number;
  taxId?: number;
}

const NO_TRACKING = trackingConfig({});
const NO_EXTRAS = { placeOfSupply: false, ewayBill: false, transport: false, image: false };

/** The form of a document without its page: what its fields and buttons call, for whoever asks the core without a window. */
export async function openForm(
  txnType: number,
  partyId: number,
  { from = txnType, ...start }: TxnStart & { from?: number } = { mode: 'blank' },
) {
  await reloadUtilitySettings();
  const lists = [itemList.reload(), partyList.reload(), taxCodeList.reload(), unitList.reload()] as const;
  const [{ options: items }, parties, taxCodes, unitCatalog] = await Promise.all(lists);
  let draft = newDraft(txnType, start, settingValue);
  draft.party = parties.find(({ id }) => id === partyId)!;
  if (start.mode !== 'blank') {
    const detail = accepted(await borvik.db[txnFormKind(from).getChannel](start.txnId));
    const arrival = { detail, parties, items, taxCodes, unitCatalog, read: settingValue };
    draft = { ...draft, ...withArrival(draft, detail.header!, arrival) };
  }
  const editor = createLineEditor({
    rows: draft.rows,
    onRowsChange: (rows) => {
      draft = { ...draft, rows };
    },
    txnType,
    date: draft.header.date,
    taxInclusive: draft.taxInclusive,
    taxCodes,
    itemsById: new Map(items.map((item) => [item.id, item])),
    catalog: unitCatalog,
    tracking: NO_TRACKING,
    ask: () => {},
    unitColumn: true,
    cessColumn: false,
    wholesaleOn: false,
    settings: { partyWiseRate: false, itemwiseTax: true, itemwiseDiscount: true },
  });

  const typedQuantity = (figure: number): number => {
    const { figure: read, problem } = readNumber(String(figure), NumericFilters.quantity());
    if (problem) throw new Error(`${figure}: ${problem}`);
    return Number(read);
  };
  const editId = editIdOf(draft);
  const settings = txnTransactionSettings(txnType, editId !== undefined, draft.savedFields, settingValue);
  const fields = settings.fieldsVisibility;
  const totals = () => footerTotals(draft.rows, draft.footer, { noPayment: !fields.paymentType });

  return {
    rows: () => draft.rows,
    totals,
    taxInclusive: draft.taxInclusive,

    /** Answers the place of the new line. */
    add: (itemId: number): number => editor.add(items.find(({ id }) => id === itemId)!),

    type(index: number, typed: Typed): void {
      const { id } = draft.rows[index]!;
      for (const field of ['quantity', 'freeQuantity'] as const)
        if (typed[field] !== undefined) editor.patch(id, { [field]: typedQuantity(typed[field]) });
      const { unitId, price, discountPercent, taxId } = typed;
      if (unitId) editor.change(id, (row, scope) => withLineUnit(row, unitId, scope));
      if (price) editor.patch(id, manualPrice({ rate: price }));
      if (discountPercent) editor.patch(id, typedDiscount(draft.rows[index]!, { discountPercent }));
      if (taxId) editor.patch(id, { taxId, taxRate: taxRateOf(taxCodes, taxId) });
      editor.finish();
    },

    /** Whether the goods are said to run out. */
    warnsOfStock: (): boolean =>
      lowStockCheck({
        rows: draft.rows,
        items,
        addedBack: addsBackOld(draft) ? draft.savedStock : undefined,
        tracking: NO_TRACKING,
      }) !== undefined,

    payAllOn(day: string): void {
      const received = String(totals().grandTotal);
      draft = { ...draft, ...changeFooter({ received, receivedTyped: true })(draft) };
      draft = { ...draft, ...changeHeader({ date: day, dueDate: day })(draft) };
    },

    /** Answers the document's id. */
    async save(): Promise<number> {
      const refusal = saveRefusal(draft, { maySave: true, fields, unitsFailed: false, ...totals() });
      if (refusal) throw new Error(refusal);
      const payload = buildTxnSavePayload({
        ...draft,
        editId,
        fields,
        footer: footerSavePayload(totals(), draft.footer),
        party: txnPartyRef(draft.party!),
        refNumber: draft.saved?.txn_ref_number_char ?? '',
        prefixId: draft.saved?.txn_prefix_id ?? null,
        firmId: null,
        shown: NO_EXTRAS,
        convertFromTxnId: draft.prefill?.mode === 'convert' ? draft.prefill.sourceId : undefined,
        returnOfTxnId: draft.returnOfTxnId ?? undefined,
      });
      return accepted(await borvik.db[txnFormKind(txnType).saveChannel](payload)).txnId;
    },
  };
}

export type Form = Awaited<ReturnType<typeof openForm>>;
