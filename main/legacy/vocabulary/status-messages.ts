/*
 * Joins the shared outcome texts with a larger set for the older screens, so that callers look up
 * both kinds on one object. Each key leads straight to the sentence for the user; there are no
 * numeric codes and no functions. Successes, failures and plain answers to a check all share the
 * `ERROR_` prefix, so the prefix alone does not mean that something failed. The object is built
 * once at load and holds no other state.
 */
import { ErrorCode as shared } from '@shared/vocabulary/status-messages';

/**
 * Entries below win over shared ones with the same key, because the spread comes first. `as const`
 * gives each text its literal type and makes the keys read-only for the compiler, but does not
 * freeze the object at run time. Some keys have identical texts, such as the three `_VALUE_SMALL`
 * entries, so comparing texts can not tell those outcomes apart. Code that compares against an
 * entry should refer to its key, since rewording a text would break a copied string. Limits named
 * in a text, such as 5 digits after the decimal, are fixed words and follow no setting.
 */
export const ErrorCode = {
  ...shared,

  // General outcomes
  ERROR_DATABASE_UPDATING: 'The database is being updated. Please wait.',
  ERROR_CONTACT_TALVEX_SUPPORT: 'Please contact borvik support.',
  ERROR_WENT_WRONG: 'Something went wrong, please try again. If the problem persists, please contact Borvik Support',
  ERROR_NO_NETWORK: 'Something went wrong, please try again. If the problem persists, please contact Borvik Support',
  ERROR_ENTITY_ALREADY_LOCKED: 'This record is being changed by another user. Please try again later.',
  ERROR_WAIT_FOR_FEW_SECONDS: 'Please wait for a few seconds.',

  // Parties and party groups
  ERROR_GST_INVALID: 'Invalid GSTIN number. Please enter a valid GSTIN number.',
  ERROR_GSTIN_EMPTY: 'GSTIN number can not be left empty.',
  ERROR_GST_UNKOWN_ERROR: 'The GSTIN number could not be verified. Please try again later.',
  ERROR_INVALID_PHONENUMBER: 'Invalid phone number. Please enter a valid phone number.',
  ERROR_PHONENUMBER_EMPTY: 'Phone number can not be left empty.',
  ERROR_INVALID_EMAILID: 'Invalid email id. Please enter a valid email id.',
  ERROR_NAME_SAVE_FAILED: 'Failed to save the name. Please try again. If the problem persists, please contact support',
  ERROR_NAME_SAVE_SUCCESS: 'New party saved successfully.',
  ERROR_NAME_UPDATE_SUCCESS: 'Party updated successfully.',
  ERROR_NAME_UPDATE_FAILED: 'Party updation failure. Please try again. If the problem persists, please contact support',
  ERROR_PARTYGROUP_DOESNOTEXIST: "Specified group doesn't exist, please create a new group.",
  ERROR_PARTYGROUP_LOAD_FAILED:
    'Failed to load the groups. Please try again. If the problem persists, please contact support',
  ERROR_NAME_DELETE_SUCCESS: 'Party has been deleted successfully.',
  ERROR_NAME_LOAD_FAILED: 'Failed to load the party. Please try again. If the problem persists, please contact support',
  ERROR_PARTYWISE_RATE_SAVE_SUCCESS: 'Party wise item rate saved successfully.',
  ERROR_PARTYWISE_RATE_SAVE_FAILED:
    'Failed to save the party wise item rate. Please try again. If the problem persists, please contact support',
  ERROR_PARTY_IMPORT_SUCCESS: 'Parties imported successfully.',
  ERROR_PARTY_IMPORT_FAILED:
    'Failed to import the parties. Please try again. If the problem persists, please contact support',

  // Items, item categories and catalogue items
  ERROR_ITEM_NOT_EXIST: "Item doesn't exist, please create a new item.",
  ERROR_ITEM_UPDATE_SUCCESS_STATUS: 'Item status updated successfully.',
  ERROR_CATALOGUE_ITEM_UPDATE_SUCCESS: 'Catalogue item updated successfully.',
  ERROR_CATALOGUE_ITEM_UPDATE_FAILED:
    'Catalogue item updation failure. Please try again. If the problem persists, please contact support',
  ERROR_ITEMCATEGORY_LOAD_FAILED:
    'Failed to load the categories. Please try again. If the problem persists, please contact support',
  ERROR_ITEM_IMAGE_SAVE_SUCCESS: 'New item image saved successfully.',
  ERROR_CATALOGUE_ITEM_SAVE_SUCCESS: 'New catalogue item saved successfully.',
  ERROR_ITEM_IMAGE_DELETE_SUCCESS: 'Item image deleted successfully.',
  ERROR_ITEM_IMAGE_UPDATE_SUCCESS: 'Item image updated successfully.',
  ERROR_ALL_ITEM_IMAGE_DELETE_SUCCESS: 'All item images deleted successfully.',
  ERROR_ITEM_IMAGE_DELETE_FAILED:
    'Failed to delete the item image. Please try again. If the problem persists, please contact support',
  ERROR_ITEM_IMAGE_UPDATE_FAILED:
    'Failed to update the item image. Please try again. If the problem persists, please contact support',
  ERROR_ITEM_USED: 'This item is already used in transactions.',
  ERROR_ITEM_LOAD_FAILED: 'Failed to load the item. Please try again. If the problem persists, please contact support',
  ERROR_IMAGE_LOAD_FAILED:
    'Failed to load the image. Please try again. If the problem persists, please contact support',
  ERROR_ITEM_IMAGE_SAVE_FAILED:
    'Failed to save the item image. Please try again. If the problem persists, please contact support',
  ERROR_CATALOGUE_ITEM_SAVE_FAILED:
    'Failed to save the catalogue item. Please try again. If the problem persists, please contact support',
  ERROR_ITEM_IMPORT_SUCCESS: 'Items imported successfully.',
  ERROR_ITEM_IMPORT_FAILED:
    'Failed to import the items. Please try again. If the problem persists, please contact support',

  // Item units
  ERROR_UNIT_UPDATE_FAILED:
    'Failed to update Item Unit. Please try again later. If the problem persists, please contact support.',
  ERROR_UNIT_IS_USED: 'This unit can not be deleted as it is already used in items or transactions.',
  ERROR_UNIT_IS_DEFAULT: 'This unit can not be deleted as it is the default unit of new items.',
  ERROR_UNIT_MAPPING_SAVE_SUCCESS: 'Item Unit Mapping saved successfully.',
  ERROR_UNIT_MAPPING_SAVE_FAILED:
    'Failed to save Item Unit Mapping. Please try again later. If the problem persists, please contact support.',
  ERROR_UNIT_MAPPING_DELETE_SUCCESS: 'Item Unit Mapping deleted successfully.',
  ERROR_UNIT_MAPPING_DELETE_FAILED:
    'Failed to delete Item Unit Mapping. Please try again later. If the problem persists, please contact support.',
  ERROR_UNIT_MAPPING_IS_USED: 'This unit conversion can not be changed as it is already used in items or transactions.',
  ERROR_UNIT_NOT_SELECTED:
    'Error occured while selecting unit. Please try again. If the problem persists, please contact support.',
  ERROR_UNIT_NOT_APPLIED_TO_ITEMS:
    'Error occured while applying item unit. Please try again. If the problem persists, please contact support.',
  ERROR_UNIT_APPLIED_SUCCESS: 'Item Unit applied successfully.',
  ERROR_UNIT_SAVE_SUCCESS: 'New Item Unit saved successfully.',
  ERROR_UNIT_SAVE_FAILED:
    'Failed to save Item Unit. UnitName or shorname may already exist. Please try with different Unitname and shortname.',

  // Stock adjustments, batches and serial numbers
  ERROR_ITEM_ADJ_UPDATE_SUCCESS: 'Item adjustment updated successfully.',
  ERROR_ITEM_ADJ_UPDATE_FAILED:
    'Failed to update the item adjustment. Please try again. If the problem persists, please contact support',
  ERROR_ITEM_ADJ_NEW_ITEM: 'Please save the item before adjusting its stock.',
  ERROR_ITEM_ADJ_QUANTITY_EMPTY: 'Quantity can not be left empty.',
  ERROR_ITEM_STOCK_QUANITY_UPDATE_SUCCESS: 'Item stock quantity updated successfully',
  ERROR_ITEM_STOCK_QUANITY_UPDATE_FAILED: 'Item stock quantity updation failed',
  ERROR_ITEM_STOCK_TRACKING_INSERT_SUCCESS: 'Item stock tracking created successfully',
  ERROR_ITEM_STOCK_TRACKING_INSERT_FAILED: 'Item stock tracking creation failed',
  ERROR_IST_USED_IN_LINEITEM: 'Item stock tracking used in line Item',
  ERROR_IST_NOT_USED: 'Item stock tracking not used in line Item',
  ERROR_IST_NOT_EDITABLE: 'Item stock tracking can not be edited',
  ERROR_IST_FAILED: 'Item stock tracking failed',
  ERROR_IST_SUCCESS: 'Item stock tracking success',
  ERROR_IST_DELETE_SUCCESS: 'Item stock tracking deleted successfully',
  ERROR_IST_DELETE_FAILED: 'Item stock tracking deletion failed',
  ERROR_IST_USED_IN_ITEMADJ: 'Item stock tracking used in item adjustment',
  ERROR_IST_CANNOT_BE_ADDED: 'Item stock tracking can not be added',
  ERROR_SERIAL_NUMBER_QUANTITY_UPDATE_SUCCESS: 'Serial number quantity updated successfully',
  ERROR_SERIAL_NUMBER_QUANTITY_UPDATE_FAILED: 'Serial number quantity updation failed',
  ERROR_SERIAL_NUMBER_CREATE_SUCCESS: 'Serial number created successfully',
  ERROR_SERIAL_NUMBER_CREATE_FAILED: 'Serial number creation failed',
  ERROR_SERIAL_ADJUSTMENT_MAPPING_CREATED_SUCCESS: 'Serial adjustment mapping created successfully',
  ERROR_SERIAL_ADJUSTMENT_MAPPING_CREATED_FAILED: 'Serial adjustment mapping creation failed',
  ERROR_ADJUSTMENT_IS_SERIALIZED_SUCCESS: 'Adjustment is_serialized success',
  ERROR_ADJUSTMENT_IS_SERIALIZED_FAILED: 'Adjustment is_serialized failed',
  ERROR_IST_ADJUSTMENT_MAPPING_CREATED_SUCCESS: 'batch. adjustment mapping created successfully',
  ERROR_IST_ADJUSTMENT_MAPPING_CREATED_FAILED: 'batch adjustment mapping creation failed',
  ERROR_IST_ADJUSTMENT_MAPPING_DELETE_SUCCESS: 'batch adjustment adjustment delete success',
  ERROR_IST_ADJUSTMENT_MAPPING_DELETE_FAILED: 'batch adjustment mapping deletion failed',
  ERROR_IST_ADJUSTMENT_MAPPING_QUANTITY_UPDATE_SUCCESS: 'batch adjustment mapping quantity updated successfully',
  ERROR_IST_ADJUSTMENT_MAPPING_QUANTITY_UPDATE_FAILED: 'batch adjustment mapping quantity updation failed',
  ERROR_SERIAL_ADJUSTMENT_MAPPING_DELETE_SUCCESS: 'Serial adjustment mapping deleted successfully',
  ERROR_SERIAL_ADJUSTMENT_MAPPING_DELETE_FAILED: 'Serial adjustment mapping deletion failed',
  ERROR_SERIAL_DETAIL_DELETE_SUCCESS: 'Serial detail deleted successfully',
  ERROR_SERIAL_DETAIL_DELETE_FAILED: 'Serial detail deletion failed',

  // Expense and other-income categories
  ERROR_EXPENSE_SAVE_SUCCESS: 'New Expense save successfully',
  ERROR_EXPENSE_SAVE_FAILED:
    'Failed to save the expense category. Please try again. If the problem persists, please contact support',
  ERROR_INCOME_SAVE_FAILED:
    'Failed to save the income category. Please try again. If the problem persists, please contact support',
  ERROR_EXPENSE_CATERGORY_DOESNT_EXIST: "Expense Category doesn't exist, please create a new category.",
  ERROR_EXPENSE_EMPTY_FAILED: 'Expense Category name can not be left empty.',
  ERROR_EXP_ITEM_DELETE_SUCCESS: 'Expense item has been deleted successfully.',
  ERROR_EXP_ITEM_DELETE_FAILED:
    'This expense item can not be deleted as it is already used in transactions. Please delete all transactions before deleting the expense item.',

  // Transactions, numbers and links
  ERROR_DUPLICATE_BILL: 'A bill with the same number already exists for this party.',
  ERROR_DUPLICATE_EXPENSE: 'An expense with the same number already exists.',
  ERROR_TXN_SAVE_FAILED:
    'Failed to save the transaction. Please try again. If the problem persists, please contact support',
  ERROR_TXN_TOTAL_EMPTY: 'Total amount can not be left empty.',
  ERROR_TXN_TOTAL_LESS_THAN_CASH: 'Total amount can not be less than the cash amount.',
  ERROR_TXN_SAVE_SUCCESS: 'New transaction saved successfully.',
  ERROR_TXN_REFNO_UNIQUE: 'Unique reference number.',
  ERROR_TXN_REFNO_ALREADY_USED: 'Specified Invoice No. is already used. Please use a different invoice number.',
  ERROR_TXN_ESTIMATE_NO_ALREADY_USED: 'Specified Estimate No. is already used. Please use a different estimate number.',
  ERROR_TXN_CHALLAN_NO_ALREADY_USED: 'Specified Challan No. is already used. Please use a different challan number.',
  ERROR_TXN_REFNO_CASH_IN_ALREADY_USED: 'Specified Receipt No. is already used. Please use a different receipt number.',
  ERROR_TXN_LOAD_FAILED:
    'Failed to load the transaction. Please try again. If the problem persists, please contact support',
  ERROR_MESSAGE_CONFIG_SAVE_SUCCESS: 'Message settings saved successfully.',
  ERROR_MESSAGE_CONFIG_SAVE_FAILED:
    'Failed to save the message settings. Please try again. If the problem persists, please contact support',
  ERROR_TXN_LINK_CREATE_SUCCESS: 'Transaction link created successfully',
  ERROR_TXN_LINK_CREATE_FAILED: 'Transaction link creation failed',
  ERROR_TXN_LINK_UPDATE_SUCCESS: 'Transaction link updated successfully',
  ERROR_TXN_LINK_UPDATE_FAILED: 'Transaction link updation failed',
  ERROR_TXN_LINK_DELETE_SUCCESS: 'Transaction link deleted successfully',
  ERROR_TXN_LINK_DELETE_FAILED: 'Transaction link deletion failed',
  ERROR_TXN_LINKED_TRANSACTION_UPDATE_SUCCESS: 'Linked transaction updated successfully',
  ERROR_TXN_LINKED_TRANSACTION_UPDATE_FAILED: 'Linked transaction updation failed',
  ERROR_TXN_LINK_EXIST: 'Transaction is linked',
  ERROR_TXN_LINK_NOT_EXIST: 'Transaction is not linked',
  ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_CASHOUT:
    'Total received amount cannot be less than the selected linked payments',
  ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_SALE:
    'Total received amount cannot be less than the selected linked payments',
  ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_PURCHASE:
    'Total received amount cannot be less than the selected linked payments',
  ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_SALE_RETURN:
    'Total received amount cannot be less than the selected linked payments',
  ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_PURCHASE_RETURN:
    'Total received amount cannot be less than the selected linked payments',
  ERROR_TXN_CASH_SALE_B2B: 'A cash sale can not carry a GSTIN. Please select a party.',
  ERROR_TXN_CASH_SALE_B2B_LINKING: 'Payments can not be linked to a cash sale. Please select a party.',
  ERROR_CLOSED_TXN_LINK_DELETE_FAILED: 'closed transaction delete failed',
  ERROR_CLOSED_TXN_LINK_DELETE_SUCCESS: 'closed transaction deleted successfully',
  ERROR_TXN_REFNO_ORDER_ALREADY_USED: 'Specified Order No. is already used. Please use a different order number.',
  ERROR_TXN_REFNO_RETURN_NUMBER_ALREADY_USED:
    'Specified Return No. is already used. Please use a different return number.',
  ERROR_UDF_VALUE_DELETE_SUCCESSFUL: 'Additional Values deleted successfully. ',
  ERROR_UDF_VALUE_DELETE_FAILED: 'Additional Values deletion failed. ',
  ERROR_UDF_SAVE_SUCCESS: 'Additonal Fields saved successfully. ',
  ERROR_UDF_SAVE_FAILED: 'Additional Fields could not be saved ',

  // Bank accounts, cash and cheques
  ERROR_CHEQUE_LOAD_FAILED:
    'Failed to load cheques. Please try again later. If the problem persists, please contact support.',
  ERROR_BANK_DISPLAY_NAME_EMPTY: 'Account display name can not be left empty.',
  ERROR_BANK_ADJ_DELETE_SUCCESS: 'Transaction deleted successfully.',
  ERROR_BANK_ADJ_NO_ACCOUNT: 'There is no bank account yet. Please add a bank account first.',
  ERROR_NEW_CASH_ADJUSTMENT_FAILED:
    'Failed to save the transaction. Please try again. If the problem persists, please contact support.',
  ERROR_NEW_CASH_ADJUSTMENT_SUCCESS: 'Transaction has been saved successfully',
  ERROR_UPDATE_CASH_ADJUSTMENT_SUCCESS: 'Transaction has been updated successfully',
  ERROR_UPDATE_CASH_ADJUSTMENT_FAILED:
    'Failed to update the transaction. Please try again. If the problem persists, please contact support.',
  ERROR_CASH_ADJ_DELETE_FAILED:
    'Failed to delete the transaction. Please try again. If the problem persists, please contact support.',
  ERROR_CHEQUE_SAVE_SUCCESS: '',
  ERROR_CHEQUE_SAVE_FAILED:
    'Failed to save cheque. Please try again later. If the problem persists, please contact support.',
  ERROR_CHEQUE_DELETE_SUCCESS: 'Cheque deleted successfully.',
  ERROR_CHEQUE_DELETE_FAILED:
    'Failed to delete cheque. Please try again later. If the problem persists, please contact support.',

  // Taxes
  ERROR_TAX_GROUP_NAME_DELETE_FAILED:
    'Failed Deleting tax group. Please try again later. If the problem persists, please contact support.',
  ERROR_TAX_CODE_CANNOT_EDIT:
    'This tax rate can not be edited as it is already used in transactions. Please delete those transactions before editing the tax rate.',
  ERROR_TAX_CAN_DELETE_EDIT: 'Can delete',
  ERROR_TAX_DELETE_EDIT_FAILED:
    'Unable to update/delet tax group, please try again later. If the problem persists, please contact support',
  ERROR_TAX_SETUP_FAILED:
    'Failed to set up the tax rates. Please try again later. If the problem persists, please contact support.',

  // Firms and the business profile
  ERROR_FIRM_UPDATE_SUCCESS: 'Firm updated successfully.',
  ERROR_PROFILE_DATA_VALID: 'Entered data is valid',
  ERROR_PROFILE_NAME_EMPTY: 'Business name can not be left empty.',
  ERROR_PROFILE_NUMBER_EMPTY: 'Business phone number can not be left empty.',
  ERROR_PROFILE_EMAIL_EMPTY: 'Business email id can not be left empty.',
  ERROR_PROFILE_NUMBER_INVALID: 'Please enter a valid business phone number.',
  ERROR_PROFILE_EMAIL_INVALID: 'Please enter a valid business email id.',
  ERROR_PROFILE_UPDATE_SUCCESS: 'Profile updated successfully.',
  ERROR_PROFILE_UPDATE_FAILED:
    'Profile updation has been failed. Please try again later. If the problem persists, please contact support.',
  ERROR_FIRM_SAVE_SUCCESS: 'New firm saved successfully.',
  ERROR_FIRM_EMAIL_AND_PHONE_EMPTY: 'Firm email id and phone number can not both be left empty.',

  // Settings and their values
  ERROR_BACKUP_REMINDER_DAYS_LARGE: 'Reminder for backup should not be more than 5 days. Please enter again.',
  ERROR_QUANTITY_DECIMAL_VALUE_LARGE:
    'Quantity cannot have values with more than 5 digits after decimal. Please enter again.',
  ERROR_QUANTITY_DECIMAL_VALUE_SMALL: 'This value can not be less than 1. Please enter again.',
  ERROR_AUTO_BACKUP_DURATION_VALUE_LARGE: 'This value can not be greater than 7 days. Please enter again.',
  ERROR_AUTO_BACKUP_DURATION_VALUE_SMALL: 'This value can not be less than 1. Please enter again.',
  ERROR_AMOUNT_DECIMAL_VALUE_LARGE:
    'Amount cannot have values with more than 5 digits after decimal. Please enter again.',
  ERROR_AMOUNT_DECIMAL_VALUE_SMALL: 'This value can not be less than 1. Please enter again.',
  ERROR_BACKUP_REMINDER_DAYS_INVALID: 'Invalid value for backup reminder days. Please enter again.',
  ERROR_QUANTITY_DECIMAL_VALUE_INVALID: 'Invalid value for digits after decimal. Please enter again.',
  ERROR_AUTO_BACKUP_DURATION_VALUE_INVALID: 'Invalid value for backup period. Please enter again.',
  ERROR_AMOUNT_DECIMAL_VALUE_INVALID: 'Invalid value for digits after decimal. Please enter again.',
  ERROR_ENTER_CORRECT_UPI_IFSC: 'UPI IFSC should be 11 characters. E.g. HDFC1234567',
  ERROR_ENTER_CORRECT_UPI_ACCOUNT_NUMBER: 'UPI Account number should be between 9 to 18 digits.',
  ERROR_ENTER_CORRECT_PHONE_NUMBER: 'Please enter correct 10 digits phone number.',
  ERROR_CORRECT_PHONE_NUMBER_DIGITS: 'Phone number can not starts with 1 to 5.',

  // Prefixes, payment terms and additional charges
  ERROR_ADDITIONAL_CHARGES_EDIT_SUCCESS: 'Value changed successfully.',
  ERROR_ADDITIONAL_CHARGES_EDIT_FAILED:
    'Value changing failure.Please try again later. If the problem persists, please contact supprt',
  ERROR_PAYMENT_TERM_SAVE_SUCCESS: 'Payment term created successfully',
  ERROR_PAYMENT_TERM_SAVE_FAILED: 'Payment term creation failed',
  ERROR_PAYMENT_TERM_UPDATE_FAILED: 'Payment term updation failed',
  ERROR_PAYMENT_TERM_UPDATE_SUCCESS: 'Payment term updated successfully',
  ERROR_PAYMENT_TERM_NAME_EMPTY: 'Payment term name can not be left empty.',
  ERROR_PAYMENT_TERM_DAYS_EMPTY: 'Payment term days can not be left empty.',
  ERROR_PAYMENT_TERM_DUPLICATE: 'Specified payment term already exists, please use a different name or number of days.',
  ERROR_PREFIX_UPDATE_SUCCESS: 'Prefix updated successfully',
  ERROR_PREFIX_UPDATE_FAILED: 'Prefix updation failed',
  ERROR_PREFIX_CREATED_SUCCESS: 'Prefix created successfully',
  ERROR_PREFIX_DELETE_SUCCESS: 'Prefix deleted successfully',
  ERROR_PREFIX_DELETE_FAILED: 'Prefix deletion failed',

  // Passcodes
  ERROR_PASSCODE_CREATION_SUCCESS: 'Passcode created successfully.',
  ERROR_PASSCODE_CREATION_FAILURE:
    'Passcode creation failed due to an internal error. Please contact Borvik tech support team.',
  ERROR_PASSCODE_INVALID: 'Invalid passcode. Please enter a valid 4 digit passcode.',
  ERROR_PASSCODE_CHECK_SUCCESS: 'Passcode check successful.',
  ERROR_PASSCODE_MASTER_MATCH: 'Master passcode matched.',
  ERROR_PASSCODE_NOT_SET: 'Passcode is not set.',
  ERROR_PASSCODE_UPDATE_SUCCESS: 'Passcode updated successfully.',
  ERROR_PASSCODE_UPDATE_FAILED:
    'Failed to update the passcode. Please try again. If the problem persists, please contact support',
  ERROR_OLD_PASSCODE_INCORRECT: 'Old Passcode Incorrect.',
  ERROR_OLD_PASSCODE_CORRECT: 'Old Passcode Correct.',

  // Users, roles and permissions
  ERROR_URP_SETUP_FAILED: 'Failed to setup users permssion',
  ERROR_URP_SETUP_SUCCESS: 'Users permission setup successful',
  ERROR_URP_USER_SAVE_FAILED: 'Failed to save new user role ',
  ERROR_URP_USER_SAVE_SUCCESS: 'New user saved successfully',
  ERROR_URP_USER_ROLE_SAVE_FAILED: 'User role creation failed',
  ERROR_URP_USER_ROLE_SAVE_SUCCESS: 'User role created successfully',
  ERROR_URP_USER_ROLE_UPDATE_FAILED: 'User role updation failed',
  ERROR_URP_USER_ROLE_UPDATE_SUCCESS: 'User role updated successfully',
  ERROR_URP_UNIQUE_USER_NAME: 'This user name already exists. Please enter a new user name.',
  ERROR_URP_UNIQUE_USER_PSSD: 'This passcode can not be used. Please enter a different passcode.',
  ERROR_URP_USERS_ACTIVITY_LOG_FAILED: 'Users activity log creation failed',
  ERROR_URP_USERS_ACTIVITY_LOG_SUCCESS: 'Users activity log created successfully',
  ERROR_URP_TOGGLE_ACCESS_ERROR: 'Please Login as admin to turn user management on or off',
  ERROR_URP_USER_LIST_ACCESS_ERROR: 'Please Login as admin to see the users',
  ERROR_URP_USER_TOGGLE_ADMIN_ACCESS_ERROR: 'Please Login as Primary Admin to activate or deactivate an admin',

  // Companies and backup files
  ERROR_DB_CREATION_SUCCESS: 'Company created successfully',
  ERROR_COMPANY_EDIT_SUCCESS: 'Compnay Editing Success',
  ERROR_COMPANY_EDIT_FAILURE:
    ' Failed to Edit Comapny. Please try again later. If the problem persists, please contact support.',
  ERROR_DB_UNSUPPORTED: 'Unsupported format of backup file. Please select a valid Borvik backup',
  ERROR_DB_VERSION_LOWER:
    'This backup is from older version of Borvik Android app, please upgrade your android app, then take the backup and restore in desktop',
  ERROR_DB_VERSION_HIGHER: 'This backup is from newer version of Borvik app, please upgrade your current app.',

  // Close book
  ERROR_CONDENSE_PROCESS_SUCCESS: 'Books closed successfully.',
  ERROR_CLOSEBOOK_PROCESS_PREFIX_FAILED: 'Prefix migration failed',
  ERROR_CLOSEBOOK_PROCESS_PREFIX_SUCCESS: 'Prefix migrated successfully',
  ERROR_CLOSE_BOOK_BACKUP_FAILED:
    'Some error occurred while taking the backup. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_CLOSE_BOOK_BACKUP_NOT_SELECTED:
    'You have not selected the file name for the backup. Taking backup before closing books is mandatory. Please select a file name for backup.',
  ERROR_CLOSE_BOOK_PARTY_ERROR:
    'Some error occurred while closing Party details. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_CLOSE_BOOK_PREFIX_ERROR:
    'Some error occurred while migrating prefix. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_CLOSE_BOOK_ITEM_ERROR:
    'Some error occurred while closing Item details. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_CLOSE_BOOK_BANK_ERROR:
    'Some error occurred while closing Bank details. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_CLOSE_BOOK_LOAN_ERROR:
    'Some error occurred while closing Loan details. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_CLOSE_BOOK_CASH_IN_HAND_ERROR:
    'Some error occurred while closing Cash-in-hand details. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_CLOSE_BOOK_CHEQUE_ERROR:
    'Some error occurred while closing Cheque details. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_CLOSE_BOOK_TRANSACTION_ERROR:
    'Some error occurred while closing Transaction details. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_CLOSE_BOOK_ERROR:
    'Some error occurred while closing books. Please try again later. If the problem persists, please contact our technical support.',

  // Sync and signed-in accounts
  ERROR_AUTO_SYNC_FAILED_NO_INTERNET:
    'Sync failed as there is no internet connection. Please check your connection and try again.',
  ERROR_AUTO_SYNC_FAILED: 'Sync failed. Please try again later. If the problem persists, please contact support.',
  ERROR_SYNC_VALID_MAIL_PHONE: 'Please enter a valid email id or phone number.',
  ERROR_SYNC_INVITE_SUCCESS: 'Invitation sent successfully.',
  ERROR_SYNC_AUTO_BACKUP_ADMIN: 'Only the admin of this company can change the auto backup.',
  ERROR_SYNC_AUTO_BACKUP_ADMIN2: 'Only the admin of this company can take a backup.',
  ERROR_SYNC_COMPANY_PERMISSION_DENIED: "You don't have permission to open this company. Contact admin",
  ERROR_SYNC_UPDATED_TRY_SAVING_AGAIN: 'This company has just been updated by another user. Please try saving again.',
  ERROR_USER_NOT_AUTHORISED: 'You are not authorised to use this company.',
  ERROR_USER_NOT_AUTHENTICATED: 'You are not logged in. Please login and try again.',
  ERROR_USER_LOGGEDOUT_NOT_AUTHENTICATED: 'You have been logged out. Please login again to use this company.',
  ERROR_USER_PERMISSION_DELETE: "You don't have permission to delete this user. Contact admin",
  ERROR_USER_NOT_ONLINE: 'You are not online. Please check your internet connection and try again.',
  ERROR_AUTO_SYNC_IN_PROGRESS: 'Sync is in progress. Please wait.',
  ERROR_AUTO_SYNC_NOT_IN_SYNC: 'This company is not in sync. Please sync it and try again.',
  ERROR_SYNC_UPDATE_FAILED: 'Some error occured in sync, please login or check your internet connection and try again',
  ERROR_SYNC_CLOSE_BOOK: 'Books can not be closed while this company is synced. Please turn sync off first.',
  ERROR_SYNC_INVITE_FAILED: 'Invitation to add user failed, please contact borvik customer support.',
  ERROR_ONLY_ADMIN_SYNC: 'Only the admin of this company can turn sync on or off.',
  ERROR_ONLY_ADMIN_SYNC_CLOSEBOOK: 'Only the admin of this company can close its books.',
  ERROR_NOT_AUTHORIZED_FOR_AUTO_SYNC: 'You are not authorised to sync this company.',
  ERROR_SYNC_USING_OLD_DB:
    'This company file is older than the synced one. Please open the company from the company list again.',
  ERROR_SYNC_QUERY_SIZE_LIMIT_EXCEEDED: 'Operation not successful, data size limit exceeded. ',
  ERROR_SYNC_LOGIN_DB_UPGRADE: 'Please login to upgrade this synced company.',
  ERROR_USER_NOT_AUTHORISED_AFTER_LOGOUT:
    'You are logged out and not authorised to use this company , you will be redirected to company list',
  ERROR_SYNC_USER_ADDED: 'User added successfully.',
  ERROR_URP_USER_TOGGLE_SYNC_ACCESS_ERROR: 'A user who syncs this company can not be deactivated here.',
  ERROR_URP_USER_SYNC_ACCESS_DELETE_ERROR: 'A user who syncs this company can not be deleted here.',

  // Printing and e-way bill
  ERROR_PRINT_THERMAL_PRINTER_FAILED:
    'Failed to print on the thermal printer. Please try again later. If the problem persists, please contact our technical support.',
  ERROR_EWAYBILL_LOGIN_SUCCESS: 'E-way bill login successful.',
  ERROR_INVALID_LOGIN_CREDENTIALS: 'Invalid user name or password.',
  ERROR_EWAYBILL_LOGIN_FAILED:
    'E-way bill login failed. Please try again later. If the problem persists, please contact support.',
  ERROR_EWAYBILL_LOGIN_TAXPRO_CREDENTIALS: 'Please check the user name and password of your e-way bill account.',
} as const;
