/*
 * Prepares the people and places on a document: the firm that issues it, the party it is for, the
 * category of an expense or income, and the shipping address. Firm and category are fetched
 * through the shared lookups, so they are asynchronous; party and address are built from rows the
 * caller already has. A row that was not found leads to empty texts or a fallback name, not to an
 * error.
 */
import { getCountryCode } from '@renderer/foundation/settings/business-country';
import { pickFirm } from '@renderer/foundation/settings/firms';
import { featureOn, settingValue } from '@renderer/foundation/settings/snapshot';
import { expenseIncomeCategoryId } from '@shared/cheques/cheque-rules';
import type { TxnRow } from '@shared/ipc/operations/documents';
import type { PartyListRow } from '@shared/ipc/operations/sales';
import { bankDetailLines, paymentQrTextFor } from '@shared/printing/bank-details';
import { SHIPPING_DIRECTION } from '@shared/printing/document-details';
import { partyTaxPrint } from '@shared/printing/party-tax';
import type { InvoicePrintData, InvoicePrintFirm, InvoicePrintParty } from '@shared/printing/print-data';
import { labelled } from '@shared/printing/print-text';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as T } from '@shared/vocabulary/transaction-types';
import { firmPrintExtras } from '../firm-images/firm-images';
import type { Lookups } from './lookups';
import { withoutAbsent } from './stored-values';

/** Who a document is from, who it is for, and where its goods go. */

export async function loadPrintedFirm(
  firmId: number | null,
  printedType: number,
  lookups: Lookups,
): Promise<InvoicePrintFirm> {
  // The firm may be undefined when the list is empty, and each text below then falls back to an
  // empty one. Bank details and payment code depend on the printed type, so a sale printed as a
  // challan goes out without them.
  const firm = pickFirm(await lookups.firms(), firmId);
  return withoutAbsent({
    firmName: firm?.firmName ?? '',
    firmAddress: firm?.firmAddress ?? '',
    firmPhone: firm?.firmPhone ?? '',
    firmEmail: firm?.firmEmail ?? '',
    firmGstinNumber: firm?.firmGstinNumber ?? '',
    firmTin: firm?.firmTinNumber ?? '',
    firmState: firm?.firmState ?? '',
    ...(await firmPrintExtras(firm?.firmId)),
    bankDetails: bankDetailLines(firm?.invoicePrintingBank, printedType),
    paymentQrText: paymentQrTextFor(firm?.invoicePrintingBank, printedType) ?? undefined,
  });
}

/** Only expenses and other income have one. */
export async function categoryNameOf(header: TxnRow, lookups: Lookups): Promise<string | undefined> {
  const type = header.txn_type;
  // Stops before any list is read, so other documents do not request categories.
  if (type !== T.TXN_TYPE_EXPENSE && type !== T.TXN_TYPE_OTHER_INCOME) return undefined;
  // A blank name is turned into undefined because the caller falls back to the heading with ??,
  // which would let an empty text through.
  const categories = await (type === T.TXN_TYPE_EXPENSE ? lookups.expenseCategories() : lookups.incomeCategories());
  return (
    categories.get(expenseIncomeCategoryId(type, header.txn_category_id, header.txn_name_id))?.fullName || undefined
  );
}

/**
 * The country from the settings goes first, and the general country code steps in when it is
 * blank.
 */
const taxIdOf = ({ gstin, tinNumber }: PartyListRow) =>
  partyTaxPrint({
    tinOn: featureOn('tin_number_enabled'),
    gstOn: featureOn('gst_enabled'),
    country: settingValue(Queries.SETTING_USER_COUNTRY) || getCountryCode(),
    gstin,
    tin: tinNumber,
  });

/** The name alone is known to who may not see the list of parties. */
export function printedParty(
  header: TxnRow,
  party?: PartyListRow,
  category?: string,
  partyName = party?.name,
): InvoicePrintParty {
  const nobody = header.txn_type === T.TXN_TYPE_SALE ? 'Cash Sale Customer' : '';
  // Category 20 with party 7 reads "Rent (Asha)". This goes before the display name and the
  // party's name.
  const purpose = category && partyName ? `${category} (${partyName})` : category;
  // hasParty tells whether the party's row was found, not whether a name is known: a name that
  // came with the document alone leaves it false, with tax null.
  return withoutAbsent({
    fullName: purpose || header.txn_display_name?.trim() || partyName || nobody,
    phoneNumber: party?.phone ?? '',
    address: header.txn_billing_address || party?.address || '',
    gstin: party?.gstin ?? '',
    tax: party ? taxIdOf(party) : null,
    balance: party?.balance ?? undefined,
    state: party?.state || undefined,
    hasParty: party !== undefined,
  });
}

const shipAddressHeader = (txnType: number): string => labelled('Shipping ', SHIPPING_DIRECTION[txnType]);

interface Shipping {
  printOn: boolean;
  txnType: number;
  txnShippingAddress?: string | null;
  partyShippingAddress?: string | null;
}

/**
 * The document's own address is preferred to the party's. Nothing is printed when the setting is
 * off, when the type has no shipping header, or when the address is blank.
 */
export function printedShipAddress(shipping: Shipping): InvoicePrintData['shipping'] {
  const header = shipAddressHeader(shipping.txnType);
  const address = shipping.txnShippingAddress || shipping.partyShippingAddress;
  return shipping.printOn && header && address?.trim() ? { header, address } : undefined;
}
