/*
 * Turns a stored document into the part of a draft that changes when the form shows it.
 * withArrival chooses by the start mode between an edit, a copy or conversion, and a return. All
 * three first have body read the party, lines, stock and footer, and then lay their own header,
 * rows or footer over that result, so a later spread wins over an earlier one. startRefusal judges
 * such a start from the header alone.
 */
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { type UnitCatalog, unitOptions, unitStateOf } from '@renderer/foundation/transactions/line-units';
import type { PartyOption } from '@renderer/parties/party-options';
import { toNum } from '@shared/format/lenient-numbers';
import type { TxnDetail, TxnRow } from '@shared/ipc/operations/documents';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import { PURCHASE_SIDE } from '@shared/items/stock-directions';
import { isWalkIn } from '@shared/parties/walk-in';
import { isOne, type SettingReader } from '@shared/settings/stored-settings';
import {
  type FooterLoadOptions,
  footerStateFromHeader,
  savedSubTotal,
  type TxnFooterState,
  withholdsTax,
} from '../amounts/footer-state';
import { TAX_INCLUSIVE, type TxnLineRow } from '../amounts/line-row';
import { formText } from '../form-texts';
import { convertTaxInclusive } from '../kinds/field-settings';
import { TXN_FORM_KINDS } from '../kinds/form-kinds';
import { txnLineItemSettings } from '../kinds/line-columns';
import { TXN_FORM_SETTING_KEYS as KEYS } from '../kinds/setting-keys';
import { headerFromSaved, savedFieldsOf } from '../record/header-state';
import { savedLineRows, savedStockByItem } from '../record/saved-lines';
import type { TxnDraft } from './draft';
import { footerLeft, rowsLeft } from './left-to-return';
import { prefillRefusal, returnReferenceOf, returnSourceRefusal, returnSourceStart, txnPrefill } from './sources';

/** A stored document with all that it takes to show it, so that it enters the form in one step. */
export interface Arrival {
  detail: TxnDetail;
  parties: readonly PartyOption[];
  items: readonly ItemOption[];
  taxCodes: readonly TaxCodeOption[];
  unitCatalog: UnitCatalog;
  read: SettingReader;
}

/** Why the form cannot start from this document, or null when it can. */
export function startRefusal(
  { start, txnType }: Pick<TxnDraft, 'start' | 'txnType'>,
  header: TxnRow | null,
): string | null {
  if (start.mode === 'return') return returnSourceRefusal(header, txnType);
  if (start.mode === 'duplicate' || start.mode === 'convert') return prefillRefusal(start.mode, header, txnType);
  // A missing header and a type that is no key of TXN_FORM_KINDS get the same text.
  return header && header.txn_type in TXN_FORM_KINDS ? null : formText('opening.notFound');
}

/** The party, the lines and the footer. */
function body(
  source: TxnRow,
  arrival: Arrival,
  txnType: number,
  taxInclusive: boolean,
  footer: FooterLoadOptions = {},
) {
  const { detail, parties, read, ...lists } = arrival;
  const lines = detail.lineItems;
  // Settings are read for the type that the form will have, which in a conversion or a return is
  // not the type of the source.
  const unitColumn = txnLineItemSettings(txnType, read).unit;
  return {
    loading: false,
    txnType,
    taxInclusive,
    party: parties.find(({ id }) => id === source.txn_name_id) ?? null,
    links: [],
    rows: savedLineRows(lines, { ...lists, txnType, taxInclusive, unitColumn }),
    savedStock: savedStockByItem(lines),
    footer: footerStateFromHeader(source, { lines, ...footer }),
  };
}

/**
 * Of the three paths this one alone sets `saved`. The save rules lean on it: without it an edit is
 * refused as not loaded, and the balance of the party is taken as not yet holding this document.
 */
function edited(source: TxnRow, arrival: Arrival): Partial<TxnDraft> {
  const whole = body(source, arrival, source.txn_type, source.txn_tax_inclusive === TAX_INCLUSIVE);
  // Whoever left a walk-in customer owing, or took a part of a bill, has said so.
  const isPart = Boolean(source.txn_cash_amount) || isWalkIn(whole.party?.name);
  // With 60 paid and 40 open the received amount counts as typed, and so it does for a walk-in who
  // paid 0 of 100. Without the flag isPaidInFull would take that walk-in's bill as settled.
  // Another party with nothing paid, or a bill with nothing open, leaves it false.
  return {
    ...whole,
    footer: { ...whole.footer, receivedTyped: Boolean(source.txn_balance_amount) && isPart },
    header: headerFromSaved(source, 'edit', arrival.detail.extras),
    savedFields: savedFieldsOf(source, 'edit'),
    saved: source,
  };
}

/** The same goods come again in another batch, though in their old size and at their old MRP. */
function withoutOldBatch(row: TxnLineRow): TxnLineRow {
  const { batchNumber, expiryDate, mfgDate } = row.batch ?? {};
  return batchNumber || expiryDate || mfgDate ? { ...row, batch: undefined } : row;
}

/** New goods are counted in the packs that their item has today: 120 pieces are ten boxes of twelve, and were twelve of ten. */
const inPacksOfToday =
  (txnType: number, { items, unitCatalog }: Arrival) =>
  (row: TxnLineRow): TxnLineRow => {
    const item = items.find(({ id }) => id === row.itemId);
    const option = unitOptions(item, null, txnType, unitCatalog).find(({ value }) => value === row.unitId);
    const unit = unitStateOf(option, unitCatalog);
    // A unit without a rate is not laid over the row, which then keeps the unit and rate it was
    // stored with.
    return unit.unitRate ? { ...row, ...unit } : row;
  };

function prefilled(
  source: TxnRow,
  arrival: Arrival,
  txnType: number,
  mode: 'duplicate' | 'convert',
): Partial<TxnDraft> {
  const prefill = txnPrefill(mode, source);
  // The setting of the new type steps in just when the prefill leaves the tax mode undefined; a
  // false from the prefill stands.
  const { taxInclusive = convertTaxInclusive(txnType, arrival.read) } = prefill;
  const roundOffOn = mode === 'duplicate' ? isOne(arrival.read, KEYS.roundOff) : undefined;
  // Nothing has been paid on the new document yet, whatever the source had received.
  const whole = body(source, arrival, txnType, taxInclusive, { received: 0, roundOffOn });
  const rows = whole.rows.map(inPacksOfToday(txnType, arrival));
  // Dropping batches is for a repeated purchase. A conversion keeps them, since it is about the
  // same goods.
  const isNewDelivery = mode === 'duplicate' && PURCHASE_SIDE.includes(txnType);
  return {
    ...whole,
    rows: isNewDelivery ? rows.map(withoutOldBatch) : rows,
    header: headerFromSaved(source, mode, arrival.detail.extras),
    savedFields: savedFieldsOf(source, mode),
    prefill,
  };
}

/**
 * Unlike the other two paths this one starts from the header that the draft has already, and
 * replaces in it just what the source decides.
 */
function returned(source: TxnRow, arrival: Arrival, { txnType, header }: TxnDraft): Partial<TxnDraft> {
  const whole = body(source, arrival, txnType, convertTaxInclusive(txnType, arrival.read));
  const { lineItems, leftToReturn: left } = arrival.detail;
  // `received` is split off because it belongs in the footer as text, while the other payment
  // fields go into the header.
  const { received, ...payment } = returnSourceStart(source, isOne(arrival.read, KEYS.billToBill), left?.paid);
  const reference = returnReferenceOf(source);
  // The supplier takes back what he was owed, which under reverse charge held no tax.
  const reverseCharge = source.txn_reverse_charge === 1;
  // An overpaid source with a balance of -20 counts as 0 still owed. The line amounts kept beside
  // the charges are the saved subtotal of the whole source; footerLeft replaces them with those of
  // the remaining rows.
  const refunding: TxnFooterState = {
    ...whole.footer,
    received: received ? String(received) : '',
    isRefund: true,
    stillOwed: Math.max(toNum(source.txn_current_balance), 0),
    chargesOf: { lineAmounts: savedSubTotal(source, lineItems), typed: [false, false, false] },
  };
  const scopeOf = ({ itemId }: TxnLineRow) => ({
    item: arrival.items.find(({ id }) => id === itemId),
    txnType,
    catalog: arrival.unitCatalog,
  });
  // The rows must be cut down before the footer, because footerLeft works out its totals from the
  // rows it is given.
  const rows = left ? rowsLeft(whole.rows, left, scopeOf) : whole.rows;
  // This decides how footerLeft turns money credited earlier into a discount: at 18 percent tax a
  // gap of 118 becomes a discount of 100, but stays 118 when the tax is withheld.
  const options = { taxWithheld: withholdsTax(txnType, reverseCharge) };
  const footer = left ? footerLeft(refunding, rows, left, options) : refunding;
  // The saved discount is taken from the finished footer, since footerLeft may have replaced the
  // one that the source had.
  return {
    ...whole,
    rows,
    footer,
    header: {
      ...header,
      ...payment,
      description: source.txn_description ?? '',
      billingAddress: source.txn_billing_address ?? '',
      shippingAddress: source.txn_shipping_address ?? '',
      reverseCharge,
      // Goods go back to the firm that sold or bought them.
      firmId: source.txn_firm_id || null,
      returnRefNumber: reference.refNumber,
      returnRefDate: reference.date,
    },
    savedFields: { ...savedFieldsOf(source, 'convert'), discountAmount: toNum(footer.discount.amount) },
    returnOfTxnId: source.txn_id,
  };
}

/**
 * Gives just the fields to lay over the draft. Any mode besides duplicate, convert and return is
 * treated as an edit.
 */
export function withArrival(draft: TxnDraft, source: TxnRow, arrival: Arrival): Partial<TxnDraft> {
  const { mode } = draft.start;
  if (mode === 'duplicate' || mode === 'convert') return prefilled(source, arrival, draft.txnType, mode);
  return mode === 'return' ? returned(source, arrival, draft) : edited(source, arrival);
}
