/*
 * Sends its parent a snapshot of the stored invoices, balances and stock, then changes invoices at
 * random through the request handlers until it is killed or 30 seconds are over. A diary in the
 * data folder says before each request what it will change, and again once it is answered, so that
 * the parent can work out after a kill what must be stored. The snapshot is taken before the first
 * change of the run.
 */
import { appendFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { userDataDir } from '@main/app-folders';
import { initDataSource } from '@main/company-file/open-company';
import { answerRequest } from '@main/ipc/registry';
import { registerSalesIpcHandlers } from '@main/ipc/sales';
import type { TxnSaveAnswer } from '@shared/ipc/operations/documents';
import { type Change, type Findings, ITEM_IDS, invoiceOf, PARTY_IDS } from './invoices';

/*
 * A core that can be killed: opens the company as after a crash, tells what it finds, and then saves, edits and deletes
 * invoices until it is. Its last argument is the first version that it may save.
 */

for (const method of ['info', 'warn'] as const) console[method] = () => {};
const db = await initDataSource();
registerSalesIpcHandlers();
// Runs at each start in the same data folder, hence OR IGNORE: rows that exist keep the balance
// and stock that earlier invoices gave them.
db.transaction(() => {
  db.run("INSERT OR IGNORE INTO kb_firms (firm_id, firm_name) VALUES (1, 'Shop')");
  for (const id of PARTY_IDS)
    db.run('INSERT OR IGNORE INTO kb_names (name_id, full_name, amount) VALUES (?, ?, 0)', id, id);
  for (const id of ITEM_IDS) db.run('INSERT OR IGNORE INTO kb_items (item_id, item_name) VALUES (?, ?)', id, id);
});

const numbers = (sql: string) => db.all<Record<string, number>>(sql).flatMap(Object.values);
const stored = db.all<Omit<Findings['invoices'][number], 'lines'> & { txnId: number; lines: string }>(
  `SELECT txn_id AS txnId, CAST(txn_ref_number_char AS INTEGER) AS version, txn_name_id AS nameId, txn_cash_amount AS cash,
     txn_balance_amount AS balance, (SELECT count(*) FROM kb_cheque_status WHERE cheque_txn_id = txn_id) AS cheques,
     (SELECT json_group_array(json_array(item_id, quantity, total_amount) ORDER BY lineitem_id) FROM kb_lineitems
      WHERE lineitem_txn_id = txn_id) AS lines
   FROM kb_transactions ORDER BY version`,
);
const findings: Findings = {
  invoices: stored.map(({ txnId: _, lines, ...invoice }) => ({ ...invoice, lines: JSON.parse(lines) })),
  lineCount: numbers('SELECT count(*) FROM kb_lineitems')[0]!,
  balances: numbers('SELECT amount FROM kb_names WHERE name_type = 1 ORDER BY name_id'),
  stock: numbers('SELECT ifnull(item_stock_quantity, 0) FROM kb_items ORDER BY item_id'),
  integrity: db.db.pragma('integrity_check', { simple: true }),
};

const diary = join(userDataDir(), 'diary.txt');
/**
 * Written synchronously, so the line has left the process before the request starts, and a kill
 * cannot take it back.
 */
const note = (change: Change) => appendFileSync(diary, `${JSON.stringify(change)}\n`);
// Emptied before the findings are sent, as the parent may kill from then on and would otherwise
// read the diary of the last run.
writeFileSync(diary, '');
await new Promise((heard) => process.send?.(findings, heard));

const invoices = stored.map(({ txnId, version }) => ({ txnId, version }));
// Ends by itself, should nobody be left to kill it.
const deadline = Date.now() + 30_000;
for (let version = Number(process.argv.at(-1)); Date.now() < deadline; version++) {
  // Where invoices exist, about 40% of the turns add one, 30% edit and 30% delete. Splicing an
  // empty list gives no `old`, so the change is then an addition.
  const [old] = Math.random() < 0.6 ? invoices.splice(Math.floor(Math.random() * invoices.length), 1) : [];
  const deletes = old && Math.random() < 0.5;
  const change = { removes: old?.version, adds: deletes ? undefined : version };
  note(change);
  if (!deletes) {
    const saved = await answerRequest('SALE_SAVE', [{ ...invoiceOf(version), txnId: old?.txnId }], 1);
    invoices.push({ txnId: (saved as TxnSaveAnswer).txnId, version });
  } else if ((await answerRequest('SALE_DELETE', [old.txnId], 1)) !== true) throw new Error('Not deleted');
  note({ ...change, answered: true });
}
process.exit();
