/** Texts and patterns that both sides read by name. */
export const StringConstants = {
  // Words and labels
  SIGNATURE_TEXT: 'Authorized Signatory',
  paymentStatusPaid: 'Paid',
  paymentStatusUnPaid: 'Unpaid',
  paymentStatusPartial: 'Partial',
  paymentStatusUsed: 'Used',
  paymentStatusUnUsed: 'Unused',
  paymentStatusOverDue: 'Overdue',
  MY_COMPANY: 'My Company',

  // Patterns
  GSTINregex:
    '(^[0-9]{2}[a-zA-Z]{5}[0-9]{4}[a-zA-Z]{1}[0-9A-Za-z]{1}[Zz0-9A-Ja-j]{1}[0-9a-zA-Z]{1}$)|(^[0-9]{4}[A-Z]{3}[0-9]{5}[UO]{1}[N][A-Z0-9]{1}$)|(^[0-9]{4}[a-zA-Z]{3}[0-9]{5}[N][R][0-9a-zA-Z]{1}$)|(^[0-9]{2}[a-zA-Z]{5}[0-9]{4}[a-zA-Z]{1}[1-9A-Za-z]{1}[Z]{1}[0-9a-zA-Z]{1}$)|(^[0-9]{4}[A][R][0-9]{7}[Z]{1}[0-9]{1}$)|(^[0-9]{2}[a-zA-Z]{4}[0-9]{5}[a-zA-Z]{1}[0-9]{1}[Zz1-9A-Ja-j]{1}[0-9a-zA-Z]{1}$)|(^[0-9]{4}[a-zA-Z]{3}[0-9]{5}[0-9]{1}[Z]{1}[0-9]{1}$)|(^[0-9]{2}[a-zA-Z]{5}[0-9]{4}[a-zA-Z]{1}[1-9A-Za-z]{1}[C]{1}[0-9a-zA-Z]{1}$)',
  balanceAmountRegex: /<balance amount>/i,
  dateRegex: /^(0?[1-9]|[12][0-9]|3[01])[/](0?[1-9]|1[012])[/]\d{4}$/,
  positiveNumRegex: /^([0-9]+)?(\.([0-9]+)?)?$/,

  // Messages
  DEFAULT_REMINDER_MESSAGE: "Hi,\nIt's a friendly reminder to you for paying <balance amount> to me.\n",

  // Excel import texts
  SAMPLE_EXCEL_FOOTER_MESSAGE:
    "** Please leave the cell value empty if you don't need it. Please don't change the headers.",
  IMPORT_ITEM_NAME_EMPTY: 'Item name cannot be left empty',
  IMPORT_ITEM_NAME_DUPLICATE: 'Item with same name is already present. Duplicate item names are not allowed.',
  IMPORT_ITEM_CODE_DUPLICATE: 'Item with same item code is already present. Duplicate item codes are not allowed.',
  IMPORT_ITEM_INVALID_HSN: 'Only numbers/ numeric digits are allowed in HSN.',
  IMPORT_ITEM_INVALID_SALE_PRICE: 'Only positive numbers are allowed in sale price.',
  IMPORT_ITEM_INVALID_PURCHASE_PRICE: 'Only positive numbers are allowed in purchase price.',
  IMPORT_ITEM_INVALID_DISCOUNT: 'Discount % should be between 1 to 100',
  IMPORT_ITEM_INVALID_OPEN_STOCK: 'Only numbers/ numeric digits are allowed in Opening Stock Quantity.',
  IMPORT_ITEM_INVALID_MIN_STOCK: 'Only numbers/ numeric digits are allowed in Minimum Stock Quantity.',
  IMPORT_ITEM_INVALID_SECONDARY_UNIT: 'Base Unit and Secondary Unit should be different. ',
  IMPORT_ITEM_UNKNOWN_TAX:
    'This company has no such tax, or several. Enter one as the tax settings name it, or nothing: all rows with this text follow.',
  IMPORT_ITEM_INVALID_CONVERSION_RATE: 'Only numbers/ numeric digits are allowed in Conversion rate.',
  IMPORT_ITEM_BASEUNIT_CONVERSIONRATE_EMPTY: 'Base Unit and Conversion Rate are required for Secondary Unit',
  IMPORT_PARTY_NAME_EMPTY: 'Party name cannot be left empty',
  IMPORT_PARTY_NAME_DUPLICATE: 'Party with same name is already present. Duplicate Party names are not allowed.',
  IMPORT_PARTY_INVALID_CONTACT_NO: 'Only numbers/ numeric digits are allowed in Contact No.',
  IMPORT_PARTY_INVALID_EMAIL: 'The format of Email Id is not correct (Allowed format : name@example.com )',
  IMPORT_PARTY_INVALID_OPENING_BALANCE: 'Only numbers/ numeric digits are allowed in Opening Balance.',
  IMPORT_PARTY_BALANCE_SIDE:
    'It is not plain who owes this. Write Dr for what you receive and Cr for what you pay beside each amount.',
  IMPORT_PARTY_INVALID_OPENING_DATE_FORMAT: 'Valid Format of Opening date is - dd/mm/yyyy',
  IMPORT_PARTY_INVALID_GST_FORMAT:
    'You have entered invalid GST. Correct format of STRNno - [example : 21ABCDE1234A1ZF]',
  IMPORT_PARTY_INVALID_TIN_TRN_FORMAT: 'You have entered invalid NTN/TRN. Please check',
  IMPORT_PARTY_CODE_DUPLICATE: 'This party code is already used. Duplicate party codes are not allowed.',
  IMPORT_PARTY_INVALID_GST_TYPE: 'The GST type is Unregistered, Regular or Composition.',
  IMPORT_NO_RESULT: 'This cell has no result. Open the file in Excel, save it and select it again.',
  IMPORT_NOT_POSITIVE: 'Only positive numbers are allowed here.',
  IMPORT_TOO_LARGE: 'This number is too large.',
  IMPORT_TOO_LONG: 'This text is too long.',
  IMPORT_TOTALS: 'This row holds the totals of the list.',
} as const;
