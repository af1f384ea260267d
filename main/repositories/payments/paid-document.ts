import type { DataSource } from '@main/db/data-source';
import type { TxnSaveAnswer } from '@shared/ipc/operations/documents';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';
import { ledgerSign } from '@shared/parties/ledger';
import { DEFAULT_PREFIX_FIRM_ID } from '@shared/vocabulary/number-prefixes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { PrefixRepository } from '../prefixes/prefixes';
import { resolveTxnFirmId } from '../settings/default-firm';
import { isSwitchedOn } from '../settings/settings-store';
import { createSaleTransactionWithLineItems } from '../transactions/documents/save';
import { linkPaymentToInvoices } from '../transactions/links/add-links';
import { openAmount, readLinkSide } from '../transactions/links/open-amount';
import { getNextTxnRefNumberForType } from '../transactions/reference-numbers';
import { createPaymentTransaction } from './save-payment';

/** Saves an invoice, a bill or a return of one, with what was paid with it through a second account. */
export const savePaidDocument = <Document extends TxnSavePayload>(
  db: DataSource,
  document: Document,
  save: (db: DataSource, document: Document) => TxnSaveAnswer = createSaleTransactionWithLineItems,
): TxnSaveAnswer =>
  db.transaction(() => {
    const saved = save(db, document);
    payBeside(db, saved.txnId, document);
    return saved;
  });

/** What was paid with a saved document through a second account is a payment of its own, which settles it. */
export function payBeside(
  db: DataSource,
  txnId: number,
  { paidBeside, date, firmId: sentFirmId }: Pick<TxnSavePayload, 'paidBeside' | 'date' | 'firmId'>,
): void {
  if (!paidBeside) return;
  const saved = readLinkSide(db, txnId)!;
  const txnType = ledgerSign(saved.txn_type) < 0 ? Type.TXN_TYPE_CASHOUT : Type.TXN_TYPE_CASHIN;
  const firmId = resolveTxnFirmId(db, sentFirmId) ?? undefined;
  const nameId = saved.txn_name_id ?? undefined;
  const payment = { ...paidBeside, ...numberOf(db, txnType, firmId), nameId, date, firmId };
  const { txnId: paymentId } = createPaymentTransaction(db, payment, txnType);
  const amount = Math.min(paidBeside.amount, openAmount(saved));
  if (amount > 0) linkPaymentToInvoices(db, { paymentId, links: [{ invoiceId: txnId, amount }] });
}

/** As the form of a payment proposes it. */
function numberOf(db: DataSource, txnType: number, firmId = DEFAULT_PREFIX_FIRM_ID) {
  if (txnType !== Type.TXN_TYPE_CASHIN || !isSwitchedOn(db, 'auto_numbering_enabled')) return {};
  const txnPrefixId = PrefixRepository.getDefaultPrefixId(db, firmId, txnType);
  return { txnPrefixId, refNumber: getNextTxnRefNumberForType(db, txnType, firmId, txnPrefixId) };
}
