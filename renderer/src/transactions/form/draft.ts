/** The document in the form, and the steps that change it. Each step answers what changes. */

import { fromIsoDate, toIsoDate } from '@renderer/foundation/dates/iso-dates';
import { type PartyOption, pickedPartyId } from '@renderer/parties/party-options';
import type { TxnRow } from '@shared/ipc/operations/documents';
import type { PaymentTerm } from '@shared/ipc/operations/prefixes';
import { isOne, type SettingReader } from '@shared/settings/stored-settings';
import { newFooterState, type TxnFooterState } from '../amounts/footer-state';
import { isFilledRow, type TxnLineRow } from '../amounts/line-row';
import { convertTaxInclusive, type TxnFieldsVisibility, type TxnSavedFields } from '../kinds/field-settings';
import { TXN_FORM_SETTING_KEYS } from '../kinds/setting-keys';
import type { PickedLink } from '../links/link-choice';
import { newHeaderState, type TxnHeaderState } from '../record/header-state';
import type { SavedStock } from '../record/saved-lines';
import type { TxnPrefill } from './sources';

/** What a form is opened for: a stored document that is edited, copied, converted or returned against, or none. */
export type TxnStart = { mode: 'blank' } | { mode: 'edit' | 'duplicate' | 'convert' | 'return'; txnId: number };

export interface TxnDraft {
  txnType: number;
  start: TxnStart;
  /** The stored document of `start` has not arrived yet. */
  loading: boolean;
  /** Why it never will. */
  startError: string | null;

  party: PartyOption | null;
  cashSale: boolean;
  header: TxnHeaderState;
  rows: readonly TxnLineRow[];
  /** A new line has not got its party's rate or its batch yet. */
  linesWaiting: boolean;
  /** The chosen picture is still being read. */
  pictureWaiting: boolean;
  /** Goods stand in the quick entry that are not among the lines. */
  entryOpen: boolean;
  taxInclusive: boolean;
  footer: TxnFooterState;
  links: readonly PickedLink[];
  /** Which copy the preview shows; 0 for all. */
  copy: number;

  /** The edited document as it is stored. */
  saved: TxnRow | null;
  prefill: TxnPrefill | null;
  returnOfTxnId: number | null;
  savedFields: TxnSavedFields;
  savedStock: SavedStock;
}

export type DraftStep = (draft: TxnDraft) => Partial<TxnDraft>;

export function newDraft(
  txnType: number,
  start: TxnStart,
  read: SettingReader,
  options: { cashSale?: boolean; day?: unknown } = {},
): TxnDraft {
  return {
    txnType,
    start,
    loading: start.mode !== 'blank',
    startError: null,
    party: null,
    // A copy or a conversion starts on credit, or it would be saved as paid in full.
    cashSale: start.mode === 'blank' && Boolean(options.cashSale),
    header: newHeaderState({ day: options.day }),
    rows: [],
    linesWaiting: false,
    pictureWaiting: false,
    entryOpen: false,
    taxInclusive: convertTaxInclusive(txnType, read),
    footer: newFooterState(isOne(read, TXN_FORM_SETTING_KEYS.roundOff)),
    links: [],
    copy: 0,
    saved: null,
    prefill: null,
    returnOfTxnId: null,
    savedFields: {},
    savedStock: new Map(),
  };
}

export const editIdOf = ({ start }: Pick<TxnDraft, 'start'>): number | undefined =>
  start.mode === 'edit' ? start.txnId : undefined;

/** Nothing in it comes from a stored document. */
export const isFromScratch = ({ loading, start, prefill, returnOfTxnId }: TxnDraft): boolean =>
  !loading && start.mode !== 'edit' && !prefill && !returnOfTxnId;

export const changeHeader =
  (patch: Partial<TxnHeaderState>): DraftStep =>
  ({ header }) => ({ header: { ...header, ...patch } });

export const changeFooter =
  (patch: Partial<TxnFooterState>): DraftStep =>
  ({ footer }) => ({ footer: { ...footer, ...patch } });

/**
 * The user's own choice of a party, which brings its name and addresses along. They leave with it: otherwise the bill would
 * be made out to somebody who was chosen first and has nothing to do with it. So does the billing name of a copied bill.
 */
export const pickParty =
  (party: PartyOption | null, nameShown: boolean): DraftStep =>
  ({ header, cashSale, links, party: before, prefill }) => {
    const bringsNone = party === null || party.isNew;
    const withoutBefore = (text: string, ...brought: (string | null | undefined)[]) =>
      brought.includes(text) ? '' : text;
    const displayName = withoutBefore(header.displayName, before?.name, prefill?.billingName);
    const takesName = party && !party.isNew && (cashSale || nameShown || header.displayName !== '');
    return {
      party,
      // Links hold between the transactions of one party only.
      links: pickedPartyId(party) === pickedPartyId(before) ? links : [],
      header: {
        ...header,
        displayName: takesName ? party.name : displayName,
        billingAddress: bringsNone ? withoutBefore(header.billingAddress, before?.address) : (party.address ?? ''),
        shippingAddress: bringsNone
          ? withoutBefore(header.shippingAddress, before?.shippingAddress)
          : (party.shippingAddress ?? ''),
      },
    };
  };

type DueFields = Pick<TxnFieldsVisibility, 'paymentTerms'>;

const termOf = ({ paymentTermId }: TxnHeaderState, terms: readonly PaymentTerm[], fields: DueFields) =>
  fields.paymentTerms ? terms.find(({ id }) => id === paymentTermId) : undefined;

const daysAfter = (day: string, days: number) => toIsoDate(fromIsoDate(day)?.add(days, 'day'));

/** Sets the date or the payment term, and the due date that follows from them. */
export const changeDates =
  (
    patch: Partial<Pick<TxnHeaderState, 'date' | 'paymentTermId'>>,
    terms: readonly PaymentTerm[],
    fields: DueFields,
  ): DraftStep =>
  (draft) => {
    const header = { ...draft.header, ...patch };
    const term = termOf(header, terms, fields);
    const stays = !term && header.isDueDateChosen;
    return { header: stays ? header : { ...header, dueDate: daysAfter(header.date, term?.days ?? 0) } };
  };

export const chooseDueDate = (dueDate: string): DraftStep => changeHeader({ dueDate, isDueDateChosen: true });

/** A new document that bears the date of the day that has ended is one of today. */
export const beginDay =
  (ended: string, today: string, terms: readonly PaymentTerm[], fields: DueFields): DraftStep =>
  ({ start, header }) => {
    if (start.mode === 'edit' || header.date !== ended) return {};
    const days = termOf(header, terms, fields)?.days ?? 0;
    const dueDate = header.isDueDateChosen ? header.dueDate : daysAfter(today, days);
    return { header: { ...header, date: today, dueDate } };
  };

/** A copy or a conversion has no term until the user picks one. */
export const takeDefaultTerm =
  (terms: readonly PaymentTerm[]): DraftStep =>
  (draft) => {
    const term = terms.find(({ isDefault }) => isDefault);
    if (!term || !isFromScratch(draft) || draft.header.paymentTermId !== null) return {};
    return changeDates({ paymentTermId: term.id }, terms, { paymentTerms: true })(draft);
  };

export const withItemNames =
  (items: readonly { id: number; itemName: string }[]): DraftStep =>
  ({ rows }) => {
    if (rows.length === 0) return {};
    const names = new Map(items.map(({ id, itemName }) => [id, itemName]));
    const named = rows.map((row) => {
      const itemName = names.get(row.itemId) ?? row.itemName;
      return itemName === row.itemName ? row : { ...row, itemName };
    });
    return named.some((row, index) => row !== rows[index]) ? { rows: named } : {};
  };

const TYPED_TEXTS = [
  'description',
  'displayName',
  'billingAddress',
  'shippingAddress',
  'poNumber',
  'placeOfSupply',
  'ewayBillNumber',
  'paymentReference',
  'returnRefNumber',
] as const;

/** Whether leaving would lose anything. A document that was loaded counts, changed or not. */
export function holdsWork({ party, rows, entryOpen, header, footer }: TxnDraft): boolean {
  const extras = [...header.udfValues.map(({ value }) => value), ...Object.values(header.transport)];
  return (
    party !== null ||
    footer.dirty ||
    entryOpen ||
    rows.some(isFilledRow) ||
    TYPED_TEXTS.some((name) => header[name] !== '') ||
    (header.image !== null && header.image !== header.savedImage) ||
    extras.some((value) => value.trim() !== '')
  );
}
