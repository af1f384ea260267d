import { always, alwaysEmpty, onOpenCompany } from '../operations';

const firstNumber = always(1);

export const DataLoaderMiscRepository = {
  addDummyDates: alwaysEmpty,
  sortOnBasisOfItemName: alwaysEmpty,
  sortOnBasisOfName: alwaysEmpty,
  sortTransactionList: alwaysEmpty,
  sortTransactionListBasedOnDate: alwaysEmpty,
  sortTransactionListBasedOnTransactionIdAndDate: alwaysEmpty,
  getPrefixDetailsOnFirmId: alwaysEmpty,
  isPrefixExist: always(false),
  isPrefixUsedInTxn: always(false),
  getMaxRefNumber: firstNumber,
  getMaxRefNoForCashIn: firstNumber,
  getMaxRefNoForDeliveryChallan: firstNumber,
  getMaxRefNoForEstimate: firstNumber,
  getMaxRefNoForPurchaseOrder: firstNumber,
  getMaxRefNoForSale: firstNumber,
  getMaxRefNoForSaleOrder: firstNumber,
  getMaxRefNoForSaleReturn: firstNumber,
  isRefNoUnique: always(true),
  isLatestTransaction: always(true),
  getUneditablePaymentTermIds: alwaysEmpty,
  loadAllPaymentTerms: alwaysEmpty,
  getFirmList: alwaysEmpty,
  LoadMessageConfigs: alwaysEmpty,
  loadAllCustomFields: alwaysEmpty,
  loadAllUDF: alwaysEmpty,
  loadUDFValues: alwaysEmpty,
  ...onOpenCompany('data-loader', {
    LoadAllPaymentType: (db) => db.all('SELECT * FROM kb_paymentTypes'),
    loadAllCategories: (db) => db.all('SELECT * FROM kb_item_categories'),
    loadAllPartyGroups: (db) => db.all('SELECT * FROM kb_party_groups'),
  }),
};
