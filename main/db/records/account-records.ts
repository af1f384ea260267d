/*
 * Describes the tables for accounts, firms, settings, users and loans as plain data. Each entry
 * pairs a property with its column and the kind of value it holds; `selectList` turns the pairs
 * into SQL, `RecordOf` turns them into the type of a row, and `findMissingSchema` looks for the
 * columns in the open file. The kinds serve the compiler alone: `recordType` neither converts nor
 * checks a value. If a "?" is left out, the code still compiles, and a null can arrive where the
 * type rules it out.
 */
import { recordType } from './record-type';

/**
 * Only the id is declared as always filled. In SQL, adding NULL with `+` gives NULL, so one empty
 * amount wipes out a total built that way, while `sum()` skips it.
 */
export const KbBankAdjustments = recordType('kb_bank_adjustments', {
  bankAdjId: ['bank_adj_id', 'number'],
  bankAdjBankId: ['bank_adj_bank_id', 'number?'],
  bankAdjType: ['bank_adj_type', 'number?'],
  bankAdjAmount: ['bank_adj_amount', 'number?'],
  bankAdjDate: ['bank_adj_date', 'text?'],
  bankAdjDescription: ['bank_adj_description', 'text?'],
  bankAdjToBankId: ['bank_adj_to_bank_id', 'number?'],
  bankAdjDateCreated: ['bank_adj_date_created', 'text?'],
});

export const KbCashAdjustments = recordType('kb_cash_adjustments', {
  cashAdjId: ['cash_adj_id', 'number'],
  cashAdjType: ['cash_adj_type', 'number?'],
  cashAdjAmount: ['cash_adj_amount', 'number?'],
  cashAdjDate: ['cash_adj_date', 'text?'],
  cashAdjDescription: ['cash_adj_description', 'text?'],
  cashAdjDateCreated: ['cash_adj_date_created', 'text?'],
});

/**
 * `transferred_To_Account` keeps its capitals because `findMissingSchema` compares names letter by
 * letter, although SQLite itself ignores case in them. The columns also mix "cheque" and "check",
 * so take each name from here.
 */
export const KbChequeStatus = recordType('kb_cheque_status', {
  chequeId: ['cheque_id', 'number'],
  chequeTxnId: ['cheque_txn_id', 'number?'],
  chequeCurrentStatus: ['cheque_current_status', 'number?'],
  chequeTransferDate: ['cheque_transfer_date', 'text?'],
  chequeCloseDesc: ['cheque_close_desc', 'text?'],
  transferredToAccount: ['transferred_To_Account', 'number?'],
  checkCreationDate: ['check_creation_date', 'text?'],
  checkModificationDate: ['check_modification_date', 'text?'],
  chequeClosedTxnRefId: ['cheque_closed_txn_ref_id', 'number?'],
});

export const KbExtraCharges = recordType('kb_extra_charges', {
  extraChargesId: ['extra_charges_id', 'number'],
  extraChargesName: ['extra_charges_name', 'text?'],
});

/**
 * The logo and the signature are numbers here, not picture bytes. Invoice, tax invoice and
 * estimate have a prefix and a number each; cash-in and delivery challan have a prefix only.
 */
export const KbFirms = recordType('kb_firms', {
  firmId: ['firm_id', 'number'],
  firmName: ['firm_name', 'text?'],
  firmInvoicePrefix: ['firm_invoice_prefix', 'text?'],
  firmInvoiceNumber: ['firm_invoice_number', 'number?'],
  firmTaxInvoicePrefix: ['firm_tax_invoice_prefix', 'text?'],
  firmTaxInvoiceNumber: ['firm_tax_invoice_number', 'number?'],
  firmEmail: ['firm_email', 'text?'],
  firmPhone: ['firm_phone', 'text?'],
  firmAddress: ['firm_address', 'text?'],
  firmTinNumber: ['firm_tin_number', 'text?'],
  firmLogo: ['firm_logo', 'number?'],
  firmSignature: ['firm_signature', 'number?'],
  firmGstinNumber: ['firm_gstin_number', 'text?'],
  firmState: ['firm_state', 'text?'],
  firmBankName: ['firm_bank_name', 'text?'],
  firmBankAccountNumber: ['firm_bank_account_number', 'text?'],
  firmBankIfscCode: ['firm_bank_ifsc_code', 'text?'],
  firmEstimatePrefix: ['firm_estimate_prefix', 'text?'],
  firmEstimateNumber: ['firm_estimate_number', 'number?'],
  firmCashInPrefix: ['firm_cash_in_prefix', 'text?'],
  firmDeliveryChallanPrefix: ['firm_delivery_challan_prefix', 'text?'],
});

export const KbLog = recordType('kb_log', {
  logId: ['log_id', 'number'],
  reason: ['reason', 'text?'],
  details: ['details', 'text?'],
});

/**
 * Table and column names mix capitals and underscores, so a column cannot be worked out from its
 * property by a rule.
 */
export const KbPaymentTypes = recordType('kb_paymentTypes', {
  paymentTypeId: ['paymentType_id', 'number'],
  paymentTypeType: ['paymentType_type', 'text?'],
  paymentTypeName: ['paymentType_name', 'text?'],
  paymentTypeBankName: ['paymentType_bankName', 'text?'],
  paymentTypeAccountNumber: ['paymentType_accountNumber', 'text?'],
  paymentTypeOpeningBalance: ['paymentType_opening_balance', 'number?'],
  paymentTypeOpeningDate: ['paymentType_opening_date', 'text?'],
});

/**
 * With the alias `t`, `selectList` gives `t.payment_term_id as paymentTermId, t.term_name as
 * termName, t.term_days as termDays, t.is_default as isDefault`. The last one arrives as a number,
 * so comparing it with `true` by `===` fails.
 */
export const KbPaymentTerms = recordType('kb_payment_terms', {
  paymentTermId: ['payment_term_id', 'number'],
  termName: ['term_name', 'text?'],
  termDays: ['term_days', 'number?'],
  isDefault: ['is_default', 'number?'],
});

export const KbPrefix = recordType('kb_prefix', {
  prefixId: ['prefix_id', 'number'],
  prefixFirmId: ['prefix_firm_id', 'number?'],
  prefixTxnType: ['prefix_txn_type', 'number?'],
  prefixValue: ['prefix_value', 'text?'],
  prefixIsDefault: ['prefix_is_default', 'number?'],
});

/**
 * The one type here without a column that must be filled: even the key may be null. Values are
 * text, so "0" is truthy in JavaScript until it is converted.
 */
export const KbSettings = recordType('kb_settings', {
  settingKey: ['setting_key', 'text?'],
  settingValue: ['setting_value', 'text?'],
});

export const KbTaxCode = recordType('kb_tax_code', {
  taxCodeId: ['tax_code_id', 'number'],
  taxCodeName: ['tax_code_name', 'text?'],
  taxRate: ['tax_rate', 'number?'],
  taxCodeType: ['tax_code_type', 'number?'],
  taxRateType: ['tax_rate_type', 'number?'],
});

export const KbTaxMapping = recordType('kb_tax_mapping', {
  taxMappingId: ['tax_mapping_id', 'number'],
  taxMappingGroupId: ['tax_mapping_group_id', 'number?'],
  taxMappingCodeId: ['tax_mapping_code_id', 'number?'],
});

/**
 * There is no id of its own; the two columns that must be filled are the transaction type and the
 * field id.
 */
export const KbTxnMessageConfig = recordType('kb_txn_message_config', {
  txnType: ['txn_type', 'number'],
  txnFieldId: ['txn_field_id', 'number'],
  txnFieldName: ['txn_field_name', 'text?'],
  txnFieldValue: ['txn_field_value', 'text?'],
});

export const UrpRole = recordType('urp_role', {
  roleId: ['role_id', 'number'],
  roleName: ['role_name', 'text?'],
});

/**
 * `passcode` stands for `user_passcode`, so SQL needs the column's name and the code that reads
 * the row needs the property's. The double l in `user_phone_or_emaill` is part of the name that is
 * looked for in the file.
 */
export const UrpUsers = recordType('urp_users', {
  userId: ['user_id', 'number'],
  userName: ['user_name', 'text'],
  userRoleId: ['user_role_id', 'number?'],
  passcode: ['user_passcode', 'text?'],
  userPhoneOrEmaill: ['user_phone_or_emaill', 'text?'],
  userIsActive: ['user_is_active', 'number?'],
  userIsDeleted: ['user_is_deleted', 'number?'],
  userSyncEnabled: ['user_sync_enabled', 'number?'],
  userSyncStarted: ['user_sync_started', 'number?'],
});

export const KbLoanAccounts = recordType('loan_accounts', {
  loanAccountId: ['loan_account_id', 'number'],
  loanAccountName: ['loan_account_name', 'text'],
  lender: ['lender', 'text?'],
  accountNumber: ['account_number', 'text?'],
  loanDesc: ['loan_desc', 'text?'],
  openingBal: ['opening_bal', 'number'],
  openingDate: ['opening_date', 'text'],
  interestRate: ['interest_rate', 'number?'],
  termDuration: ['term_duration', 'number?'],
  firmId: ['firm_id', 'number'],
  loanCreatedDate: ['loan_created_date', 'text'],
  loanModifiedDate: ['loan_modified_date', 'text'],
});

/**
 * Both amounts are declared as always filled, so they add up without a default. `loan_account_id`
 * is also a column of `loan_accounts`: a select that joins the two needs an alias in `selectList`,
 * or SQLite rejects the name as ambiguous.
 */
export const KbLoanTransactions = recordType('loan_transactions', {
  loanTxnId: ['loan_txn_id', 'number'],
  loanTxnType: ['loan_txn_type', 'number'],
  principalAmount: ['principal_amount', 'number'],
  interestAmount: ['interest_amount', 'number'],
  paymentAccId: ['payment_acc_id', 'number'],
  txnDate: ['txn_date', 'text'],
  txnDesc: ['txn_desc', 'text?'],
  txnDescImageId: ['txn_desc_image_id', 'number?'],
  loanTxnCreatedDate: ['loan_txn_created_date', 'text'],
  loanTxnModifiedDate: ['loan_txn_modified_date', 'text'],
  loanAccountId: ['loan_account_id', 'number'],
});
