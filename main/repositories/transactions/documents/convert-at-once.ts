import type { DataSource } from '@main/db/data-source';
import { nowDateTime } from '@shared/format/stored-days';
import type { ConversionAnswer } from '@shared/ipc/operations/orders';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { transactionLineSerials } from '../../item-tracking/pickers';
import { Refusal } from '../../refusal';
import { formLineItems } from '../transaction-rows';
import { readVisibleHeader } from './detail';
import { lineBatchOf, lineInputOf } from './lines';
import { createSaleTransactionWithLineItems } from './save';

/** Turns an estimate or a challan into a document of today without the form: unnumbered, and with nothing paid. */
export function convertTxn(db: DataSource, sourceId: number, targetType: number): ConversionAnswer {
  const source = readVisibleHeader(db, sourceId);
  if (!source) throw new Refusal('NOT_FOUND', 'Transaction not found');
  if (source.txn_type !== Type.TXN_TYPE_ESTIMATE && source.txn_type !== Type.TXN_TYPE_DELIVERY_CHALLAN)
    throw new Refusal('VALIDATION', 'Only an estimate or a delivery challan can be converted to an invoice.');

  const { txnId } = createSaleTransactionWithLineItems(db, {
    txnType: targetType,
    convertFromTxnId: sourceId,
    nameId: source.txn_name_id ?? undefined,
    firmId: source.txn_firm_id,
    date: nowDateTime(),
    description: `Converted from ${source.txn_ref_number_char || sourceId}`,
    paymentTypeId: source.txn_payment_type_id,
    cashAmount: 0,
    balanceAmount: source.txn_balance_amount ?? 0,
    discountAmount: source.txn_discount_amount ?? 0,
    discountPercent: source.txn_discount_percent,
    taxAmount: source.txn_tax_amount ?? 0,
    roundOffAmount: source.txn_round_off_amount ?? 0,
    ac1Amount: source.txn_ac1_amount,
    ac2Amount: source.txn_ac2_amount,
    ac3Amount: source.txn_ac3_amount,
    lineItems: convertedLines(db, sourceId, targetType),
  });
  return { success: true, newTxnId: txnId };
}

/** A challan has taken no batch and no number out of the stock, so goods that come back with it bring none. */
function convertedLines(db: DataSource, sourceId: number, targetType: number): TxnLinePayload[] {
  const lines = formLineItems(db, sourceId);
  if (targetType === Type.TXN_TYPE_SALE_RETURN) return lines.map(lineInputOf);
  const serials = transactionLineSerials(db, sourceId);
  return lines.map((line) => ({ ...lineInputOf(line), ...lineBatchOf(line), serials: serials[line.lineitemId] }));
}
