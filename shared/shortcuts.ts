/** A keyboard shortcut of the program. What it does is decided by the window. */
export interface ShortcutEntry {
  label: string;
  altKey: boolean;
  shiftKey: boolean;
  /** Control, or Command on macOS. */
  ctrlKey: boolean;
  /** An upper-case letter, a digit or "Tab". */
  keyValue: string;
  /** The page name by which a navigation entry finds its shortcut. */
  fileName?: string;
  /** The permission resource whose view right the shortcut relates to. */
  urpResourceName?: string;
}

function shortcut(label: string, keys: string, fileName?: string, urpResourceName?: string): ShortcutEntry {
  const held = keys.split('+');
  const keyValue = held.pop() as string;
  return {
    label,
    altKey: held.includes('Alt'),
    shiftKey: held.includes('Shift'),
    ctrlKey: held.includes('Ctrl'),
    keyValue,
    fileName,
    urpResourceName,
  };
}

/** Shortcuts that belong to a screen. */
const URP_RELATED_SHORTCUTS: readonly ShortcutEntry[] = [
  shortcut('Party to Party Transfer', 'Alt+J', undefined, 'P2P_PAID'),
  shortcut('Sale', 'Alt+S', 'TXN_TYPE_SALE', 'SALE'),
  shortcut('Purchase', 'Alt+P', 'TXN_TYPE_PURCHASE', 'PURCHASE'),
  shortcut('Payment-In', 'Alt+I', 'TXN_TYPE_CASHIN', 'PAYMENT_IN'),
  shortcut('Payment-Out', 'Alt+O', 'TXN_TYPE_CASHOUT', 'PAYMENT_OUT'),
  shortcut('Expense', 'Alt+E', 'TXN_TYPE_EXPENSE', 'EXPENSES'),
  shortcut('Add Party', 'Alt+N', 'NewContact.html', 'PARTY'),
  shortcut('Add Item', 'Alt+A', 'NewItems.html', 'ITEM'),
  shortcut('Sale Order', 'Alt+F', 'TXN_TYPE_SALE_ORDER', 'SALE_ORDER'),
  shortcut('Purchase Order', 'Alt+G', 'TXN_TYPE_PURCHASE_ORDER', 'PURCHASE_ORDER'),
  shortcut('Delivery Challan', 'Alt+D', 'TXN_TYPE_DELIVERY_CHALLAN', 'DELIVERY_CHALLAN'),
  shortcut('Estimate', 'Alt+M', 'TXN_TYPE_ESTIMATE', 'ESTIMATE_QUOTATION'),
  shortcut('Cr. Note/Sale Return', 'Alt+R', 'TXN_TYPE_SALE_RETURN', 'CREDIT_NOTE'),
  shortcut('Dr. Note/Purchase Return', 'Alt+L', 'TXN_TYPE_PURCHASE_RETURN', 'DEBIT_NOTE'),
  shortcut('Add Bank Account', 'Alt+B', 'NewBankAccount.html', 'BANK_ACCOUNT'),
  shortcut('Other Income', 'Alt+Q', 'TXN_TYPE_OTHER_INCOME', 'OTHER_INCOME'),
  shortcut('Home', 'Shift+H', 'BusinessStatus.html', 'BUSINESS_DASHBOARD'),
  shortcut('Parties', 'Shift+P', 'ViewParties.html', 'PARTY'),
  shortcut('Items', 'Shift+I', 'ViewItems.html', 'ITEM'),
  shortcut('Reports', 'Shift+R', 'ViewReports.html'),
  shortcut('Bank Accounts', 'Shift+B', 'ViewBankAccount.html', 'BANK_ACCOUNT'),
  shortcut('Cash In Hand', 'Shift+C', 'ViewCashInHand.html', 'CASH_IN_HAND'),
  shortcut('Expenses', 'Shift+E', 'ViewExpenseList.html', 'EXPENSES'),
  shortcut('Other Incomes', 'Shift+N', 'ViewIncomeList.html', 'SALE_REPORT'),
  shortcut('Orders', 'Shift+O', 'ViewOrderForm.html', 'SALE_REPORT'),
  shortcut('Estimate/Quotations', 'Shift+S', 'ViewEstimate.html', 'ESTIMATE_QUOTATION'),
  shortcut('Cheques', 'Shift+U', 'ViewOpenCheques.html', 'CHEQUES'),
  shortcut('Settings', 'Shift+1', 'Settings.html'),
];

const OTHER_SHORTCUTS: readonly ShortcutEntry[] = [
  shortcut('View Print Center', 'Shift+2', 'ViewPrintCenter'),
  shortcut('Calculator', 'Shift+3'),
  shortcut('Refer And Earn', 'Shift+4', 'ReferAndEarn.html'),
  shortcut('Save', 'Ctrl+S'),
  shortcut('Save & New', 'Ctrl+N'),
  shortcut('Save & Print', 'Ctrl+P'),
  shortcut('Save & Preview', 'Ctrl+R'),
  shortcut('Generate Eway Bill', 'Ctrl+E'),
  shortcut('Open New Tab', 'Ctrl+T'),
  shortcut('Close Current Tab', 'Ctrl+W'),
  shortcut('Open Next Tab', 'Ctrl+Tab'),
  shortcut('Open Previous Tab', 'Ctrl+Shift+Tab'),
];

/** Every shortcut; the first that matches a key press is the one meant. */
export const APP_SHORTCUTS: readonly ShortcutEntry[] = [...URP_RELATED_SHORTCUTS, ...OTHER_SHORTCUTS];

/** The catalogue; with a test of view rights, less the shortcuts of the resources that fail it. */
export const getShortcuts = (mayView: (resource: string) => boolean = () => true): ShortcutEntry[] =>
  APP_SHORTCUTS.filter(({ urpResourceName }) => !urpResourceName || mayView(urpResourceName));
