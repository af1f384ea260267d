import { ExtraChargesRepository } from '@main/repositories/extra-charges/extra-charges';
import { returnedFirmId } from '@main/repositories/transactions/documents/returns';
import {
  saveFormExtrasSettings,
  transportFields,
  txnUdfFields,
} from '@main/repositories/transactions/extras/field-definitions';
import { lastSalePrices, lineUnits } from '@main/repositories/transactions/extras/form-lookups';
import { linkCandidates } from '@main/repositories/transactions/links/add-links';
import { defineArea } from '../area';
import { inCompany } from '../in-company';

const area = defineArea({
  TXN_FORM_EXTRAS_GET: ({ txnType, firmId }) =>
    inCompany('Error reading the transaction form extras: ', (db) => ({
      udfFields: txnUdfFields(db, txnType, firmId || 1),
      transportFields: transportFields(db),
      chargeNames: ExtraChargesRepository.getChargeNames(db),
    })),
  TXN_FORM_EXTRAS_SAVE: (settings) =>
    inCompany('Error saving the transaction form extras: ', (db) => {
      saveFormExtrasSettings(db, { ...settings, firmId: settings.firmId || 1 });
      return { success: true as const };
    }),
  TXN_LINE_UNITS_GET: () => inCompany('Error reading the line units: ', lineUnits),
  TXN_LAST_SALE_PRICES: ({ itemId, nameId }) =>
    inCompany('Error reading the last sale prices: ', (db) => lastSalePrices(db, itemId, nameId)),
  TXN_LINK_CANDIDATES: ({ txnType, nameId, txnId }) =>
    inCompany('Error reading the transactions to link: ', (db) => linkCandidates(db, txnType, nameId, txnId ?? 0)),
  TXN_RETURNED_FIRM_GET: (name) =>
    inCompany('Error reading the firm of a returned invoice: ', (db) => returnedFirmId(db, name)),
});

export const TXN_FORM_EXTRA_CHANNELS = area.channels;
export const registerTxnFormExtrasHandlers = area.register;
