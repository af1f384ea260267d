import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import type { CustomReportUdfField } from '@shared/reports/rows/transactions';
import { UDFFieldsConstant as Udf } from '@shared/vocabulary/additional-fields';
import { orEmpty } from './rules/columns';
import { entryOf } from './rules/figures';

const UDF_DATE_FORMAT_MONTH_YEAR = 2;

interface Field {
  id: number;
  firmId: number;
  firmName: string;
  fieldNo: number;
  name: string;
  kind: 'text' | 'day' | 'month';
  hasValues: number;
}

/** Each type of transaction has a row of its own for a slot. Those with one key are one field to the user. */
const keyOf = ({ firmId, fieldNo, name }: Pick<Field, 'firmId' | 'fieldNo' | 'name'>): string =>
  `${firmId}:${fieldNo}:${name}`;

const namedFields = (db: DataSource): Field[] =>
  db.all<Field>(
    `SELECT udf_field_id AS id, ifnull(udf_firm_id, 1) AS firmId, ${orEmpty('firm_name')} AS firmName,
       udf_field_no AS fieldNo, trim(udf_field_name) AS name,
       CASE WHEN ${orZero('udf_field_data_type')} <> ${Udf.DATA_TYPE_DATE} THEN 'text'
         WHEN ${orZero('udf_field_data_format')} = ${UDF_DATE_FORMAT_MONTH_YEAR} THEN 'month' ELSE 'day' END AS kind,
       EXISTS (SELECT 1 FROM kb_udf_values
         WHERE udf_value_field_id = udf_field_id AND udf_value_field_type = ${Udf.FIELD_TYPE_TRANSACTION}) AS hasValues
     FROM kb_udf_fields LEFT JOIN kb_firms ON firm_id = ifnull(udf_firm_id, 1)
     WHERE udf_field_type = ${Udf.FIELD_TYPE_TRANSACTION} AND name <> '' ORDER BY firmId, fieldNo, name`,
  );

/** The fields that some transaction has a value for, of one firm or of all. */
export function loadCustomReportUdfFields(db: DataSource, askedFirmId: number): CustomReportUdfField[] {
  const choices = new Map<string, CustomReportUdfField>();
  for (const field of namedFields(db)) {
    const { name, firmId, firmName, fieldNo, kind } = field;
    if (!field.hasValues || (askedFirmId > 0 && firmId !== askedFirmId)) continue;
    const value = keyOf(field);
    const choice = entryOf(choices, value, () => ({
      value,
      name,
      firmId,
      firmName,
      fieldNo,
      isDate: true,
      monthOnly: true,
    }));
    choice.isDate &&= kind !== 'text';
    choice.monthOnly &&= kind === 'month';
  }
  return [...choices.values()];
}

const MATCHES: Record<Field['kind'], string> = {
  text: 'instr(lower(udf_value), lower(@udfValue)) > 0',
  day: 'substr(trim(udf_value), 1, 10) = substr(@udfValue, 1, 10)',
  month: 'substr(trim(udf_value), 1, 7) = substr(@udfValue, 1, 7)',
};

/** For `kb_transactions AS t`; bind `udfValue`. A key that names no field lets nothing through. */
export function udfFilterClause(db: DataSource, key: string): string {
  const [, firmId, fieldNo, name = ''] = /^(\d+):(\d+):(.*)$/s.exec(key) ?? [];
  const asked = keyOf({ firmId: Number(firmId), fieldNo: Number(fieldNo), name: name.trim() });
  const tests = namedFields(db)
    .filter((field) => keyOf(field) === asked)
    .map(({ id, kind }) => `(udf_value_field_id = ${id} AND ${MATCHES[kind]})`);
  return ` AND t.txn_id IN (SELECT udf_ref_id FROM kb_udf_values
    WHERE udf_value_field_type = ${Udf.FIELD_TYPE_TRANSACTION} AND (${tests.join(' OR ') || 'FALSE'}))`;
}
