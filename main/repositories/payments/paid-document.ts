import type { DataSource } from '@main/db/data-source';
import type { TxnSaveAnswer } from '@shared/ipc/operations/documents';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';
import { DEFAULT_PREFIX_FIRM_ID } from '@shared/vocabulary/number-prefixes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { PrefixRepository } from '../prefixes/prefixes';
import { resolveTxnFirmId } from '../settings/default-firm';
import { createSaleTransactionWithLineItems } from '../transactions/documents/save';
import { linkPaymentToInvoices } from '../transactions/links/add-links';
import { openAmount, readLinkSide } from '../transactions/links/open-amount';
import { getNextTxnRefNumberForType, isNumberedHere } from '../transactions/reference-numbers';
import { createPaymentTransaction } from './save-payment';

/**
 * Saves an invoice or a bill. What is paid with the bill of an order through another account than the order's advance is
 * a payment of its own, which settles it.
 */
export const savePaidDocument = (db: DataSource, document: TxnSavePayload): TxnSaveAnswer =>
  db.transaction(() => {
    const saved = createSaleTransactionWithLineItems(db, document);
    const { paidBeside, date } = document;
    if (!paidBeside) return saved;
    const txnType = document.txnType === Type.TXN_TYPE_PURCHASE ? Type.TXN_TYPE_CASHOUT : Type.TXN_TYPE_CASHIN;
    const firmId = resolveTxnFirmId(db, document.firmId) ?? undefined;
    const payment = { ...paidBeside, ...numberOf(db, txnType, firmId), nameId: saved.nameId, date, firmId };
    const { txnId: paymentId } = createPaymentTransaction(db, payment, txnType);
    const amount = Math.min(paidBeside.amount, openAmount(readLinkSide(db, saved.txnId)!));
    if (amount > 0) linkPaymentToInvoices(db, { paymentId, links: [{ invoiceId: saved.txnId, amount }] });
    return saved;
  });

/** As the form of a payment proposes it. */
function numberOf(db: DataSource, txnType: number, firmId = DEFAULT_PREFIX_FIRM_ID) {
  if (!isNumberedHere(db, txnType)) return {};
  const txnPrefixId = PrefixRepository.getDefaultPrefixId(db, firmId, txnType);
  return { txnPrefixId, refNumber: getNextTxnRefNumberForType(db, txnType, firmId, txnPrefixId) };
}
