/*
 * Acts only on files whose country is stored as the code NP, and switches both batch date settings
 * and the month_year format of additional fields to full dates.
 */
import { readSetting, renameValue, writeSetting } from '../helpers';
import { step } from '../step';

/** Nepal writes its dates with their day. */
export const V45Migration1752000000045 = step(45, (db) => {
  if (readSetting(db, 'BORVIK.USERCOUNTRY') !== 'NP') return;
  writeSetting(db, 'BORVIK.EXPIRYDATETYPE', 'date_month_year');
  writeSetting(db, 'BORVIK.MANUFACTURINGDATETYPE', 'date_month_year');
  renameValue(db, 'kb_udf_fields', 'udf_field_data_format', 'month_year', 'date_month_year');
});
