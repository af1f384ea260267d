/*
 * Looks for one text in parties, items and documents and answers a short list of hits for each.
 * searchGlobal evens out the blanks, escapes the text into a LIKE pattern, bounds the limit and
 * passes these on to three finders, which run one query each and turn the rows into titles and
 * subtitles. Which rows a user may see is settled before a query's limit applies, so hidden
 * records take no places in the list.
 */
import type { DataSource } from '@main/db/data-source';
import { visibleCreator } from '@main/repositories/users/own-records';
import { isActionAllowed } from '@main/repositories/users/permission-check';
import { plainName, withPlainBlanks } from '@shared/format/as-seen';
import { formatCurrency } from '@shared/format/currency';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { GlobalSearchResult } from '@shared/ipc/operations/search';
import { PHONE_SIGNS, soughtInPhone } from '@shared/parties/contact-texts';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { fullRefNumber } from '@shared/vocabulary/number-prefixes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { canSeePartyBalance } from '../parties/party-rights';
import { IS_PARTY } from '../parties/party-sql';
import { viewableTransactions } from '../users/txn-visibility';

const MOST_HITS = 200;
/**
 * Only items of this type show their stock.
 */
const INVENTORY_ITEM = 1;

/**
 * Turns 50% into 50\%, and doubles a backslash so that it stands for itself. LIKE has no escape
 * sign in SQLite by default, so each comparison with such a pattern needs its ESCAPE clause.
 */
const literally = (text: string): string => text.replace(/[\\%_]/g, '\\$&');

/**
 * Nests one replace() for each sign around the column, so that 0300-547 5330 is compared as
 * 03005475330. The signs stand in the SQL between quotes as they are, so PHONE_SIGNS must not
 * contain a single quote.
 */
const CLOSED_UP_PHONE = PHONE_SIGNS.reduce((text, sign) => `replace(${text}, '${sign}', '')`, 'phone_number');

/** The types and the number that a title such as "Sale #217" names. */
function titleIn(text: string): { types: number[]; number: string } | undefined {
  // "Sale #217" gives the label Sale and the number 217, and "#217" gives an empty label. Text
  // without a #, or with nothing after it, is no title.
  const [, label, number] = /^(.*?)\s*#\s*(.+)$/.exec(text) ?? [];
  if (label === undefined || !number) return undefined;
  // Keeps the numbers only, because a numeric enum lists its names among its values too.
  const types = Object.values(Type).filter((type) => typeof type === 'number');
  // Part of a label is enough, and an empty one is part of every label, so "#217" names all types.
  const isNamed = (type: number) => txnTypeLabel(type).toLowerCase().includes(label.toLowerCase());
  // The number gets no % around it and so has to match as a whole: 217 does not find 2170.
  return { types: types.filter(isNamed), number: literally(number) };
}

/** Finds records that contain the text literally, or are named by it. Case is ignored for A to Z only. */
export function searchGlobal(db: DataSource, text: string, limit = 5): GlobalSearchResult {
  const wanted = withPlainBlanks(text);
  // An empty text would become the pattern %%, which matches every text.
  if (wanted === '') return { parties: [], items: [], transactions: [] };

  const pattern = `%${literally(wanted)}%`;
  // Cuts fractions and keeps the limit between 1 and 200: 2.9 becomes 2, 0 becomes 1 and 500
  // becomes 200.
  const most = Math.min(Math.max(Math.floor(limit), 1), MOST_HITS);
  // Parties and items are closed or open as a whole here, while documents have a right for each
  // type, which their finder looks up itself.
  return {
    parties: isActionAllowed(db, 'PARTY', 'view') ? findParties(db, wanted, pattern, most) : [],
    items: isActionAllowed(db, 'ITEM', 'view') ? findItems(db, pattern, most) : [],
    transactions: findTransactions(db, wanted, pattern, most),
  };
}

interface PartyRow {
  id: number;
  name: string | null;
  phone: string | null;
  balance: number | null;
}

function findParties(db: DataSource, wanted: string, pattern: string, most: number): GlobalSearchResult['parties'] {
  // Names are compared in plain form on both sides, phone numbers as typed and also without their
  // signs. If soughtInPhone leaves nothing of the text, the text itself is used, as %% would match
  // every phone number. A null creator lifts the limit to the user's own parties.
  const rows = db.all<PartyRow>(
    `SELECT name_id AS id, full_name AS name, phone_number AS phone, amount AS balance
     FROM kb_names
     WHERE ${IS_PARTY} AND (@creator IS NULL OR created_by = @creator)
       AND (plain_name(full_name) LIKE @name ESCAPE '\\' OR phone_number LIKE @pattern ESCAPE '\\'
         OR ${CLOSED_UP_PHONE} LIKE @phone ESCAPE '\\'
         OR email LIKE @pattern ESCAPE '\\')
     ORDER BY name_key(full_name)
     LIMIT @most`,
    {
      pattern,
      name: plainName(pattern),
      most,
      phone: `%${literally(soughtInPhone(wanted) || wanted)}%`,
      creator: visibleCreator(db, 'PARTY'),
    },
  );
  // Asked once for the whole list. Without the right the balance is left out of the subtitle
  // altogether.
  const showsBalance = canSeePartyBalance(db);
  return rows.map(({ id, name, phone, balance }) => ({
    type: 'party',
    id,
    title: name || 'Unnamed Party',
    subtitle: `Phone: ${phone || 'N/A'}${showsBalance ? ` | Balance: ${formatCurrency(balance)}` : ''}`,
  }));
}

interface ItemRow {
  id: number;
  name: string | null;
  code: string | null;
  price: number | null;
  stock: number | null;
  itemType: number | null;
}

function findItems(db: DataSource, pattern: string, most: number): GlobalSearchResult['items'] {
  // The pattern goes through plainName as the column goes through plain_name, so that different
  // blanks and apostrophes still meet. The code is compared as it was typed.
  const rows = db.all<ItemRow>(
    `SELECT item_id AS id, item_name AS name, item_code AS code, item_sale_unit_price AS price,
       item_stock_quantity AS stock, item_type AS itemType
     FROM kb_items
     WHERE plain_name(item_name) LIKE ? ESCAPE '\\' OR item_code LIKE ? ESCAPE '\\'
     ORDER BY name_key(item_name)
     LIMIT ?`,
    plainName(pattern),
    pattern,
    most,
  );
  // A missing price is shown as 0.00. The stock loses the tiny remainder of binary fractions, so
  // 0.1 + 0.2 reads 0.3.
  return rows.map(({ id, name, code, price, stock, itemType }) => ({
    type: 'item',
    id,
    title: name || 'Unnamed Item',
    subtitle: `Code: ${code || 'N/A'} | Price: ${formatCurrency(price)}${itemType === INVENTORY_ITEM ? ` | Stock: ${withoutDust(stock ?? 0)}` : ''}`,
  }));
}

interface TransactionRow {
  id: number;
  txnType: number;
  prefix: string | null;
  reference: string | null;
  date: string | null;
  total: number | null;
  party: string | null;
}

/** The newest come first, straight from the index of dates: a common text is found without looking at every document. */
function findTransactions(
  db: DataSource,
  wanted: string,
  pattern: string,
  most: number,
): GlobalSearchResult['transactions'] {
  // Text that is no title gives an empty list of types below, so that branch of the query matches
  // nothing.
  const title = titleIn(wanted);
  const { everyType, types, ownTypes, userId } = viewableTransactions(db);
  // The values are bound by position and must stay in the order of the question marks. Lists of
  // types travel as JSON, one parameter each. A null number makes the joined text null, which
  // matches nothing, but the document can still be found by its description or party.
  const rows = db.all<TransactionRow>(
    `SELECT t.txn_id AS id, t.txn_type AS txnType, prefix_value AS prefix, t.txn_ref_number_char AS reference,
       strftime('%d/%m/%Y', t.txn_date) AS date,
       ifnull(t.txn_cash_amount, 0) + ifnull(t.txn_balance_amount, 0) AS total, n.full_name AS party
     FROM kb_transactions t LEFT JOIN kb_prefix ON prefix_id = t.txn_prefix_id
       LEFT JOIN kb_names n ON n.name_id = t.txn_name_id
     WHERE (ifnull(prefix_value, '') || t.txn_ref_number_char LIKE ? ESCAPE '\\' OR t.txn_description LIKE ? ESCAPE '\\'
         OR t.txn_name_id IN (SELECT name_id FROM kb_names WHERE plain_name(full_name) LIKE ? ESCAPE '\\')
         OR (t.txn_type IN (SELECT value FROM json_each(?))
           AND ifnull(prefix_value, '') || t.txn_ref_number_char LIKE ? ESCAPE '\\'))
       AND (? OR t.txn_type IN (SELECT value FROM json_each(?))
         OR (t.created_by = ? AND t.txn_type IN (SELECT value FROM json_each(?))))
     ORDER BY t.txn_date DESC, t.txn_id DESC
     LIMIT ?`,
    pattern,
    pattern,
    plainName(pattern),
    JSON.stringify(title?.types ?? []),
    title?.number ?? '',
    Number(everyType),
    JSON.stringify(types),
    userId,
    JSON.stringify(ownTypes),
    most,
  );
  // A missing party or date is left out together with its separator.
  return rows.map(({ id, txnType, prefix, reference, date, total, party }) => {
    // Empty for a document without a number, whose title then ends after the type.
    const number = fullRefNumber(prefix, reference);
    return {
      type: 'transaction',
      id,
      txnType,
      title: txnTypeLabel(txnType) + (number && ` #${number}`),
      subtitle: [party, date, formatCurrency(total)].filter(Boolean).join(' | '),
    };
  });
}
