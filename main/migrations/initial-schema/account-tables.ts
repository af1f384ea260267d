/** Firms, settings, payment accounts, taxes, cheques, message templates and loans. */
export const accountTables = [
  `create table kb_firms (
    firm_id integer primary key autoincrement,
    firm_name varchar(256) unique,
    firm_invoice_prefix varchar(10),
    firm_invoice_number integer default 0,
    firm_tax_invoice_prefix varchar(10),
    firm_tax_invoice_number integer default 0,
    firm_email varchar(256),
    firm_phone varchar(20),
    firm_address varchar(256),
    firm_tin_number varchar(20),
    firm_logo integer default null references kb_images(image_id),
    firm_signature integer default null references kb_images(image_id),
    firm_gstin_number varchar(32) default '',
    firm_state varchar(32) default '',
    firm_bank_name varchar(32) default '',
    firm_bank_account_number varchar(32) default '',
    firm_bank_ifsc_code varchar(32) default '',
    firm_estimate_prefix varchar(10) default '',
    firm_estimate_number integer default 0,
    firm_cash_in_prefix varchar(10) default '',
    firm_delivery_challan_prefix varchar(32) default '',
    firm_upi_bank_account_number varchar(32) default '',
    firm_upi_bank_ifsc_code varchar(32) default '',
    firm_business_type integer default 0,
    firm_business_category varchar(50) default '',
    firm_description varchar(256) default '',
    firm_visiting_card integer default null references kb_images(image_id),
    firm_invoice_printing_bank_id integer default null references kb_paymentTypes(paymentType_id) on delete set default,
    firm_collect_payment_bank_id integer default null references kb_paymentTypes(paymentType_id) on delete set default
  )`,
  `create table kb_settings (
    setting_id integer primary key autoincrement,
    setting_key varchar(256) unique,
    setting_value varchar(1024)
  )`,
  `create table kb_paymentTypes (
    paymentType_id integer primary key autoincrement,
    paymentType_type varchar(30) default 'BANK',
    paymentType_name varchar(30) unique,
    paymentType_bankName varchar(30) default '',
    paymentType_accountNumber varchar(30) default '',
    paymentType_opening_balance double default 0,
    paymentType_opening_date datetime default current_timestamp,
    pt_bank_ifsc_code varchar(30) default '',
    pt_bank_account_holder_name varchar(30) default '',
    pt_bank_upi_id varchar(30) default ''
  )`,
  `create table kb_payment_terms (
    payment_term_id integer primary key autoincrement,
    term_name varchar(50) unique,
    term_days integer unique,
    is_default integer default 0
  )`,
  `create table kb_tax_code (
    tax_code_id integer primary key autoincrement,
    tax_code_name varchar(32) unique,
    tax_rate double,
    tax_code_type integer default 0,
    tax_rate_type integer default 4,
    tax_code_date_created datetime default current_timestamp,
    tax_code_date_modified datetime default current_timestamp
  )`,
  `create table kb_tax_mapping (
    tax_mapping_id integer primary key autoincrement,
    tax_mapping_group_id integer references kb_tax_code(tax_code_id),
    tax_mapping_code_id integer references kb_tax_code(tax_code_id),
    tax_mapping_date_created datetime default current_timestamp,
    tax_mapping_date_modified datetime default current_timestamp
  )`,
  `create table kb_prefix (
    prefix_id integer primary key autoincrement,
    prefix_firm_id integer references kb_firms(firm_id),
    prefix_txn_type integer default 1,
    prefix_value varchar(50) default '',
    prefix_is_default integer default 0,
    unique (prefix_firm_id, prefix_txn_type, prefix_value)
  )`,
  `create table kb_bank_adjustments (
    bank_adj_id integer primary key autoincrement,
    bank_adj_bank_id integer references kb_paymentTypes(paymentType_id),
    bank_adj_type integer,
    bank_adj_amount double default 0,
    bank_adj_date date,
    bank_adj_description varchar(1024) default '',
    bank_adj_to_bank_id integer references kb_paymentTypes(paymentType_id),
    bank_adj_image_id integer default null references kb_images(image_id),
    bank_adj_date_created datetime default null
  )`,
  `create table kb_cash_adjustments (
    cash_adj_id integer primary key autoincrement,
    cash_adj_type integer,
    cash_adj_amount double default 0,
    cash_adj_date date,
    cash_adj_description varchar(1024) default '',
    cash_adj_date_created datetime default null
  )`,
  `create table kb_cheque_status (
    cheque_id integer primary key autoincrement,
    cheque_txn_id integer references kb_transactions(txn_id),
    cheque_current_status integer default 0,
    cheque_transfer_date date default current_timestamp,
    cheque_close_desc varchar(1024) default '',
    transferred_To_Account integer default 2,
    check_creation_date date default current_timestamp,
    check_modification_date date default current_timestamp,
    cheque_closed_txn_ref_id integer default null references kb_closed_link_txn_table(closed_link_txn_id)
  )`,
  `create table kb_extra_charges (
    extra_charges_id integer primary key autoincrement,
    extra_charges_name varchar(1024)
  )`,
  `create table kb_txn_message_config (
    txn_type integer,
    txn_field_id integer,
    txn_field_name varchar(50),
    txn_field_value varchar(256),
    primary key (txn_type, txn_field_id)
  )`,
  `create table kb_log (
    log_id integer primary key autoincrement,
    reason varchar(1024) default '',
    details varchar(1024) default ''
  )`,
  `create table loan_accounts (
    loan_account_id integer not null primary key autoincrement,
    loan_account_name text not null unique,
    lender text,
    account_number text,
    firm_id integer not null references kb_firms(firm_id),
    loan_desc text,
    opening_bal double not null,
    opening_date date not null,
    loan_created_date datetime not null,
    loan_modified_date datetime not null,
    interest_rate double,
    term_duration integer,
    created_by integer default null references urp_users(user_id),
    updated_by integer default null references urp_users(user_id)
  )`,
  `create table loan_transactions (
    loan_txn_id integer not null primary key autoincrement,
    loan_account_id integer not null references loan_accounts(loan_account_id),
    loan_txn_type integer not null,
    principal_amount double not null,
    interest_amount double not null,
    payment_acc_id integer not null references kb_paymentTypes(paymentType_id),
    txn_date datetime not null,
    loan_txn_created_date datetime not null,
    loan_txn_modified_date datetime not null,
    txn_desc text,
    txn_desc_image_id integer default null references kb_images(image_id),
    created_by integer default null references urp_users(user_id),
    updated_by integer default null references urp_users(user_id)
  )`,
];
