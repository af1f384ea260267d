import type { DataSource } from '@main/db/data-source';
import { todayYmd } from '@shared/format/days';
import { withoutDust } from '@shared/format/rounded-amounts';

/** When something was written, and by which request, says nothing about what is in the books. */
const TIMES = /date_?(created|modified)|creat(ed|ion)_date|modifi(ed|cation)_date|txns_linked_date|taught_prices/i;
const LOGS = ['kb_log', 'urp_activity', 'migrations', 'sqlite_sequence'];

/** Their rows are written anew at a correction, and no request names them. */
const RENEWED = [
  'kb_lineitems',
  'kb_item_stock_tracking',
  'kb_serial_details',
  'kb_serial_mapping',
  'kb_adjustment_ist_mapping',
  'kb_txn_links',
  'kb_linked_transactions',
  'kb_cheque_status',
  'kb_party_item_rate',
  'kb_udf_values',
  'kb_settings',
];

/** Every row of a company's file by its table, without times and renewed ids. */
function rowsOfCompany(db: DataSource): Record<string, string[]> {
  const texts = new Map<string, Map<unknown, string>>();
  // A test may have set the clock, but not that of SQLite.
  const clocks = [todayYmd(), ...db.values<[string]>("SELECT date('now')").flat()];
  const plain = (_: string, value: unknown) => {
    if (typeof value === 'number') return withoutDust(value);
    return value === null || clocks.some((today) => String(value).startsWith(today)) ? undefined : value;
  };

  function textsOf(table: string): Map<unknown, string> {
    const known = texts.get(table);
    if (known) return known;
    const key =
      db.get<{ name: string }>(`SELECT name FROM pragma_table_info('${table}') WHERE pk = 1`)?.name ?? 'rowid';
    const renewed = db
      .all<{ column: string; table: string }>(
        `SELECT "from" AS column, "table" AS "table" FROM pragma_foreign_key_list('${table}')`,
      )
      .filter((reference) => RENEWED.includes(reference.table));
    const lines = new Map<unknown, number>();
    const rows = db.all(`SELECT rowid AS own_id, * FROM "${table}" ORDER BY rowid`).map(({ own_id, ...row }) => {
      for (const reference of renewed) row[reference.column] = textsOf(reference.table).get(row[reference.column]);
      if (RENEWED.includes(table)) delete row[key];
      if (table === 'kb_lineitems') {
        const line = (lines.get(row.lineitem_txn_id) ?? 0) + 1;
        lines.set(row.lineitem_txn_id, line);
        row.line = line;
      }
      for (const column of Object.keys(row)) if (TIMES.test(column)) delete row[column];
      const text = JSON.stringify(row, plain);
      return [own_id, text] as const;
    });
    texts.set(table, new Map(rows));
    return texts.get(table)!;
  }

  const tables = db
    .all<{ name: string }>("SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'kb_fts%'")
    .filter(({ name }) => !LOGS.includes(name));
  return Object.fromEntries(tables.map(({ name }) => [name, [...textsOf(name).values()].sort()]));
}

/** What only the first company has (-), and what only the second one (+). */
export function differingRows(first: DataSource, second: DataSource): string[] {
  const rows = [rowsOfCompany(first), rowsOfCompany(second)] as const;
  const without = (list: string[], others: string[]) => {
    const known = new Set(others);
    return list.filter((row) => !known.has(row));
  };
  return Object.keys(rows[0]).flatMap((table) => {
    const [one, other] = [rows[0][table]!, rows[1][table]!];
    const differing = [
      ...without(one, other).map((row) => `- ${table} ${row}`),
      ...without(other, one).map((row) => `+ ${table} ${row}`),
    ];
    return differing.length > 0 || one.length === other.length
      ? differing
      : [`${table}: ${one.length}, ${other.length} rows`];
  });
}
