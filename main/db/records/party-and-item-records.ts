/*
 * Describes the tables for parties, items, units and stock, as data from which selects, row types
 * and the check of a company file's schema are derived. Adding a column here therefore makes it
 * one that a company file must have, and `findMissingSchema` reports each file without it.
 */
import { recordType } from './record-type';

export const KbItemAdjustments = recordType('kb_item_adjustments', {
  itemAdjId: ['item_adj_id', 'number'],
  itemAdjItemId: ['item_adj_item_id', 'number?'],
  itemAdjType: ['item_adj_type', 'number?'],
  itemAdjQuantity: ['item_adj_quantity', 'number?'],
  itemAdjDate: ['item_adj_date', 'text?'],
  itemAdjDescription: ['item_adj_description', 'text?'],
  itemAdjAtprice: ['item_adj_atprice', 'number?'],
});

export const KbItemCategories = recordType('kb_item_categories', {
  itemCategoryId: ['item_category_id', 'number'],
  itemCategoryName: ['item_category_name', 'text?'],
});

/**
 * Expiry and manufacturing dates are text, so SQL compares them character by character, not as
 * points in time.
 */
export const KbItemStockTracking = recordType('kb_item_stock_tracking', {
  istId: ['ist_id', 'number'],
  istBatchNumber: ['ist_batch_number', 'text?'],
  istSerialNumber: ['ist_serial_number', 'text?'],
  istMrp: ['ist_mrp', 'number?'],
  istExpiryDate: ['ist_expiry_date', 'text?'],
  istManufacturingDate: ['ist_manufacturing_date', 'text?'],
  istSize: ['ist_size', 'text?'],
  istItemId: ['ist_item_id', 'number?'],
  istCurrentQuantity: ['ist_current_quantity', 'number?'],
  istOpeningQuantity: ['ist_opening_quantity', 'number?'],
});

export const KbItemUnits = recordType('kb_item_units', {
  unitId: ['unit_id', 'number'],
  unitName: ['unit_name', 'text?'],
  unitShortName: ['unit_short_name', 'text?'],
  unitFullNameEditable: ['unit_full_name_editable', 'number?'],
  unitDeletable: ['unit_deletable', 'number?'],
});

/**
 * `base_unit_id` is also a column of `kb_items`, so a join of the two needs an alias in
 * `selectList`. The rate may be null, and in SQL a product with NULL is NULL.
 */
export const KbItemUnitsMapping = recordType('kb_item_units_mapping', {
  unitMappingId: ['unit_mapping_id', 'number'],
  baseUnitId: ['base_unit_id', 'number?'],
  secondaryUnitId: ['secondary_unit_id', 'number?'],
  conversionRate: ['conversion_rate', 'number?'],
});

/**
 * More columns in the table do no harm: only those listed here are selected by `selectList` and
 * looked for in the file.
 */
export const KbItems = recordType('kb_items', {
  itemId: ['item_id', 'number'],
  itemName: ['item_name', 'text?'],
  itemType: ['item_type', 'number?'],
  itemStockQuantity: ['item_stock_quantity', 'number?'],
  baseUnitId: ['base_unit_id', 'number?'],
});

/**
 * Some properties drop the column's prefix and some keep it: `tinNumber` stands for
 * `name_tin_number`, but `nameState` for `name_state`.
 */
export const KbNames = recordType('kb_names', {
  nameId: ['name_id', 'number'],
  fullName: ['full_name', 'text?'],
  phoneNumber: ['phone_number', 'text?'],
  email: ['email', 'text?'],
  amount: ['amount', 'number?'],
  address: ['address', 'text?'],
  nameType: ['name_type', 'number?'],
  nameGroupId: ['name_group_id', 'number?'],
  tinNumber: ['name_tin_number', 'text?'],
  gstinNumber: ['name_gstin_number', 'text?'],
  nameState: ['name_state', 'text?'],
  nameShippingAddress: ['name_shipping_address', 'text?'],
  nameCustomerType: ['name_customer_type', 'number?'],
});

export const KbPartyGroups = recordType('kb_party_groups', {
  partyGroupId: ['party_group_id', 'number'],
  partyGroupName: ['party_group_name', 'text?'],
});

/**
 * A price may be null as well as 0, and a test for truthiness treats both alike; compare with null
 * to tell them apart.
 */
export const KbPartyItemRate = recordType('kb_party_item_rate', {
  partyItemRateId: ['party_item_rate_id', 'number'],
  partyItemRateItemId: ['party_item_rate_item_id', 'number?'],
  partyItemRatePartyId: ['party_item_rate_party_id', 'number?'],
  partyItemRateSalePrice: ['party_item_rate_sale_price', 'number?'],
  partyItemRatePurchasePrice: ['party_item_rate_purchase_price', 'number?'],
});

export const KbSerialDetails = recordType('kb_serial_details', {
  serialId: ['serial_id', 'number'],
  serialItemId: ['serial_item_id', 'number?'],
  serialNumber: ['serial_number', 'text?'],
  serialCurrentQuantity: ['serial_current_quantity', 'number?'],
});
