import { StringConstants as shared } from '@shared/vocabulary/ui-strings';

const currencyByCountry: Readonly<Record<string, string>> = { IN: 'Rs', US: '$' };

export const StringConstants = {
  ...shared,

  // Storage and intent keys
  SharedPreferenceName: 'Borvik.SharedPreferences',
  PasscodeKey: 'Borvik.Passcode',
  PasscodeMasterKey: 'Borvik.PasscodeMaster',
  FirstTimeLaunchView: 'Borvik.FirstTimeLaunchView',
  editItemId: 'com.myapp.quimbo.ItemEditSelected',
  itemAdjTxnId: 'com.myapp.quimbo.ItemAdjTxnId',
  itemDetailItemId: 'com.myapp.quimbo.ItemListItemSelected',
  itemAdjustmentItemId: 'com.myapp.quimbo.ItemDetailItemSelected',
  isEditAdjustment: 'com.myapp.quimbo.IsEditItemAdjustment',
  passcodeNotPresent: 'passcode_not_found',
  bankDetailAccountId: 'com.myapp.quimbo.ItemListItemSelected',
  editBankAccountId: 'paymentTypeId',
  bankAdjustmentBankId: 'bankAdjustmentBankId',
  bankAdjustmentTxnId: 'bankAdjustmentTxnId',
  cashAdjustmentTxnId: 'cashAdjustmentTxnId',
  editTxnMessageSelectedTxn: 'selectedTxnFromTxnSelectionScreen',
  intentChequeId: 'intentChequeId',
  passOnActivityName: 'com.myapp.passonActivityName',
  currencyChangeSettings: 'com.myapp.quimbo.currencyChangeSettings',
  DailyReminderIntent: 'ACTION_TALVEX_DAILY_REMINDER',
  RemindOnIntent: 'ACTION_TALVEX_REMINDON_REMINDER',
  SendSMSOnIntent: 'ACTION_TALVEX_SENDSMSON_REMINER',
  RetentionAlarmIntent: 'ACTION_TALVEX_RETENTION_REMINER',

  // Words and labels
  forgotPasscodeTitle: 'Forgot Passcode',
  backupReminderTitle: 'Backup Reminder',
  itemOpeningStockString: 'Opening Stock',
  openCashInHandString: 'Opening Cash',
  itemAddAdjustmentString: 'Add Stock',
  itemReduceAdjustmentString: 'Reduce Stock',
  bankAddAdjustmentString: 'Deposit money',
  bankReduceAdjustmentString: 'Withdraw money',
  bankAddAdjustmentWithoutCashString: 'Increase balance',
  bankReduceAdjustmentWithoutCashString: 'Reduce balance',
  cashAddAdjustmentString: 'Add cash',
  cashReduceAdjustmentString: 'Reduce cash',
  quantityTotalString: 'Total Quantity :',
  amountTotalString: 'Subtotal :',
  orderCompletedString: 'Order Completed',
  orderOverdueString: 'Order Overdue',
  orderDueToday: 'Order Due Today',
  orderOpen: 'Order Open',
  deliveryChallanCompletedString: 'Closed',
  deliveryChallanDueToday: 'Challan Due Today',
  deliveryChallanOpen: 'Open',
  quotaionCompletedString: 'Quotation Completed',
  quotationDueToday: 'Quotation Due Today',
  quotationOpen: 'Quotation Open',
  cash: 'Cash',
  cashSale: 'Cash Sale',
  dateMonthYear: '1',
  monthYear: '2',
  ITEM_DISCOUNT_TYPE_PERCENT: 'Discount %',
  ITEM_DISCOUNT_TYPE_AMOUNT: 'Discount Amount',
  ewayV1: 'v1',
  ewayV2: 'v2',
  SELECT_THERMAL_PRINTER_TYPE_HEADING: 'Printing Type',

  // Numbers and the currency lookup
  clusterizeRow: 50,
  clusterizeBlock: 3,
  getCurrencySymbol: (countryCode: string): string | undefined => currencyByCountry[countryCode],
  getCurrencyMap: currencyByCountry,
  settingProductType: 1,
  settingServiceType: 2,
  settingProductAndService: 3,
  maxOpenCountForEditPreviewSection: 3,

  // Patterns
  numberRegex: '[^0-9]',
  catalogueLinkRegex: /<catalogue_link>/i,
  orderLinkRegex: /<order_link>/i,
  storeNameRegex: /<store_name>/i,
  emailRegex: /^([a-zA-Z0-9._-]+@[a-zA-Z0-9._-]+\.[a-zA-Z0-9_-]+)$/,
  emailMatchRegex: /([a-zA-Z0-9._-]+@[a-zA-Z0-9._-]+\.[a-zA-Z0-9_-]+)/gi,
  phoneRegex: /^\+?[0-9 ()-]{0,30}$/,
  positiveIntRegex: /^([0-9]+)?$/,
  bankAccountNumberRegex: '^[0-9]*$',
  ifscCodeRegex: '^[A-Za-z]{4}[a-zA-Z0-9]{7}$',

  // Messages and message templates
  BackupReminderMessage:
    'You have taken the last backup on %s. We recommend you take the backup to your email now to keep your data safe.',
  retentionTitle1: 'Your books are waiting',
  retentionDetail1: "Record today's sales and purchases to keep your accounts up to date.",
  retentionTitle2: 'We miss you',
  retentionDetail2: 'Open Borvik to see who owes you money.',
  tooltipTextForStateOnSale:
    'The state where the goods or services are supplied. It decides which taxes apply to this sale.',
  tooltipTextForStateOnSaleReturn:
    'The state where the returned goods or services were supplied. It decides which taxes apply to this credit note.',
  tooltipTextForStateOnPurchase:
    'The state where you receive the goods or services. It decides which taxes apply to this purchase.',
  tooltipTextForStateOnPurchaseReturn:
    'The state where you received the returned goods or services. It decides which taxes apply to this debit note.',
  REMINDER_NOTIFICATION_TEXT: 'You have payments to collect today.',
  PARTY_SMS_TXT: 'Send a message to the party',
  PARTY_SMS_AND_REMINDER_NOTIFICATION_TEXT: 'Send a message to the party and remind me',
  DEFAULT_REMINDER_TEXT: 'Please pay the balance amount.',
  DEFAULT_REMINDER_TEXT_OUTSIDE_INDIA: 'Please pay the balance amount.',
  BALANCE_AMOUNT_TAG_MISSING_IN_MESSAGE:
    '"&lt;balance amount&gt;" must be included in your message for displaying balance amount',
  DEFAULT_CATALOGUE_MESSAGE:
    'Hi,\n1. Click on the link. <catalogue_link>\n2. Check all items.\n3. Send me the item code/Name to place an order.\n\nCall me if you have any queries.',
  DEFAULT_ONLINE_ORDER_MESSAGE:
    'Please find the details of the order placed at <store_name> in the link below:\n<order_link>',
  BACKUP_DRIVE_SUCCESS_MESSAGE: 'Backup saved to Google Drive successfully.',
  BACKUP_DRIVE_FAILURE_MESSAGE: 'Failed to save the backup to Google Drive. Please try again.',
  GOOGLE_CONTACT_SUCCESS_MESSAGE: 'Google contacts imported successfully.',
  GOOGLE_CONTACT_FAILURE_MESSAGE: 'Failed to import Google contacts. Please try again.',

  // Excel import texts
  DOWNLOAD_SAMPLE_ITEM_EXCEL_FIRST_LINE: 'Download .xls/.xlsx (excel sheet)',
  DOWNLOAD_SAMPLE_ITEM_EXCEL_SECOND_LINE: 'template file to enter Data',
  UPLOAD_EXCEL_SHEET: 'Upload your .xls/ .xlsx (excel sheet)',

  // Links
  SYNC_TUTORIAL_VIDEO_URL: 'https://borvik.example/videos/sync',
  TALLY_TUTORIAL_VIDEO_URL: 'https://borvik.example/tutorials/tally',
  URP_INTRO_VIDEO: 'https://borvik.example/videos/user-roles',
} as const;
