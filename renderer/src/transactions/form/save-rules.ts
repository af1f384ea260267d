import { unitUnresolved } from '@renderer/foundation/transactions/line-units';
import { num, round4 } from '@renderer/foundation/transactions/pricing-basics';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { pickedPartyId } from '@renderer/parties/party-options';
import { sumOf } from '@shared/format/lenient-numbers';
import { isWalkIn } from '@shared/parties/walk-in';
import { ORDER_TYPES } from '@shared/transactions/document-types';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { hasItem, isFilledRow, type TxnLineRow } from '../amounts/line-row';
import type { TxnFieldsVisibility } from '../kinds/field-settings';
import { isSale } from '../kinds/form-kinds';
import { hasWrongSerials } from '../lines/rules/tracked-lines';
import type { TxnDraft } from './draft';

/**
 * A walk-in customer keeps no account: he pays and is paid at once, unless somebody types otherwise. An order is paid
 * when its goods come.
 */
export const isPaidInFull = ({ txnType, party, cashSale, footer }: TxnDraft): boolean =>
  cashSale || (isWalkIn(party?.name) && !footer.receivedTyped && !ORDER_TYPES.includes(txnType));

export type SaveAction = 'list' | 'preview' | 'print' | 'new' | 'eway';

/**
 * What payments and returns have settled of the stored document. Below 0 it is what other documents have used of the
 * credit that an overpaid one gave, which lasts as long as it is overpaid.
 */
function keptLinks({ saved }: TxnDraft, balanceAmount: number): number {
  const unpaid = num(saved?.txn_balance_amount);
  return Math.max(round4(unpaid - num(saved?.txn_current_balance ?? unpaid)), Math.min(balanceAmount, 0));
}

/** What is left for new links: an edited document keeps those it has. */
export const linkLimit = (draft: TxnDraft, balanceAmount: number): number =>
  Math.max(round4(balanceAmount - keptLinks(draft, balanceAmount)), 0);

const newLinks = ({ links }: TxnDraft): number => sumOf(links, ({ amount }) => amount);

export const linkedAmount = (draft: TxnDraft, balanceAmount: number): number =>
  keptLinks(draft, balanceAmount) + newLinks(draft);

/** What the party owes apart from this document; the balance of an edited one's party already holds it. */
export function previousBalanceOf({ party, saved }: TxnDraft, partyBalance: number): number {
  const holdsIt = saved !== null && saved.txn_name_id === pickedPartyId(party);
  return round4(partyBalance - (holdsIt ? num(saved.txn_balance_amount) : 0));
}

/** Whether the stored document has taken its stock already. An estimate reserves none. */
export const addsBackOld = ({ saved, prefill }: TxnDraft): boolean =>
  saved !== null || (prefill?.mode === 'convert' && prefill.sourceType !== TxnTypeConstant.TXN_TYPE_ESTIMATE);

interface SaveChecks {
  maySave: boolean;
  fields: TxnFieldsVisibility;
  /** The items or the units could not be read. */
  unitsFailed: boolean;
  balanceAmount: number;
  discountTooHigh?: boolean;
}

/** What a new line was given off is more than it comes to. */
const isOverDiscounted = ({ discountPercent, total, lineItemId }: TxnLineRow) =>
  discountPercent > 100 || (total < 0 && !lineItemId);

/** The first thing that keeps the document from being saved, as the key of its text. */
export function saveRefusal(draft: TxnDraft, { maySave, fields, unitsFailed, balanceAmount, ...bill }: SaveChecks) {
  const { start, header } = draft;
  const rows = draft.rows.filter(isFilledRow);
  if (!maySave) return 'save.noRight';
  // Whatever was typed into an edit that never loaded would replace the stored document.
  if (start.mode === 'edit' && !draft.saved) return 'opening.loadFailed';
  if (!draft.party && !draft.cashSale) return 'save.noParty';
  if (draft.entryOpen) return 'save.entryOpen';
  if (rows.length === 0) return 'save.noItems';
  if (!rows.every(hasItem)) return 'save.unnamedLine';
  if (rows.some(({ unpriced }) => unpriced)) return 'save.noPrice';
  if (rows.some(({ quantity, freeQuantity }) => !(quantity > 0 || num(freeQuantity) > 0))) return 'save.noQuantity';
  if (rows.some(isOverDiscounted)) return 'save.lineDiscountTooHigh';
  if (bill.discountTooHigh) return 'save.discountTooHigh';
  if (rows.some((row) => unitUnresolved(row) || (unitsFailed && row.unitId))) return 'save.noUnits';
  if (draft.loading && start.mode !== 'return') return 'save.stillLoading';
  if (rows.some((row) => hasWrongSerials(row, draft.txnType))) return 'save.wrongSerials';
  if (fields.dueDate && header.dueDate < header.date) return 'save.dueTooEarly';
  return newLinks(draft) > linkLimit(draft, balanceAmount) + 0.001 ? 'save.overLinked' : null;
}

export function previewAddress(txnType: number, txnId: number, action: SaveAction, copy: number): string {
  const path = isSale(txnType) ? `/sale/invoices/${txnId}/preview` : txnPreviewRoute(txnId);
  const query = [(action === 'print' || action === 'eway') && `${action}=1`, copy > 0 && `copy=${copy}`].filter(
    Boolean,
  );
  return query.length > 0 ? `${path}?${query.join('&')}` : path;
}
