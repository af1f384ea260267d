import type { FeatureName } from '../settings/feature-switches';
import { ITEM_NAME_MAX, PARTY_ADDRESS_MAX } from '../text-limits';

export interface ImportField<Name extends string = string> {
  field: Name;
  /** Heads its column in the template, and in an exported list where that does not say otherwise. */
  header: string;
  /** Other headings of its column, the likeliest first. The order of their words does not matter, nor do signs. */
  accepts?: readonly string[];
  /** The field whose heading tells this one, unless this one has a column of its own. */
  toldBy?: string;
  /** The field whose column speaks for this one too. */
  follows?: string;
  /** The switch that shows it. An import that brings it turns that on. */
  shownBy?: FeatureName;
  /** When the template has it, where that is not while it is shown. */
  inTemplate?: 'always' | 'never' | FeatureName;
  /** What its numbers count, or the side that they are on; any other field holds a text. */
  holds?: 'money' | 'quantity' | 'side';
  /** The longest text. */
  longest?: number;
}

export const PARTY_IMPORT_FIELDS = [
  {
    field: 'name',
    header: 'Name*',
    accepts: [
      ...['party name', 'party', 'customer name', 'customer', 'supplier name', 'supplier', 'account name'],
      ...['client name', 'client', 'vendor name', 'vendor', 'ledger name', 'ledger', 'account', 'particulars'],
    ],
    longest: 200,
  },
  {
    field: 'phone',
    header: 'Contact No.',
    accepts: ['phone', 'phone number', 'mobile', 'mobile number', 'contact', 'cell', 'cell number'],
  },
  { field: 'email', header: 'Email ID', accepts: ['email', 'e-mail', 'email address'] },
  { field: 'address', header: 'Address', accepts: ['billing address'], longest: PARTY_ADDRESS_MAX },
  {
    field: 'openingBalance',
    header: 'Opening Balance',
    accepts: [
      ...['current balance', 'closing balance', 'balance', 'balance amount', 'balance due', 'outstanding balance'],
      ...['outstanding amount', 'outstanding', 'amount due', 'due'],
    ],
    holds: 'money',
  },
  {
    field: 'balanceSide',
    header: 'Dr/Cr',
    accepts: [
      ...['debit or credit', 'to receive / to pay', 'receivable / payable', 'balance type', 'opening balance type'],
      ...['balance dr/cr', 'opening balance dr/cr', 'closing balance dr/cr', 'side'],
    ],
    holds: 'side',
    inTemplate: 'never',
  },
  {
    field: 'toReceive',
    header: 'To Receive',
    accepts: [
      ...['receivable', 'receivable amount', 'receivable balance', 'balance to receive', 'debit balance'],
      ...['opening balance debit', 'closing balance debit', 'current balance debit', 'debit amount', 'debit'],
    ],
    holds: 'money',
    inTemplate: 'never',
  },
  {
    field: 'toPay',
    header: 'To Pay',
    accepts: [
      ...['payable', 'payable amount', 'payable balance', 'balance to pay', 'credit balance'],
      ...['opening balance credit', 'closing balance credit', 'current balance credit', 'credit amount', 'credit'],
    ],
    holds: 'money',
    inTemplate: 'never',
  },
  { field: 'openingDate', header: 'Opening Date (dd/MM/yyyy)', accepts: ['opening date'] },
  {
    field: 'gstin',
    header: 'STRNNo.',
    accepts: [
      ...[
        'strn number',
        'tin number',
        'trn number',
        'gstin number',
        'gstin',
        'gstin / uin',
        'strn / ntn',
        'strn',
        'ntn',
      ],
      ...['tin', 'trn', 'gst number'],
    ],
    shownBy: 'gst_enabled',
  },
  { field: 'group', header: 'Group Name', accepts: ['group', 'party group'], shownBy: 'party_group_enabled' },
  {
    field: 'shippingAddress',
    header: 'Shipping Address',
    shownBy: 'party_shipping_address_enabled',
    longest: PARTY_ADDRESS_MAX,
  },
  { field: 'customerType', header: 'GST Type', shownBy: 'gst_enabled', inTemplate: 'never' },
  { field: 'state', header: 'State', accepts: ['province'], inTemplate: 'never' },
  { field: 'code', header: 'Code', accepts: ['party code'], shownBy: 'party_numbering_enabled', inTemplate: 'never' },
  {
    field: 'creditLimit',
    header: 'Credit Limit',
    shownBy: 'party_credit_limit_enabled',
    holds: 'money',
    inTemplate: 'never',
  },
] as const satisfies readonly ImportField[];

const ANY_DISCOUNT = ['discount', 'discount percent', 'discount %'];

export const ITEM_IMPORT_FIELDS = [
  {
    field: 'name',
    header: 'Item name*',
    accepts: [
      ...['item', 'product name', 'product', 'name', 'particulars', 'items', 'products'],
      ...['product / service name', 'product / service', 'service name', 'service', 'services'],
    ],
    shownBy: 'item_enabled',
    inTemplate: 'always',
    longest: ITEM_NAME_MAX,
  },
  { field: 'code', header: 'Item code', accepts: ['product code', 'barcode', 'sku', 'code'] },
  { field: 'description', header: 'Description', shownBy: 'item_description_enabled', longest: 1000 },
  {
    field: 'category',
    header: 'Category',
    accepts: ['item category', 'product category', 'item group', 'group'],
    shownBy: 'item_category_enabled',
  },
  {
    field: 'hsn',
    header: 'HSN',
    accepts: ['hsn code', 'hsn / sac', 'hs code'],
    shownBy: 'gst_enabled',
    inTemplate: 'always',
  },
  {
    field: 'salePrice',
    header: 'Sale price',
    accepts: [
      'selling price',
      'sales price',
      'sale rate',
      'selling rate',
      'retail price',
      'price',
      'unit price',
      'rate',
      'retail rate',
      'retail',
      'sales rate',
      'sales price / rate',
      'mrp',
    ],
    holds: 'money',
  },
  {
    field: 'purchasePrice',
    header: 'Purchase price',
    accepts: [
      'cost price',
      'purchase rate',
      'buying price',
      'buying rate',
      'purchase cost',
      'cost',
      'closing balance rate',
    ],
    holds: 'money',
  },
  {
    field: 'discountType',
    header: 'Discount Type',
    accepts: ANY_DISCOUNT,
    toldBy: 'discount',
    inTemplate: 'line_item_discount_enabled',
  },
  {
    field: 'discount',
    header: 'Sale Discount',
    accepts: ANY_DISCOUNT,
    shownBy: 'line_item_discount_enabled',
    holds: 'money',
  },
  {
    field: 'openingStock',
    header: 'Opening stock quantity',
    accepts: [
      'opening stock',
      'current stock',
      'current quantity',
      'current stock quantity',
      'stock quantity',
      'stock in hand',
      'stock',
      'opening quantity',
      'closing stock',
      'closing quantity',
      'balance quantity',
      'quantity in hand',
      'quantity on hand',
      'stock on hand',
      'quantity',
      'closing balance quantity',
    ],
    shownBy: 'stock_tracking_enabled',
    holds: 'quantity',
  },
  {
    field: 'minStock',
    header: 'Minimum stock quantity',
    accepts: ['minimum stock', 'minimum quantity', 'reorder level', 'reorder point'],
    shownBy: 'stock_tracking_enabled',
    holds: 'quantity',
  },
  { field: 'location', header: 'Item Location', accepts: ['location'], inTemplate: 'stock_tracking_enabled' },
  {
    field: 'taxRate',
    header: 'Tax Rate',
    accepts: ['tax', 'tax %', 'tax name', 'gst', 'gst %', 'gst rate', 'sales tax', 'vat', 'vat %'],
    shownBy: 'item_wise_tax_enabled',
    inTemplate: 'always',
  },
  {
    field: 'inclusiveOfTax',
    header: 'Inclusive Of Tax',
    accepts: ['tax inclusive', 'tax included'],
    toldBy: 'salePrice',
  },
  {
    field: 'baseUnit',
    header: 'Base Unit (x)',
    accepts: ['base unit', 'unit', 'units', 'uom', 'main unit', 'primary unit'],
    shownBy: 'unit_conversion_enabled',
  },
  {
    field: 'secondaryUnit',
    header: 'Secondary Unit (y)',
    accepts: ['secondary unit', 'sub unit', 'alternate unit'],
    shownBy: 'unit_conversion_enabled',
  },
  {
    field: 'conversionRate',
    header: 'Conversion Rate (n) (x = ny)',
    accepts: ['conversion rate'],
    shownBy: 'unit_conversion_enabled',
    holds: 'quantity',
  },
  { field: 'status', header: 'Status', inTemplate: 'never' },
  {
    field: 'stockValue',
    header: 'Stock Value',
    accepts: ['closing value', 'closing stock value', 'closing balance value', 'value', 'amount'],
    holds: 'money',
    inTemplate: 'never',
  },
  {
    field: 'purchaseInclusiveOfTax',
    header: 'Purchase Inclusive Of Tax',
    toldBy: 'purchasePrice',
    follows: 'inclusiveOfTax',
    inTemplate: 'never',
  },
  { field: 'cess', header: 'Additional Cess', shownBy: 'additional_cess_enabled', holds: 'money', inTemplate: 'never' },
  {
    field: 'wholesalePrice',
    header: 'Wholesale Price',
    accepts: ['wholesale rate', 'wholesale'],
    shownBy: 'wholesale_price_enabled',
    holds: 'money',
    inTemplate: 'never',
  },
  {
    field: 'wholesaleMinQty',
    header: 'Minimum Wholesale Quantity',
    shownBy: 'wholesale_price_enabled',
    holds: 'quantity',
    inTemplate: 'never',
  },
] as const satisfies readonly ImportField[];

export type PartyField = (typeof PARTY_IMPORT_FIELDS)[number]['field'];
export type ItemField = (typeof ITEM_IMPORT_FIELDS)[number]['field'];
