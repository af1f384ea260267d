import { CashBankRepository } from '../cash-bank';
import { PartiesRepository } from '../parties';
import { TransactionLoaders } from '../transactions';
import { ItemsDataLoader } from './items-data-loader';
import { DataLoaderMiscRepository } from './misc';
import { SettingsDataLoader } from './settings-data-loader';
import * as tables from './sync-loaders';

const items = new ItemsDataLoader();
const settings = new SettingsDataLoader();

/** The one door to the loaders. It holds nothing, and passes every call on. */
export class DataLoader {
  LoadAllItems = items.LoadAllItems;
  LoadAllServiceItem = items.LoadAllServiceItem;
  LoadAllItemExpense = items.LoadAllItemExpense;
  LoadAllItemIncome = items.LoadAllItemIncome;
  canEditBaseUnitForItem = items.canEditBaseUnitForItem;
  getAllItemUnits = items.getAllItemUnits;
  getAllItemUnitsMapping = items.getAllItemUnitsMapping;
  getItemAdjRowForItemAdjId = items.getItemAdjRowForItemAdjId;
  getItemDetailList = items.getItemDetailList;
  getItemStockQuantityFromDbByItemId = items.getItemStockQuantityFromDbByItemId;
  getItemImagesByItemId = items.getItemImagesByItemId;
  getItemImageDataBasedOnIsDirtyStatus = items.getItemImageDataBasedOnIsDirtyStatus;
  getPurchaseLineItemList = items.getPurchaseLineItemList;
  loadAllItemExpenseWithTxnAmount = items.loadAllItemExpenseWithTxnAmount;

  LoadAllSettings = settings.LoadAllSettings;

  LoadMessageConfigs = DataLoaderMiscRepository.LoadMessageConfigs;
  getFirmList = DataLoaderMiscRepository.getFirmList;
  isRefNoUnique = DataLoaderMiscRepository.isRefNoUnique;
  loadAllCustomFields = DataLoaderMiscRepository.loadAllCustomFields;
  loadAllPaymentTerms = DataLoaderMiscRepository.loadAllPaymentTerms;
  loadAllUDF = DataLoaderMiscRepository.loadAllUDF;

  getOpeningBalanceTransactionOnNameId = PartiesRepository.getOpeningBalanceTransactionOnNameId;
  getPartyBalanceAmountById = PartiesRepository.getPartyBalanceAmountById;

  LoadTransactionFromId = TransactionLoaders.LoadTransactionFromId;
  LoadAccountAdjustmentForId = TransactionLoaders.LoadAccountAdjustmentForId;
  getLastTxnDateFromDB = TransactionLoaders.getLastTxnDateFromDB;
  updateAdjustment = TransactionLoaders.updateAdjustment;
  getAdjObjForOpening = TransactionLoaders.getAdjObjForOpening;

  getCashAdjForAdjId = CashBankRepository.getCashAdjForAdjId;

  LoadAllNames = tables.LoadAllNamesSync;
  LoadAllExpense = tables.LoadAllExpenseSync;
  LoadAllIncome = tables.LoadAllIncomeSync;
  LoadAllPaymentType = tables.LoadAllPaymentTypeSync;
  getListOfTax = tables.getListOfTaxSync;
  loadAllCategories = tables.loadAllCategoriesSync;
  loadAllPartyGroups = tables.loadAllPartyGroupsSync;
  getAllLoanAccounts = tables.getAllLoanAccounts;
}
