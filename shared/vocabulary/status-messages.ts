/**
 * The outcomes of operations. The sentence itself is the status: callers compare it letter for letter,
 * so every blank counts and no text is ever translated or changed.
 */
export const ErrorCode = {
  // General outcomes
  SUCCESS: 'SUCCESS',
  FAILED: 'Operation failed due to some reason. Please try again. If the problem persists, please contact support',

  // Parties and party groups
  ERROR_NAME_ALREADY_EXISTS: 'This party name already exist. Create a new party name.',
  ERROR_NAME_EMPTY: 'Party name can not be left empty.',
  ERROR_NAME_DOESNT_EXIST: "Party name doesn't exist, please create a new party.",
  ERROR_PARTYGROUP_SAVE_SUCCESS: 'New group saved successfully.',
  ERROR_PARTYGROUP_UPDATE_SUCCESS: 'Group updated successfully.',
  ERROR_PARTYGROUP_DELETE_SUCCESS: 'Group deleted successfully.',
  ERROR_PARTYGROUP_NAME_EMPTY_FAILED: 'Group name can not be left empty.',
  ERROR_PARTYGROUP_SAVE_FAILED:
    'Failed to save the group. Please try again. If the problem persists, please contact support',
  ERROR_PARTYGROUP_UPDATE_FAILED:
    'Failed to update the group. Please try again. If the problem persists, please contact support',
  ERROR_PARTYGROUP_DELETE_FAILED:
    'Failed to delete the group. Please try again. If the problem persists, please contact support',
  ERROR_PARTYGROUP_ALREADYEXISTS: 'Specified group already exists, please use a different group name.',
  ERROR_NAME_DELETE_FAILED:
    'This party can not be deleted as it is already used in transactions. Please delete all transactions before deleting the party.',
  ERROR_PAYMENT_ALERT_DATE_SAVE_SUCCESS: 'Payment reminder date saved successfully.',
  ERROR_PAYMENT_ALERT_DATE_SAVE_FAILURE:
    'Failed to save the payment reminder date. Please try again. If the problem persists, please contact support',

  // Items and item categories
  ERROR_ITEM_ALREADY_EXISTS: 'This item name already exist. Create a new item name.',
  ERROR_ITEM_CODE_ALREADY_EXISTS: 'Item with same item code already exists. Please enter new item code.',
  ERROR_ITEM_NOT_PRESENT: 'This item name is not present. Please add the item before making transactions. ',
  ERROR_ITEM_NAME_EMPTY: 'Item name can not be left empty',
  ERROR_ITEM_UPDATE_FAILED: 'Failed to update items. Please try again. If the problem persists, please contact support',
  ERROR_ITEM_UPDATE_SUCCESS: 'Items updated successfully',
  ERROR_ITEMCATEGORY_SAVE_SUCCESS: 'New category saved successfully.',
  ERROR_ITEMCATEGORY_UPDATE_SUCCESS: 'Category updated successfully.',
  ERROR_ITEMCATEGORY_DELETE_SUCCESS: 'Category deleted successfully.',
  ERROR_ITEMCATEGORY_SAVE_FAILED:
    'Failed to save the category. Please try again. If the problem persists, please contact support',
  ERROR_ITEMCATEGORY_UPDATE_FAILED:
    'Failed to update the category. Please try again. If the problem persists, please contact support',
  ERROR_ITEMCATEGORY_DELETE_FAILED:
    'Failed to delete the category. Please try again. If the problem persists, please contact support',
  ERROR_ITEMCATEGORY_DOESNOTEXIST:
    'Specified category doesn\'t exist, please create a new group by clicking on "Add new category"',
  ERROR_ITEMCATEGORY_ALREADYEXISTS: 'Specified category already exists, please use a different name.',
  ERROR_ITEMCATEGORY_NAME_EMPTY_FAILED: 'Category name can not be left empty.',
  ERROR_GENERALCATEGORY_NOT_EDITABLE: 'General category cannot be edited/deleted',
  ERROR_ITEM_SAVE_SUCCESS: 'New item saved successfully.',
  ERROR_ITEM_DELETE_SUCCESS: 'Item has been successfully deleted.',
  ERROR_ITEM_DELETE_FAILED:
    'This item can not be deleted as it is already used in transactions. Please delete all transactions before deleting the item.',
  ERROR_ITEM_SAVE_FAILED: 'Failed to save the item. Please try again. If the problem persists, please contact support',
  ERROR_ITEM_TYPE_UPDATE_SUCCESS: 'Successfully updated.',
  ERROR_ITEM_TYPE_UPDATE_FAILED:
    'Failed to update item type. Please try again later. If the problem persists, please contact support.',

  // Item units
  ERROR_ITEM_UNIT_CANT_CHANGE:
    'You can not change the unit for this item as unit has already been used in transaction.',
  ERROR_UNIT_UPDATE_SUCCESS: 'Item Unit updated successfully.',
  ERROR_UNIT_DELETE_FAILED:
    'Failed to delete Item Unit. Please try again later. If the problem persists, please contact support.',
  ERROR_UNIT_DELETE_SUCCESS: 'Item Unit deleted successfully.',
  ERROR_UNIT_MAPPING_UPDATE_SUCCESS: 'Item Unit Mapping updated successfully.',
  ERROR_UNIT_MAPPING_UPDATE_FAILED:
    'Failed to update Item Unit Mapping. Please try again later. If the problem persists, please contact support.',
  ERROR_UNIT_WITH_SAME_SHORT_NAME_EXISTS:
    'Item unit with the same short name exists. Please try saving with other name.',
  ERROR_UNIT_WITH_SAME_FULL_NAME_EXISTS: 'Item unit with the same name exists. Please try saving with other name.',
  ERROR_UNIT_FULL_NAME_EMPTY_FAILED: 'Unit full name can not be left empty.',
  ERROR_UNIT_SHORT_NAME_EMPTY_FAILED: 'Unit short name can not be left empty.',
  ERROR_SELECT_BASE_UNIT:
    'Your changes could not be saved due to invalid base unit. Please select a valid base unit and try again.',

  // Stock adjustments
  ERROR_ITEM_ADJ_SAVE_SUCCESS: 'Item adjustment saved successfully.',
  ERROR_ITEM_ADJ_SAVE_FAILED:
    'Failed to save the item adjustment. Please try again. If the problem persists, please contact support',
  ERROR_ITEM_ADJ_DELETE_SUCCESS: 'Stock adjustment has been successfully deleted!',
  ERROR_ITEM_ADJ_DELETE_FAILED:
    'Failed to delete the stock adjustment. Please try again. If the problem persists, please contact support.',

  // Expense and other-income categories
  ERROR_EXPENSE_EMPTY: 'Expense Category can not be left empty.',
  ERROR_EXPENSE_NAME_EXISTS: 'Expense Category name already exists. Please enter new name.',
  ERROR_INCOME_SAVE_SUCCESS: 'New Income save successfully',
  ERROR_INCOME_NAME_EXISTS: 'Other Income name already exists. Please enter new name.',
  ERROR_EXPENSE_DELETE_SUCCESS: 'Expense Category has been deleted successfully.',
  ERROR_INCOME_DELETE_SUCCESS: 'Other Income has been deleted successfully.',
  ERROR_INCOME_DELETE_FAILED:
    'This income category can not be deleted as it is already used in transactions. Please delete all transactions before deleting the income category.',
  ERROR_EXPENSE_DELETE_FAILED:
    'This expense category can not be deleted as it is already used in transactions. Please delete all transactions before deleting the expense category.',

  // Transactions
  ERROR_TXN_INVALID_AMOUNT: 'Invalid value for amount. Please enter a valid value.',
  ERROR_TXN_DELETE_SUCCESS: 'Transaction has been deleted successfully.',
  ERROR_TXN_DELETE_FAILED:
    'Failed to delete the transaction. Please try again. If the problem persists, please contact support',
  ERROR_TRANSACTION_CANT_DELETE_CLOSE_CHQUE:
    'This transaction can not be deleted because cheque associated with the transaction is already closed. Re-open the cheque to delete this transaction.',
  ERROR_TRANSACTION_CANT_EDIT_CLOSE_CHQUE:
    'This transaction can not be edited because cheque associated with the transaction is already closed. Re-open the cheque to edit this transaction.',
  ERROR_TRANSACTION_CANT_EDIT_ORDER_CLOSED: 'This order can not be edited because it is already closed!!',
  ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_CASHIN:
    'Total received amount cannot be less than the selected linked payments',
  ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_PARTY_TO_PARTY_TRANSACTION: 'Amount cannot be less than linked amount',

  // Bank accounts, cash and cheques
  ERROR_BANK_DISPLAY_NAME_EXIST:
    'This display name is already being used by some other account. Please enter a new display name.',
  ERROR_NEW_BANK_INFO_SUCCESS: 'Bank account has been saved successfully.',
  ERROR_UPDATE_BANK_INFO_SUCCESS: 'Bank account has been updated successfully.',
  ERROR_NEW_BANK_INFO_FAILED:
    'Failed to save the bank info. Please try again later. If the problem persists, please contact support',
  ERROR_UPDATE_BANK_INFO_FAILED:
    'Failed to update the bank info. Please try again later. If the problem persists, please contact support',
  ERROR_BANK_LOAD_FAILED:
    'Failed to load account details. Please try again later. If the problem persists, please contact support.',
  ERROR_BANK_ADJ_DELETE_FAILED:
    'Failed to delete the transaction. Please try again. If the problem persists, please contact support.',
  ERROR_BANK_ADJ_AMOUNT_EMPTY: 'Amount can not be left empty.',
  ERROR_BANK_ADJ_BANK_EMPTY: 'Account name can not be left empty.',
  ERROR_BANK_ADJ_INVALID_ACCOUNT: 'Please select a valid bank account.',
  ERROR_NEW_BANK_ADJUSTMENT_SUCCESS: 'Transaction has been saved successfully',
  ERROR_NEW_BANK_ADJUSTMENT_FAILED:
    'Failed to save the transaction. Please try again. If the problem persists, please contact support.',
  ERROR_UPDATE_BANK_ADJUSTMENT_SUCCESS: 'Transaction has been updated successfully',
  ERROR_UPDATE_BANK_ADJUSTMENT_FAILED:
    'Failed to update the transaction. Please try again. If the problem persists, please contact support.',
  ERROR_CASH_ADJ_DELETE_SUCCESS: 'Transaction deleted successfully.',
  ERROR_BANK_DELETE_SUCCESS: 'Bank account has been deleted successfully.',
  ERROR_BANK_DELETE_FAILED:
    'Failed to delete the account. Please try again. If the problem persists, please contact support',
  ERROR_BANK_USED_IN_TRANSACTION:
    'This bank account can not be deleted as it already has transactions. Please delete all of them, bank entries too, before deleting the account.',
  ERROR_CHEQUE_STATUS_UPDATE_SUCCESS: 'Cheque status updated successfully.',
  ERROR_CHEQUE_STATUS_UPDATE_FAILED:
    'Failed to update cheque status. Please try again later. If the problem persists, please contact support.',
  ERROR_CHEQUE_CLOSE_ACCOUNT_EMPTY: 'Account name can not be left empty.',

  // Loan accounts
  ERROR_LOAN_ACCOUNT_SAVE_SUCCESS: 'Loan account created successfully',
  ERROR_LOAN_ACCOUNT_UPDATE_SUCCESS: 'Loan account updated successfully',
  ERROR_LOAN_ACCOUNT_DELETE_SUCCESS: 'Loan account deleted successfully',
  ERROR_LOAN_ACCOUNT_SAVE_FAILED: 'Loan account creation failed',
  ERROR_LOAN_ACCOUNT_UPDATE_FAILED: 'Loan account updation failed',
  ERROR_LOAN_ACCOUNT_DELETE_FAILED: 'Loan account deletion failed',
  ERROR_LOAN_TRANSACTION_SAVE_SUCCESS: 'Loan transaction created successfully',
  ERROR_LOAN_TRANSACTION_UPDATE_SUCCESS: 'Loan transaction updated successfully',
  ERROR_LOAN_TRANSACTION_DELETE_SUCCESS: 'Loan transaction deleted successfully',
  ERROR_LOAN_TRANSACTION_SAVE_FAILED: 'Loan transaction creation failed',
  ERROR_LOAN_TRANSACTION_UPDATE_FAILED: 'Loan transaction updation failed',
  ERROR_LOAN_TRANSACTION_DELETE_FAILED: 'Loan transaction deletion failed',

  // Taxes
  ERROR_TAX_CODE_NAME_EXISTS: 'This tax rate/group name already exists, please enter a new name.',
  ERROR_TAX_CODE_NAME_SAVE_SUCCESS: 'New tax rate saved successfully.',
  ERROR_TAX_GROUP_NAME_SAVE_SUCCESS: 'New tax group saved successfully.',
  ERROR_TAX_CODE_NAME_SAVE_FAILED:
    'Failed saving new tax rate. Please try again later. If the problem persists, please contact support.',
  ERROR_TAX_GROUP_NAME_SAVE_FAILED:
    'Failed saving new tax group. Please try again later. If the problem persists, please contact support.',
  ERROR_TAX_CODE_NAME_EDIT_SUCCESS: 'New tax rate edited successfully.',
  ERROR_TAX_GROUP_NAME_EDIT_SUCCESS: 'New tax group edited successfully.',
  ERROR_TAX_CODE_NAME_EDIT_FAILED:
    'Failed editing new tax rate. Please try again later. If the problem persists, please contact support.',
  ERROR_TAX_GROUP_NAME_EDIT_FAILED:
    'Failed editing new tax group. Please try again later. If the problem persists, please contact support.',
  ERROR_TAX_CODE_NAME_DELETE_SUCCESS: 'Tax rate deleted successfully.',
  ERROR_TAX_GROUP_NAME_DELETE_SUCCESS: 'Tax group deleted successfully.',
  ERROR_TAX_CODE_NAME_DELETE_FAILED:
    'Failed Deleting tax rate. Please try again later. If the problem persists, please contact support.',
  ERROR_TAX_RATE_EDIT_USED_IN_ITEM:
    'This tax rate is already used in item, chaning/deleting this will cause changes in item too. Do you wish to proceed?',
  ERROR_TAX_RATE_USED_IN_ITEM: 'Cannot Delete/Edit this tax rate since this is being used in item.',
  ERROR_TAX_RATE_USED_IN_GROUP: 'Cannot Delete/Edit this tax rate since this is being used in tax group.',
  ERROR_TAX_RATE_USED_IN_TRANSACTION: 'Cannot Delete/Edit this tax rate since this is being used in transaction.',
  ERROR_TAX_GROUP_USED_IN_ITEM: 'Cannot Delete/Edit this tax group since this is being used in item.',
  ERROR_TAX_GROUP_USED_IN_TRANSACTION: 'Cannot Delete/Edit this tax group since this is being used in transaction.',

  // Firms
  ERROR_FIRM_UPDATE_FAILED:
    'Failed to update firm. Please try again later. If the problem persists, please contact support.',
  ERROR_FIRM_SAVE_FAILED: 'Failed to save firm. Please try again later. If the problem persists, please contact supprt',
  ERROR_FIRM_NAME_EMPTY: 'Firm name cannot be empty. Please retry',
  ERROR_FIRM_ALREADYEXISTS: 'Specified firm already exists, please use a different name.',

  // Settings
  ERROR_SETTING_SAVE_FAILED:
    'Failed to save the setting. Please try again. If the problem persists, please contact support',
  ERROR_SETTING_SAVE_SUCCESS: 'Settings have been saved successfully.',

  // Prefixes
  ERROR_PREFIX_CREATED_FAILED: 'Prefix creation failed',

  // Users and permissions
  ERROR_URP_USER_UPDATE_FAILED: 'Failed to update user role',
  ERROR_URP_USER_UPDATE_SUCCESS: 'User updated successfully',
  ERROR_URP_USER_DEL_FAILED: 'Failed to delete user role',
  ERROR_URP_USER_DEL_SUCCESS: 'User deleted successfully',
  ERROR_URP_USER_LAST_ADMIN: 'The last active Primary Admin cannot be deleted, deactivated or demoted.',
  ERROR_URP_ACCESS_ERROR: 'Please Login as admin to save or edit',
  ERROR_URP_ACCESS_DELETE_ERROR: 'Please Login as admin to have permission to delete',
  ERROR_URP_ACCESS_EDIT_ERROR: "You don't have permission to edit these fields. Contact admin",

  // Companies
  ERROR_DB_ALREADY_EXISTS: 'This Business name already exists. Create a new Business Name',
  ERROR_DB_CREATION_FAILED: 'Company creation failed. Please try again',
} as const;
