import { type DataSource, setDataSource } from '@main/db/data-source';
import { answerRequest } from '@main/ipc/registry';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { expect } from 'vitest';
import { differingRows } from '../company-rows';
import { seededRandom } from '../seeded-random';
import { isRefusal, type Send } from './shop';
import { type Payload, withSlip } from './slips';
import { DELETES } from './txns';

interface Form {
  /** Without these, it always corrects something. */
  table?: string;
  /** What holds its id when it is sent again. */
  id?: string;
  /** The request that deletes it. A document is deleted by that of its type. */
  remove?: string;
  /** The request that corrects it, where that is another one, and what it carries. */
  update?: string;
  correction?: (payload: Payload) => Payload;
}

/** The form sends every field that it shows, and no longer where a document came from. */
const DOCUMENT: Form = {
  table: 'kb_transactions',
  id: 'txnId',
  correction: ({ convertFromTxnId, returnOfTxnId, ...payload }) => ({ udfValues: [], ...payload }),
};

const FORMS: Record<string, Form> = {
  SALE_SAVE: DOCUMENT,
  PURCHASE_SAVE: DOCUMENT,
  SALE_RETURN_SAVE: DOCUMENT,
  PURCHASE_RETURN_SAVE: DOCUMENT,
  PAYMENT_RECEIVE_SAVE: DOCUMENT,
  PAYMENT_MAKE_SAVE: DOCUMENT,
  EXPENSE_SAVE: DOCUMENT,
  INCOME_SAVE: DOCUMENT,
  CONVERT_ESTIMATE_TO_INVOICE: DOCUMENT,
  CONVERT_CHALLAN_TO_INVOICE: DOCUMENT,
  CONVERT_CHALLAN_TO_RETURN: DOCUMENT,
  PARTY_TO_PARTY_SAVE: { table: 'party_to_party_transfer', id: 'p2pTxnId', remove: 'PARTY_TO_PARTY_DELETE' },
  LOAN_ACCOUNT_SAVE: { table: 'loan_accounts', id: 'accountId', remove: 'LOAN_ACCOUNT_DELETE' },
  LOAN_TRANSACTION_SAVE: { table: 'loan_transactions', id: 'txnId', remove: 'LOAN_TRANSACTION_DELETE' },
  CASH_ADJUSTMENT_SAVE: {
    table: 'kb_cash_adjustments',
    id: 'adjId',
    remove: 'CASH_ADJUSTMENT_DELETE',
    update: 'CASH_ADJUSTMENT_UPDATE',
    correction: ({ type, amount, date }) => ({ adjType: type, adjAmount: amount, adjDate: date }),
  },
  BANK_ADJUSTMENT_SAVE: {
    table: 'kb_bank_adjustments',
    id: 'id',
    remove: 'BANK_ADJUSTMENT_DELETE',
    update: 'BANK_ADJUSTMENT_UPDATE',
  },
  BANK_TRANSFER_CREATE: {
    table: 'kb_bank_adjustments',
    id: 'id',
    remove: 'BANK_ADJUSTMENT_DELETE',
    update: 'BANK_ADJUSTMENT_UPDATE',
    correction: ({ fromBankId, ...payload }) => ({
      ...payload,
      bankId: fromBankId,
      type: Type.TXN_TYPE_BANK_TO_BANK,
    }),
  },
  STOCK_ADJUSTMENT_SAVE: {
    table: 'kb_item_adjustments',
    id: 'adjId',
    remove: 'STOCK_ADJUSTMENT_DELETE',
    update: 'STOCK_ADJUSTMENT_UPDATE',
  },
  ITEMS_SAVE: { table: 'kb_items', id: 'itemId', update: 'ITEMS_UPDATE' },
  ITEMS_UPDATE: {},
  BANK_ADJUSTMENT_UPDATE: {},
  STOCK_ADJUSTMENT_UPDATE: {},
  'parties:update': {},
  BANK_ACCOUNT_UPDATE: {},
};

const isPayload = (arg: unknown): arg is Payload => typeof arg === 'object' && arg !== null && !Array.isArray(arg);

interface Twins {
  careful: DataSource;
  careless: DataSource;
  seed: number;
  /** Rows that differ after a correction. */
  excuses: readonly RegExp[];
}

interface Outcome {
  answer?: unknown;
  error?: Error;
}

const isDone = ({ answer, error }: Outcome): boolean => !error && !isRefusal(answer);

/**
 * Sends every request to two companies. In the careless one, what is saved is now and then mistyped and then corrected,
 * or saved once too often and deleted, at once or a few documents later. `settle` puts right what still waits for it.
 */
export function carelessTwin(twins: Twins) {
  const { careful, careless, excuses } = twins;
  const random = seededRandom(twins.seed + 1000);
  let log: string[] = [];
  const waiting: (() => Promise<void>)[] = [];

  async function ask(company: DataSource, name: string, args: unknown[]): Promise<Outcome> {
    setDataSource(company);
    if (company === careless && !name.includes('GET')) log.push(`${name} ${JSON.stringify(args)}`);
    const outcome = await answerRequest(name, args, 1).then(
      (answer) => ({ answer }),
      (error: Error) => ({ error }),
    );
    return outcome;
  }

  async function mustDo(name: string, ...args: unknown[]): Promise<void> {
    const outcome = await ask(careless, name, args);
    if (!isDone(outcome)) throw new Error(`${log.join('\n')}\n${outcome.error ?? JSON.stringify(outcome.answer)}`);
  }

  async function settle(): Promise<void> {
    for (const putRight of waiting.splice(0)) await putRight();
  }

  const newest = (db: DataSource, table: string): number =>
    db.get<{ seq: number }>('SELECT seq FROM sqlite_sequence WHERE name = ?', table)?.seq ?? 0;

  /** What comes next has the same ids in both. */
  function levelIds(): void {
    for (const { name } of careless.all<{ name: string }>('SELECT name FROM sqlite_sequence')) {
      const seq = Math.max(newest(careful, name), newest(careless, name));
      for (const db of [careful, careless]) {
        db.run('DELETE FROM sqlite_sequence WHERE name = ?', name);
        db.run('INSERT INTO sqlite_sequence (name, seq) VALUES (?, ?)', name, seq);
      }
    }
  }

  /** What came with a correction, such as a cheque or a link, may have another id than in the careful company. */
  function withOwnIds(payload: Payload): Payload {
    const own = (id: string, ofCareful: string, ofCareless: string) =>
      payload[id] ? careless.get<Payload>(ofCareless, ...careful.values<unknown[]>(ofCareful, payload[id])[0]!) : {};
    return {
      ...payload,
      ...own(
        'chequeId',
        'SELECT cheque_txn_id FROM kb_cheque_status WHERE cheque_id = ?',
        'SELECT cheque_id AS chequeId FROM kb_cheque_status WHERE cheque_txn_id = ?',
      ),
      ...own(
        'linkId',
        'SELECT txn_links_txn_1_id, txn_links_txn_2_id FROM kb_txn_links WHERE txn_links_id = ?',
        'SELECT txn_links_id AS linkId FROM kb_txn_links WHERE ? IN (txn_links_txn_1_id, txn_links_txn_2_id) AND ? IN (txn_links_txn_1_id, txn_links_txn_2_id)',
      ),
    };
  }

  /** Saves it with a slip, and answers what that has left, if the program took it. */
  async function saveWithSlip(name: string, { table }: Form, args: unknown[]) {
    const last = table && newest(careless, table);
    const wrong = args.map((arg) => (isPayload(arg) ? withSlip(careless, random, arg) : arg));
    if (!isDone(await ask(careless, name, wrong))) return undefined;
    const ids = table
      ? careless.values<[number]>(`SELECT rowid FROM ${table} WHERE rowid > ? ORDER BY rowid`, last)
      : [];
    return { ids: ids.flat(), isLinked: wrong.some((arg) => isPayload(arg) && arg.links) };
  }

  async function removeAll({ remove }: Form, ids: readonly number[]): Promise<void> {
    const typeOf = (id: number) =>
      careless.get<{ type: keyof typeof DELETES }>('SELECT txn_type AS type FROM kb_transactions WHERE txn_id = ?', id)!
        .type;
    for (const id of ids) await mustDo(remove ?? DELETES[typeOf(id)], id);
  }

  async function send(name: string, ...args: unknown[]): Promise<unknown> {
    const payload = args.find(isPayload) ?? {};
    const form = FORMS[name];
    const isStored = !form?.id || Boolean(payload[form.id]);
    const isFollowed = /links|convertFrom|returnOf|returnRef|serials|batch/.test(JSON.stringify(payload));
    const mayWait = form === DOCUMENT && payload.date && !isStored && !isFollowed;
    if (!mayWait) await settle();
    const putRight = async (request: () => Promise<void>) => {
      if (mayWait && random.oneIn(2)) waiting.push(request);
      else await request();
    };

    // An item that is named on an expense for the first time stays when that is deleted.
    const namesItems = JSON.stringify(payload).includes('itemName');
    if (form && !isStored && !namesItems && random.oneIn(4)) {
      const extra = await saveWithSlip(name, form, args);
      if (extra) await putRight(() => removeAll(form, extra.ids));
    }

    levelIds();
    const ownArgs = payload.chequeId || payload.linkId ? [withOwnIds(payload)] : args;
    const right = await ask(careful, name, args);
    // What is paid beside a bill is corrected by itself.
    const maySlip = form && args.includes(payload) && !payload.paidBeside;
    const wrong = maySlip && isDone(right) && random.oneIn(3) ? await saveWithSlip(name, form, args) : undefined;
    if (form && wrong) {
      const { id, correction = (same: Payload) => same, update = name } = form;
      const corrected = {
        ...correction(payload),
        ...(id && { [id]: payload[id] ?? wrong.ids[0] }),
        ...(wrong.isLinked && { links: undefined }),
      };
      await putRight(() => mustDo(update, ...args.map((arg) => (arg === payload ? corrected : arg))));
    } else {
      const same = await ask(careless, name, ownArgs);
      if (isDone(same) !== isDone(right))
        throw new Error(
          `${log.join('\n')}\nOnly one of them: ${right.error} ${same.error} ${JSON.stringify([right, same])}`,
        );
    }
    if (right.error) throw right.error;
    return right.answer;
  }

  function expectSameRows(): void {
    if (waiting.length > 0) return;
    const differences = differingRows(careful, careless).filter((row) => !excuses.some((excused) => excused.test(row)));
    expect(differences, log.join('\n')).toEqual([]);
    log = [];
  }

  return { send: send as Send, settle, expectSameRows };
}
