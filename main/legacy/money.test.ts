import { ALI, FAILS, OIL, openLegacyCompanyForTests, RICE, rows, testMembers } from '@main/testing/legacy-company';
import { expect, it } from 'vitest';
import { CashBankRepository, cashAdjustmentLock } from './cash-bank';
import { ChequeRepository } from './cheques';
import { LoanRepository, paymentAccountError } from './loans';
import { ErrorCode } from './vocabulary/status-messages';

const company = openLegacyCompanyForTests();

const CASH_ROWS = 'SELECT cash_adj_id FROM kb_cash_adjustments ORDER BY 1';
const LOCKED = { ok: false, kind: 'VALIDATION' };

// biome-ignore format: a case in a line
testMembers(company, CashBankRepository, [
  ['deleteAllBankAdjs', ['2024-03-10'], true, 'SELECT bank_adj_id FROM kb_bank_adjustments', [3]],
  ['deleteAllBankAdjs', [], true, 'SELECT image_id FROM kb_images', []],
  ['deleteAllBankAdjs', ['no day'], false, FAILS],
  ['deleteAllCashAdjs', ['2024-03-10'], true, CASH_ROWS, [3]],
  ['deleteAllCashAdjs', [], true, CASH_ROWS, []],
  ['deleteCashAdjTxn', [1], 0, CASH_ROWS, [2, 3]],
  ['deleteCashAdjTxn', [9], 1, FAILS],
  ['getAddReduceAmountForCashAndBank', [], { addBankAmount: 7, reduceBankAmount: 2, addCashAmount: 11, reduceCashAmount: 4 }],
  ['getAddReduceAmountForCashAndBank', ['2024-03-11'], { addBankAmount: 0, reduceBankAmount: 2, addCashAmount: 0 }],
  ['getBankAdjustmentTxnsForCashReport', [null, '2024-03-11'], rows('bankAdjId', 1)],
  ['getBankAdjustmentTxnsForDayBook', [new Date(2024, 2, 10, 12)], rows('bankAdjId', 1, 2)],
  ['getBankBalanceForAllBanks', [], new Map([[3, 205], [4, 0]])],
  ['getCashAdjForAdjId', [2], { cashAdjAmount: 11 }],
  ['getCashAdjustmentForId', [9], null],
  ['getCashAdjustmentTxnsForCashReport', ['2024-01-01', '2024-03-10'], rows('cashAdjId', 1, 2)],
  ['getCashAdjustmentTxnsForDayBook', [], rows('cashAdjId', 2, 3)],
  ['getCashInHandAmount', ['2024-03-10'], 361],
  ['getCashInHandTxnModelList', [], { cashAdjustments: rows('cash_adj_id', 3, 2, 1), transactions: rows('txn_id', 9, 8, 3), bankAdjustments: rows('bank_adj_id', 1), cheques: [{ txn_id: 7, amount: 25 }], loans: [{ loan_txn_id: 2, account_id: 1 }] }],
  ['getOpeningCashInHandTxn', [], { cashAdjAmount: 500 }],
  ['getOpeningCashInHandTxn', ['2024-01-02'], null],
  ['saveNewCashAdjustment', [{ type: 19, amount: 1, date: '2024-04-01' }], { success: true, id: 4 }],
  ['updateCashAdjustment', [{ adjId: 2, adjType: 20, adjAmount: 3, adjDate: '2024-04-01' }], 0, 'SELECT cash_adj_amount FROM kb_cash_adjustments WHERE cash_adj_id = 2', [3]],
  ['deleteCashAdjustment', [1], LOCKED, CASH_ROWS, [1, 2, 3]],
]);

const CHEQUES = 'SELECT cheque_id FROM kb_cheque_status ORDER BY 1';

// biome-ignore format: a case in a line
testMembers(company, ChequeRepository, [
  ['UpdateChequeRecord', [{ chequeId: 2, chequeCurrentStatus: 0 }], ErrorCode.ERROR_CHEQUE_STATUS_UPDATE_SUCCESS],
  ['UpdateChequeRecord', [{ chequeId: 2, chequeCurrentStatus: '0' }], ErrorCode.ERROR_CHEQUE_STATUS_UPDATE_SUCCESS, 'SELECT cheque_current_status FROM kb_cheque_status WHERE cheque_id = 2', [0]],
  ['UpdateChequeRecord', [{ chequeId: 2, chequeCurrentStatus: 'open' }], ErrorCode.ERROR_CHEQUE_STATUS_UPDATE_FAILED],
  ['createChequeRecord', [{ getChequeTxnId: () => 3 }], 5, CHEQUES, [1, 2, 3, 4, 5]],
  ['createChequeRecord', [{ getChequeTxnId: () => 6 }], 1, CHEQUES, [1, 2, 3, 4]],
  ['createChequeRecord', [{ getChequeTxnId: () => 99 }], 0, FAILS],
  ['deleteAllClosedCheques', ['2024-03-15'], true, CHEQUES, [1, 3, 4]],
  ['deleteAllClosedCheques', ['2024-03-20'], true, 'SELECT cheque_id FROM kb_cheque_status UNION ALL SELECT closed_link_txn_id FROM kb_closed_link_txn_table', [1]],
  ['deleteChequeForTxn', [6], ErrorCode.ERROR_CHEQUE_DELETE_SUCCESS, CHEQUES, [2, 3, 4]],
  ['deleteChequeForTxn', [3], ErrorCode.ERROR_CHEQUE_DELETE_FAILED, FAILS],
  ['getAllCheques', [], { length: 3, 2: { cheque_id: 1, txn_cash_amount: 40, txn_category_id: 102 } }],
  ['getChequeTransferForDayBook', ['2024-03-20'], [{ cheque_id: 2, cheque_txn_id: 7 }, { cheque_id: 3, cheque_txn_id: 7, txn_cash_amount: 70 }]],
  ['getChequeTransferForDayBook', ['2024-03-19'], []],
  ['getClosedChequeToCash', ['2024-03-01', null, 1], [{ cheque_id: 2, txn_firm_id: 1 }]],
  ['getClosedCheques', [], 70],
  ['getClosedCheques', ['2023-11-30'], 0],
  ['loadChequeById', [3], { cheque_txn_id: null, txn_type: 1, cheque_closed_txn_ref_id: 7 }],
  ['loadChequeById', [], null],
  ['migrateOpenCheques', ['2024-03-16'], true, 'SELECT cheque_txn_id, cheque_closed_txn_ref_id FROM kb_cheque_status ORDER BY cheque_id', [null, 8, null, 9, null, 7, 10, null]],
]);

const LOAN_ROWS = 'SELECT principal_amount FROM loan_transactions ORDER BY loan_txn_id';
const emi = { accountId: 1, txnType: 43, amount: 50, date: '2024-04-01', paymentId: 1 };
const loan = {
  accountName: 'Roof',
  openingBalance: 300,
  openingBalanceDate: '2024-01-01',
  loanReceivedIn: 1,
  firmId: 1,
};

// biome-ignore format: a case in a line
testMembers(company, LoanRepository, [
  ['createLoanAccount', [{ ...loan, accountId: 1 }], { ok: true, data: 3 }],
  ['createLoanAccount', [{ ...loan, interestRate: '', termDuration: '12', loanReceivedIn: 'cash' }], { ok: true }, 'SELECT interest_rate, term_duration, payment_acc_id FROM loan_accounts JOIN loan_transactions USING (loan_account_id) WHERE loan_account_id = 3', ['', 12, 1]],
  ['createLoanAccount', [{ ...loan, processingFee: 'none' }], { message: 'Processing Fee: Cannot be less than zero' }],
  ['updateLoanAccount', [{ ...loan, accountId: 2 }], { ok: true, data: 2 }],
  ['updateLoanAccount', [loan], { message: 'Account id is required to update a loan account.' }],
  ['createLoanTxn', [{ ...emi, txnId: 2 }], { ok: true }, LOAN_ROWS, [1000, 100, 50]],
  ['updateLoanTxn', [{ ...emi, txnId: 2 }], { ok: true }, LOAN_ROWS, [1000, 50]],
  ['createLoanTxn', [{ ...emi, txnType: '43', amount: '60', paymentId: '1' }], { ok: true }, LOAN_ROWS, [1000, 100, 60]],
  ['updateLoanTxn', [{ ...emi, txnId: 2, txnType: '43' }], { ok: true }, LOAN_ROWS, [1000, 50]],
  ['updateLoanTxn', [{ txnId: 2, amount: null, description: 'March' }], { ok: true }, 'SELECT principal_amount, interest_amount, txn_date, txn_desc FROM loan_transactions WHERE loan_txn_id = 2', [100, 15, '2024-03-31', 'March']],
  ['createLoanTxn', [{ accountId: 1, txnType: 43, interestAmount: 5, paymentId: 1 }], { ok: true }, "SELECT principal_amount FROM loan_transactions WHERE txn_date >= date('now', '-1 day')", [0]],
  ['createLoanTxn', [{ accountId: 1, amount: 5 }], { message: 'Unknown loan transaction type.' }],
  ['updateLoanTxn', [emi], LOCKED, LOAN_ROWS, [1000, 100]],
  ['deleteLoanTxn', [2], { ok: true }, LOAN_ROWS, [1000]],
  ['deleteLoanAccount', [1], { ok: true }, LOAN_ROWS, []],
  ['deleteLoanAccount', [0], { message: 'Account id is required to delete a loan account.' }],
  ['loadAllLoanAccounts', [], rows('accountName', 'shop', 'Van')],
  ['loadAllLoanAccounts', [1], rows('accountName', 'Van')],
  ['isLoanTransactionsCreated', [1], true],
  ['isLoanTransactionsCreated', [2], false],
  ['getLoanStatement', [{ loanAccountId: -1, firmId: 1 }], { loanAccountId: 1, balanceDue: 900 }],
  ['getLoanAccountExpenseMap', [{ toDate: '2024-03-31', createdBy: 1 }], new Map([[1, 15]])],
  ['getLoanAccountExpenseMap', [{ createdBy: 2 }], new Map()],
  ['getOpeningLoanBalanceAfterCloseBook', ['2024-01-01', '2024-01-01'], 1000],
  ['getOpeningLoanBalanceAfterCloseBook', ['2024-01-02'], 0],
  ['deleteAllLoanTransactions', ['2024-01-01'], 0, LOAN_ROWS, [100]],
  ['addItemImage', [{ itemId: RICE, imagePath: 'AQI=' }], 1, 'SELECT hex(item_image_bitmap), item_image_is_dirty FROM kb_item_images', ['0102', 1]],
  ['addItemImage', [{ itemId: 999, imagePath: 'AQI=' }], 0, FAILS],
  ['getItemIdListOfCatalogue', [], [RICE]],
  ['getItemStockQuantityFromDbByItemId', [RICE], 13],
  ['getItemStockQuantityFromDbByItemId', [999], 0],
  ['getListOfAdjustmentForItemId', [OIL], rows('item_adj_id', 2)],
  ['getItemIdBySerialNumber', ['none'], null],
  ['getSerialNumberListByLineItemId', [1], []],
  ['fetchAllItemIncomeRecords', [], []],
  ['getPaymentReminderList', [], [{ nameId: ALI, name: 'Ali', balanceAmount: 150 }]],
  ['getPaymentReminderNotificationString', [3], 'You need to collect payment from Ali'],
  ['getPaymentReminderNotificationString', [100_000], null],
]);

it("marks and deletes items' pictures", async () => {
  const ids = () => company().values('SELECT item_image_id FROM kb_item_images').flat();
  for (const itemId of [RICE, RICE, RICE, RICE, OIL]) await LoanRepository.addItemImage({ itemId, imagePath: 'AQI=' });
  await LoanRepository.updateItemImageIsDirtyStatus(2, 0);
  expect(await LoanRepository.getItemImageDataBasedOnIsDirtyStatus(0)).toMatchObject(rows('item_image_id', 2));
  expect(await LoanRepository.getItemImagesByItemId(OIL)).toMatchObject(rows('item_image_id', 5));
  await LoanRepository.deleteItemImagesByIsDirtyStatus(0);
  await LoanRepository.deleteAllItemImagesByItemId(OIL);
  expect(ids()).toEqual([1, 3, 4]);
  await LoanRepository.deleteItemImageByImageId(1);
  await LoanRepository.deleteItemImagesBasedOnItemImageId([4, 9]);
  expect(ids()).toEqual([3]);
});

it('lists a party on the day to remind of it', async () => {
  expect(await LoanRepository.getRemindTodayList()).toEqual(new Map());
  expect(await LoanRepository.updatePaymentReminderAlertDates(ALI, '2024-04-01', 'remindon')).toBe(0);
  expect(await LoanRepository.getRemindTodayList()).toEqual(new Map([[ALI, 'Ali']]));
});

it("answers a cheque's failure text when the company is closed", async () => {
  company().destroy();
  expect(await ChequeRepository.UpdateChequeRecord({ chequeId: 2, chequeCurrentStatus: 0 })).toBe(
    ErrorCode.ERROR_CHEQUE_STATUS_UPDATE_FAILED,
  );
});

it('deletes a closed cheque of which no transaction is left, once its day is closed', async () => {
  company().run('UPDATE kb_cheque_status SET cheque_closed_txn_ref_id = NULL WHERE cheque_id = 3');
  await ChequeRepository.deleteAllClosedCheques('2024-03-19');
  expect(company().values(CHEQUES).flat()).toEqual([1, 3]);
  await ChequeRepository.deleteAllClosedCheques('2024-03-20');
  expect(company().values(CHEQUES).flat()).toEqual([1]);
});

it('raises for a closing day that is no date', async () => {
  await expect(ChequeRepository.migrateOpenCheques('soon')).rejects.toThrow('Invalid time value');
  await expect(ChequeRepository.migrateOpenCheques(null)).rejects.toThrow('Invalid time value');
  await expect(ChequeRepository.deleteAllClosedCheques(null)).rejects.toThrow('Invalid time value');
});

it("answers today's checks as values", async () => {
  expect([await cashAdjustmentLock(1), await cashAdjustmentLock(2)]).toMatchObject([LOCKED, null]);
  expect([2, 3].map((id) => paymentAccountError(company(), id, 'Paid from'))).toEqual([
    'Paid from: pick Cash or a bank account.',
    null,
  ]);
});
