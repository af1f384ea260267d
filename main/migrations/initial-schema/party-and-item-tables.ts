/** Parties, items and stock. */
export const partyAndItemTables = [
  `create table kb_names (
    name_id integer primary key autoincrement,
    date_created datetime default current_timestamp,
    date_modified datetime default current_timestamp,
    full_name varchar(50),
    phone_number varchar(11),
    email varchar(50),
    amount double,
    date_remindon datetime,
    date_sendsmson datetime,
    date_ignoretill datetime,
    address varchar(2000),
    name_type integer default 1,
    name_group_id integer default 1 references kb_party_groups(party_group_id),
    name_tin_number varchar(20) default '',
    name_gstin_number varchar(32) default '',
    name_state varchar(32) default '',
    name_shipping_address varchar(2000) default '',
    name_customer_type integer default 0,
    is_party_details_sent integer default 0,
    name_last_txn_date datetime default null,
    name_expense_type varchar(32) default null,
    name_verified_gstin integer default 0,
    created_by integer default null references urp_users(user_id),
    updated_by integer default null references urp_users(user_id),
    unique (full_name, name_type)
  )`,
  `create table kb_party_groups (
    party_group_id integer primary key autoincrement,
    party_group_name varchar(1024) unique
  )`,
  `create table kb_party_item_rate (
    party_item_rate_id integer primary key autoincrement,
    party_item_rate_item_id integer references kb_items(item_id),
    party_item_rate_party_id integer references kb_names(name_id),
    party_item_rate_sale_price double default 0,
    party_item_rate_purchase_price double default 0,
    unique (party_item_rate_item_id, party_item_rate_party_id) on conflict replace
  )`,
  `create table kb_items (
    item_id integer primary key autoincrement,
    item_name varchar(256),
    item_sale_unit_price double,
    item_purchase_unit_price double,
    item_stock_quantity double default 0,
    item_min_stock_quantity double default 0,
    item_location varchar(256) default '',
    item_stock_value double default 0,
    item_date_created datetime default current_timestamp,
    item_date_modified datetime default current_timestamp,
    item_type integer default 1,
    category_id integer default 1 references kb_item_categories(item_category_id),
    item_code varchar(32) unique default null,
    base_unit_id integer references kb_item_units(unit_id),
    secondary_unit_id integer references kb_item_units(unit_id),
    unit_mapping_id integer references kb_item_units_mapping(unit_mapping_id),
    item_hsn_sac_code varchar(32) default '',
    item_tax_id integer default null references kb_tax_code(tax_code_id),
    item_tax_type integer default 2,
    item_additional_cess_per_unit double default null,
    item_description varchar(256) default '',
    item_is_active integer default 1,
    item_ist_type integer default 0,
    item_tax_type_purchase integer default 2,
    item_catalogue_status integer default 0,
    item_catalogue_sale_unit_price double default 0,
    item_catalogue_description varchar(256) default '',
    item_discount_type integer default 1,
    item_discount double default 0,
    created_by integer default null references urp_users(user_id),
    updated_by integer default null references urp_users(user_id),
    unique (item_name, item_type)
  )`,
  `create table kb_item_categories (
    item_category_id integer primary key autoincrement,
    item_category_name varchar(1024) unique
  )`,
  `create table kb_item_units (
    unit_id integer primary key autoincrement,
    unit_name varchar(50) unique,
    unit_short_name varchar(10) unique,
    unit_full_name_editable integer default 1,
    unit_deletable integer default 1
  )`,
  `create table kb_item_units_mapping (
    unit_mapping_id integer primary key autoincrement,
    base_unit_id integer references kb_item_units(unit_id),
    secondary_unit_id integer references kb_item_units(unit_id),
    conversion_rate double
  )`,
  `create table kb_item_adjustments (
    item_adj_id integer primary key autoincrement,
    item_adj_item_id integer references kb_items(item_id),
    item_adj_type integer,
    item_adj_quantity double default 0,
    item_adj_date date,
    item_adj_description varchar(1024),
    item_adj_date_created datetime default current_timestamp,
    item_adj_date_modified datetime default current_timestamp,
    item_adj_atprice double default -1,
    item_adj_ist_id integer default null references kb_item_stock_tracking(ist_id),
    item_adj_is_serialized integer default 0,
    item_adj_unit_id integer default null references kb_item_units(unit_id),
    item_adj_unit_mapping_id integer default null references kb_item_units_mapping(unit_mapping_id)
  )`,
  `create table kb_item_stock_tracking (
    ist_id integer primary key autoincrement,
    ist_batch_number varchar(30) default '',
    ist_serial_number varchar(30) default '',
    ist_mrp double default 0,
    ist_expiry_date datetime default null,
    ist_manufacturing_date datetime default null,
    ist_size varchar(100) default '',
    ist_item_id integer default null references kb_items(item_id),
    ist_current_quantity double default 0,
    ist_opening_quantity double default 0,
    ist_type integer default 0
  )`,
  `create table kb_serial_details (
    serial_id integer primary key autoincrement,
    serial_item_id integer default null references kb_items(item_id),
    serial_number varchar(256) default '',
    serial_current_quantity double default 0
  )`,
  `create table kb_serial_mapping (
    serial_mapping_id integer primary key autoincrement,
    serial_mapping_serial_id integer default null references kb_serial_details(serial_id),
    serial_mapping_lineitem_id integer default null references kb_lineitems(lineitem_id),
    serial_mapping_adj_id integer default null references kb_item_adjustments(item_adj_id)
  )`,
  `create table kb_adjustment_ist_mapping (
    adjustment_ist_mapping_id integer primary key autoincrement,
    adjustment_ist_mapping_ist_id integer default null references kb_item_stock_tracking(ist_id),
    adjustment_ist_mapping_adjustment_id integer default null references kb_item_adjustments(item_adj_id),
    adjustment_ist_mapping_qty double default 0
  )`,
  `create table kb_item_images (
    item_image_id integer primary key autoincrement,
    item_id integer default null references kb_items(item_id),
    item_image_bitmap BLOB,
    catalogue_item_id integer default null references kb_catalogue_items(catalogue_item_id),
    item_image_catalogue_sync_status integer default 0,
    item_image_is_dirty integer default 0
  )`,
  `create table kb_catalogue_items (
    catalogue_item_id integer primary key autoincrement,
    item_id integer,
    catalogue_item_name varchar(256),
    catalogue_item_code varchar(32),
    catalogue_item_description varchar(1024),
    catalogue_item_sale_unit_price double,
    catalogue_item_category_name varchar(1024)
  )`,
];
