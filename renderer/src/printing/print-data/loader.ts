/*
 * Turns the id of a stored transaction into the complete data that an invoice is printed from. The
 * loader fetches the document, decides whether a sale is to appear as a delivery challan, and
 * passes the row on to be assembled. Assembly reads the tax codes first, then firm, party,
 * category and lines side by side, and last the values that depend on the party. The lookups made
 * with the loader are shared by all its calls, so a batch reads a list once.
 */
import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { featureOn, settingValue } from '@renderer/foundation/settings/snapshot';
import { getCurrencySymbol } from '@shared/format/my-double';
import type { ConvertedTo, TxnRow } from '@shared/ipc/operations/documents';
import type { SaleDetail } from '@shared/ipc/operations/sales';
import { txnPrintKind } from '@shared/printing/document-kinds';
import { documentHeading } from '@shared/printing/document-title';
import type { InvoicePrintData, InvoicePrintLine } from '@shared/printing/print-data';
import { isClosedSource } from '@shared/transactions/conversions';
import { TxnTypeConstant as T } from '@shared/vocabulary/transaction-types';
import { currentPrintOptions } from '../print-settings';
import { createLookups, type Lookups } from './lookups';
import { readPreviousBalance } from './previous-balance';
import { printedCharges, printedFields, printedHeader, printedPaymentMode, totalOf } from './printed-header';
import { printedLines, usedTaxCodes } from './printed-lines';
import { categoryNameOf, loadPrintedFirm, printedParty, printedShipAddress } from './printed-parties';
import { documentLabels, documentTitle } from './printed-titles';
import { idOrNone, withoutAbsent } from './stored-values';

export interface LoadedPrintData {
  txnId: number;
  txnType: number;
  /**
   * Present only when the document counts as closed, so its absence means that it is still open.
   */
  data: InvoicePrintData;
  /** A converted order, estimate or challan can no longer be changed. What it became may be unknown. */
  closed?: { convertedTo: ConvertedTo | null };
}

/** `asDeliveryChallan` counts for a sale only. */
export type InvoicePrintLoader = (
  txnId: number | string,
  options?: { asDeliveryChallan?: boolean },
) => Promise<LoadedPrintData>;

/** A loader reads each list of names once: make one for a batch, and a new one whenever they may have changed. */
export function createInvoicePrintLoader(): InvoicePrintLoader {
  // Held by the returned function, so answers last as long as the loader does. That includes the
  // empty list kept after a failed read: a new loader is needed to try again.
  const lookups = createLookups();
  return async (id, { asDeliveryChallan = false } = {}) => {
    const txnId = Number(id);
    const { header, convertedTo, ...stored } = accepted(await borvik.db.SALE_GET_BY_ID(txnId));
    // A missing header and a type of 0 both end here. Throwing lets a batch count the document as
    // not loaded instead of printing it empty.
    if (!header?.txn_type) throw new Error(`Transaction ${id} could not be loaded`);
    const txnType = header.txn_type;
    const asChallan = asDeliveryChallan && txnType === T.TXN_TYPE_SALE;
    return {
      txnId,
      txnType,
      data: await printDataOf(header, stored, asChallan, lookups),
      ...(isClosedSource({ txnType, status: header.txn_status }) && { closed: { convertedTo } }),
    };
  };
}

/** The one line of a payment, an expense or an income that has no items. */
function summaryLine(header: TxnRow, name = 'Amount'): InvoicePrintLine {
  // Cash and balance together, so a payment of 300 with no balance prints as 1 at 300. The
  // document's own description goes before the name passed in.
  const total = totalOf(header);
  return {
    itemName: header.txn_description || name,
    quantity: 1,
    pricePerUnit: total,
    totalAmount: total,
    summary: true,
  };
}

async function printDataOf(
  header: TxnRow,
  stored: Omit<SaleDetail, 'header' | 'convertedTo'>,
  asChallan: boolean,
  lookups: Lookups,
): Promise<InvoicePrintData> {
  const { lineItems: lines, chargeNames, adjustedAmount } = stored;
  const txnType = header.txn_type;
  // Two types are in play from here on. The printed type steers heading, bank details and hidden
  // amounts, while the stored type still decides title, labels, shipping and whether a summary
  // line is needed.
  const printedType = asChallan ? T.TXN_TYPE_DELIVERY_CHALLAN : txnType;
  const heading = documentHeading(printedType, header.txn_sub_type, settingValue);
  const options = currentPrintOptions();
  const isChallan = printedType === T.TXN_TYPE_DELIVERY_CHALLAN;
  const hideAmounts = isChallan && !featureOn('print_amounts_in_delivery_challan');

  // Collects the tax of the whole document and of each line; the empty array makes flatMap drop
  // lines without one.
  const taxIds = [header.txn_tax_id, ...lines.map((line) => line.lineitemTaxId)].flatMap((id) => idOrNone(id) ?? []);
  // This has to finish before the reads below, because the lines take their tax percentage from
  // these codes. Without any tax id the list is not requested.
  const taxCodes = taxIds.length > 0 ? usedTaxCodes(await lookups.taxCodes(), taxIds) : [];
  // None of these depends on another, so they run together. The names on the left must stay in the
  // order of the calls.
  const [firm, party, category, lineItems] = await Promise.all([
    loadPrintedFirm(header.txn_firm_id, printedType, lookups),
    header.txn_name_id ? lookups.parties().then((parties) => parties.get(header.txn_name_id)) : undefined,
    categoryNameOf(header, lookups),
    printedLines(header.txn_id, stored, taxCodes, lookups),
  ]);

  // Optional parts are given as undefined and then left out as keys, so a document without
  // shipping has no such property.
  return withoutAbsent({
    documentTitle: documentTitle(txnType, heading),
    labels: documentLabels(txnType, heading),
    options: { ...options, hideAmounts },
    firm,
    currencySymbol: getCurrencySymbol(),
    party: printedParty(header, party, category, stored.partyName),
    transaction: withoutAbsent({
      ...printedHeader(header),
      adjustedAmount,
      asDeliveryChallan: asChallan || undefined,
      additionalCharges: printedCharges(header, chargeNames),
      ownFields: printedFields(stored.extras?.udfValues),
      previousBalance: await readPreviousBalance(header, party),
      paymentMode:
        options.paymentMode && !asChallan ? await printedPaymentMode(header, adjustedAmount, lookups) : undefined,
    }),
    lineItems:
      lines.length === 0 && txnPrintKind(txnType)?.amountOnly ? [summaryLine(header, category ?? heading)] : lineItems,
    taxCodes,
    shipping: printedShipAddress({
      printOn: featureOn('party_shipping_address_enabled') && featureOn('print_party_shipping_address'),
      txnType,
      txnShippingAddress: header.txn_shipping_address,
      partyShippingAddress: party?.shippingAddress,
    }),
  });
}
