import { step } from '../step';

/** Additional fields and their values. */
export const V42Migration1752000000042 = step(42, [
  `create table if not exists kb_udf_fields (
    udf_field_id integer primary key autoincrement,
    udf_field_name varchar(150) default '',
    udf_field_type integer default 0,
    udf_field_data_type integer default 0,
    udf_field_data_format integer default 0,
    udf_print_on_invoice integer default 0,
    udf_txn_type integer default 0,
    udf_field_no integer default 0,
    udf_field_status integer default 0,
    udf_firm_id integer default null,
    unique (udf_firm_id, udf_field_type, udf_txn_type, udf_field_no)
  )`,
  `create table if not exists kb_udf_values (
    udf_value_id integer primary key autoincrement,
    udf_value_field_id integer references kb_udf_fields(udf_field_id),
    udf_ref_id integer default 0,
    udf_value varchar(150) default '',
    udf_value_field_type integer default 0,
    unique (udf_value_field_id, udf_ref_id)
  )`,
]);
