import { createHash } from 'node:crypto';
import { copyFileSync, existsSync, mkdirSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { initDataSource } from '@main/company-file/open-company';
import type { DataSource } from '@main/db/data-source';
import { storeStock } from '@main/repositories/items/stock/recompute';
import { seededRandom } from '@main/testing/seeded-random';
import { roundToCents } from '@shared/format/rounded-amounts';
import { AdjustmentType } from '@shared/items/item-types';

/** The years begin on the first of April; the last one ends in this year. */
const LAST_YEAR = 2026;

const SALE = 1;
const PURCHASE = 2;
const PAYMENT_IN = 3;
const PAYMENT_OUT = 4;

/** An item is ordered again when fewer than these are left. */
const REORDER_LEVEL = 50;
/** One purchase stands against 14 sales, so the shop buys in packs of as many; with a few more, best sellers last. */
const PACK = 14;
const BIG_PACK = 16;

interface CompanySize {
  parties: number;
  items: number;
  documents: number;
  /** Spread over the sales and purchases; payments have none. */
  lines: number;
  /** Of each item; 1,000 unless told. */
  openingStock?: number;
  /** 5 unless told. */
  years?: number;
  /** So many items make up half of all lines. Without any, all sell alike. */
  bestSellers?: number;
}

/** A shop after five busy years. */
const BIG_COMPANY: CompanySize = { parties: 5_000, items: 5_000, documents: 100_000, lines: 300_000, openingStock: 80 };
/** The same after ten, with goods that nearly everybody buys. */
export const TEN_YEARS: CompanySize = {
  ...BIG_COMPANY,
  documents: 200_000,
  lines: 600_000,
  years: 10,
  bestSellers: 10,
};

/** Makes a new company file whose balances and stock follow from its documents, as if it had been typed in. */
export async function makeBigCompany(path: string, size: CompanySize = BIG_COMPANY): Promise<void> {
  const ds = await initDataSource(path, { setActive: false });
  ds.transaction(() => fill(ds, size));
  ds.destroy();
}

/** A big company in the temporary folder, made by the first benchmark that asks for it. Copy it before you write. */
export async function bigCompanyFile(size = BIG_COMPANY): Promise<string> {
  const folder = join(tmpdir(), 'borvik-bench');
  // A company that was made by other rules is not taken for this one.
  const sources = ['./big-company.ts', '../main/company-file/indexes.ts'];
  const texts = sources.map((path) => readFileSync(new URL(path, import.meta.url), 'utf8'));
  const rules = createHash('sha1')
    .update(texts.join() + JSON.stringify(size))
    .digest('hex');
  const file = join(folder, `big-company-${rules.slice(0, 8)}.vkf`);
  if (!existsSync(file)) {
    mkdirSync(folder, { recursive: true });
    await makeBigCompany(`${file}.${process.pid}`, size);
    renameSync(`${file}.${process.pid}`, file);
  }
  return file;
}

/** Opens a copy of a big company, in which the work may write. */
export async function inBigCompany(work: (company: DataSource) => Promise<void>, size = BIG_COMPANY): Promise<void> {
  const original = await bigCompanyFile(size);
  const file = `${original}.${process.pid}`;
  copyFileSync(original, file);
  const company = await initDataSource(file);
  try {
    await work(company);
  } finally {
    company.destroy();
    rmSync(file, { force: true });
  }
}

function fill(ds: DataSource, size: CompanySize): void {
  // The same numbers at every run, so that two measurements are of the same company.
  const random = seededRandom(42).below;
  const { years = 5, bestSellers = 0 } = size;
  const firstDay = Date.UTC(LAST_YEAR - years, 3, 1);
  const balances = new Float64Array(size.parties + 1);
  const stock = new Map<number, number>();
  /** The items that are running out, in the order in which they began to. */
  const toOrder = new Set<number>();
  const firstParty = ds.get<{ id: number }>('SELECT max(name_id) AS id FROM kb_names')!.id;
  const taxRate = ds.get<{ id: number }>("SELECT tax_code_id AS id FROM kb_tax_code WHERE tax_code_name = 'GST@18%'")!;

  ds.run("INSERT INTO kb_firms (firm_name, firm_phone, firm_email) VALUES ('Big Traders', '9876543210', '')");
  for (let party = 1; party <= size.parties; party++) {
    ds.run(
      'INSERT INTO kb_names (full_name, phone_number, address, amount) VALUES (?, ?, ?, 0)',
      `Party ${party}`,
      String(9_000_000_000 + party),
      `${party} Market Road`,
    );
  }
  for (let item = 1; item <= size.items; item++) {
    ds.run(
      `INSERT INTO kb_items (item_name, item_code, item_sale_unit_price, item_purchase_unit_price, item_tax_id)
       VALUES (?, ?, ?, ?, ?)`,
      `Item ${item}`,
      String(8_900_000_000_000 + item),
      10 + (item % 500),
      8 + (item % 400),
      taxRate.id,
    );
    stock.set(item, size.openingStock ?? 1000);
    if (size.openingStock === 0) continue;
    ds.run(
      `INSERT INTO kb_item_adjustments (item_adj_item_id, item_adj_type, item_adj_quantity, item_adj_atprice, item_adj_date)
       VALUES (?, ${AdjustmentType.OPENING}, ?, ?, '${LAST_YEAR - years}-04-01 00:00:00')`,
      item,
      stock.get(item),
      8 + (item % 400),
    );
  }

  /** The last sale of each party that is still to be paid, with its amount. */
  const unpaid = new Map<number, { id: number; amount: number }>();
  const traded = Math.ceil(size.documents * 0.75);
  const numbers = new Map<number, number>();
  let linesLeft = size.lines;
  let tradedLeft = traded;
  for (let document = 0; document < size.documents; document++) {
    const isTrade = document % 4 !== 3;
    const isOutward = document % 20 !== 18 && document % 20 !== 7;
    const type = isTrade ? (isOutward ? SALE : PURCHASE) : isOutward ? PAYMENT_IN : PAYMENT_OUT;
    const party = 1 + random(size.parties);
    const lines = isTrade ? Math.min(linesLeft, Math.round(linesLeft / Math.max(tradedLeft, 1)) + random(3) - 1) : 0;
    const day = new Date(firstDay + Math.floor((document / size.documents) * years * 365) * 86_400_000);
    const number = (numbers.get(type) ?? 0) + 1;
    numbers.set(type, number);

    const entered = [...Array(lines)].map(() => {
      const anyItem = 1 + random(bestSellers && random(2) ? bestSellers : size.items);
      const [item = anyItem] = type === SALE ? [] : toOrder;
      const quantity = (1 + random(10)) * (type === SALE ? 1 : bestSellers ? BIG_PACK : PACK);
      // Purchase prices differ from bill to bill, so that it matters which goods are still on the shelf.
      const price = type === SALE ? 10 + (item % 500) : 8 + (item % 400) + (number % 8) / 4;
      stock.set(item, stock.get(item)! + (type === SALE ? -quantity : quantity));
      if (stock.get(item)! < REORDER_LEVEL) toOrder.add(item);
      else toOrder.delete(item);
      return { item, quantity, price, tax: roundToCents(quantity * price * 0.18) };
    });
    const total = isTrade
      ? roundToCents(entered.reduce((sum, line) => sum + line.quantity * line.price + line.tax, 0))
      : (unpaid.get(party)?.amount ?? 100 + random(900));
    const paidAtOnce = isTrade && document % 3 === 0;
    const cash = isTrade && !paidAtOnce ? 0 : total;
    const settled = type === PAYMENT_IN ? unpaid.get(party) : undefined;
    const open = isTrade ? total - cash : settled ? 0 : total;

    const id = Number(
      ds.run(
        `INSERT INTO kb_transactions (txn_name_id, txn_type, txn_date, txn_due_date, txn_time, txn_cash_amount,
           txn_balance_amount, txn_current_balance, txn_payment_status, txn_ref_number_char, txn_firm_id)
         VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, 1)`,
        firstParty + party,
        type,
        `${day.toISOString().slice(0, 10)} 00:00:00`,
        `${day.toISOString().slice(0, 10)} 00:00:00`,
        36_000 + random(30_000),
        cash,
        isTrade ? total - cash : 0,
        open,
        open > 0 ? 1 : 3,
        String(number),
      ).lastInsertRowid,
    );
    for (const { item, quantity, price, tax } of entered) {
      ds.run(
        `INSERT INTO kb_lineitems
           (lineitem_txn_id, item_id, quantity, priceperunit, total_amount, lineitem_tax_amount, lineitem_tax_id)
         VALUES (?, ?, ?, ?, ?, ?, ?)`,
        id,
        item,
        quantity,
        price,
        roundToCents(quantity * price + tax),
        tax,
        taxRate.id,
      );
    }
    if (settled) {
      ds.run(
        `INSERT INTO kb_txn_links (txn_links_txn_1_id, txn_links_txn_2_id, txn_links_amount, txn_links_txn_1_type, txn_links_txn_2_type)
         VALUES (?, ?, ?, ?, ?)`,
        settled.id,
        id,
        settled.amount,
        SALE,
        PAYMENT_IN,
      );
      ds.run('UPDATE kb_transactions SET txn_current_balance = 0, txn_payment_status = 3 WHERE txn_id = ?', settled.id);
      unpaid.delete(party);
    }
    if (type === SALE && open > 0) unpaid.set(party, { id, amount: open });
    balances[party]! +=
      type === SALE || type === PAYMENT_OUT ? (isTrade ? total - cash : total) : -(isTrade ? total - cash : total);
    linesLeft -= lines;
    if (isTrade) tradedLeft -= 1;
  }

  for (let party = 1; party <= size.parties; party++) {
    ds.run('UPDATE kb_names SET amount = ? WHERE name_id = ?', roundToCents(balances[party]!), firstParty + party);
  }
  storeStock(ds, stock);
}
