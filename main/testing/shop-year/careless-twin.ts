import { type DataSource, setDataSource } from '@main/db/data-source';
import { answerRequest } from '@main/ipc/registry';
import { ORDER_LIKE_TYPES } from '@shared/items/stock-directions';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { expect } from 'vitest';
import { differingRows } from '../company-rows';
import { seededRandom } from '../seeded-random';
import { isRefusal, type Send } from './shop';
import { type Payload, withSlip } from './slips';

interface Form {
  table: string;
  /** The request that deletes it. */
  remove?: string;
  /** The request that corrects it, where that is another one, and what it carries. */
  update?: string;
  correction?: (payload: Payload, id: number) => Payload;
}

/** The form sends a document again with its id, and no longer where it came from. */
const document = (remove: string): Form => ({
  table: 'kb_transactions',
  remove,
  correction: ({ convertFromTxnId, returnOfTxnId, ...payload }, txnId) => ({ ...payload, txnId }),
});

const FORMS: Record<string, Form> = {
  SALE_SAVE: document('SALE_DELETE'),
  PURCHASE_SAVE: document('PURCHASE_DELETE'),
  SALE_RETURN_SAVE: document('SALE_RETURN_DELETE'),
  PURCHASE_RETURN_SAVE: document('PURCHASE_RETURN_DELETE'),
  PAYMENT_RECEIVE_SAVE: document('PAYMENT_RECEIVE_DELETE'),
  PAYMENT_MAKE_SAVE: document('PAYMENT_MAKE_DELETE'),
  EXPENSE_SAVE: document('EXPENSE_DELETE'),
  INCOME_SAVE: document('INCOME_DELETE'),
  PARTY_TO_PARTY_SAVE: {
    table: 'party_to_party_transfer',
    remove: 'PARTY_TO_PARTY_DELETE',
    correction: (payload, p2pTxnId) => ({ ...payload, p2pTxnId }),
  },
  LOAN_TRANSACTION_SAVE: { ...document('LOAN_TRANSACTION_DELETE'), table: 'loan_transactions' },
  CASH_ADJUSTMENT_SAVE: {
    table: 'kb_cash_adjustments',
    remove: 'CASH_ADJUSTMENT_DELETE',
    update: 'CASH_ADJUSTMENT_UPDATE',
    correction: ({ type, amount, date }, adjId) => ({ adjId, adjType: type, adjAmount: amount, adjDate: date }),
  },
  BANK_ADJUSTMENT_SAVE: {
    table: 'kb_bank_adjustments',
    remove: 'BANK_ADJUSTMENT_DELETE',
    update: 'BANK_ADJUSTMENT_UPDATE',
    correction: (payload, id) => ({ ...payload, id }),
  },
  BANK_TRANSFER_CREATE: {
    table: 'kb_bank_adjustments',
    remove: 'BANK_ADJUSTMENT_DELETE',
    update: 'BANK_ADJUSTMENT_UPDATE',
    correction: ({ fromBankId, ...payload }, id) => ({
      ...payload,
      id,
      bankId: fromBankId,
      type: Type.TXN_TYPE_BANK_TO_BANK,
    }),
  },
  STOCK_ADJUSTMENT_SAVE: {
    table: 'kb_item_adjustments',
    remove: 'STOCK_ADJUSTMENT_DELETE',
    update: 'STOCK_ADJUSTMENT_UPDATE',
    correction: (payload, adjId) => ({ ...payload, adjId }),
  },
  ITEMS_SAVE: { table: 'kb_items', update: 'ITEMS_UPDATE', correction: (payload, itemId) => ({ ...payload, itemId }) },
  ITEMS_UPDATE: { table: 'kb_items' },
  BANK_ADJUSTMENT_UPDATE: { table: 'kb_bank_adjustments' },
  STOCK_ADJUSTMENT_UPDATE: { table: 'kb_item_adjustments' },
};

const IDS = ['txnId', 'p2pTxnId', 'id', 'adjId', 'itemId'];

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
  async function saveWithSlip(name: string, { table }: Form, [payload, ...others]: unknown[]) {
    const wrong = withSlip(careless, random, payload as Payload);
    const outcome = await ask(careless, name, [wrong, ...others]);
    return isDone(outcome) ? { id: newest(careless, table), isLinked: Boolean(wrong.links) } : undefined;
  }

  async function send(name: string, ...args: unknown[]): Promise<unknown> {
    const payload = Object(args[0]) as Payload;
    // What is paid beside a bill is corrected by itself.
    const form = payload.paidBeside ? undefined : FORMS[name];
    const isStored = IDS.some((id) => payload[id] && !(id === 'itemId' && name.startsWith('STOCK')));
    const isFollowed = /links|convertFrom|returnOf|returnRef|serials|batch/.test(JSON.stringify(payload));
    const mayWait = form?.table === 'kb_transactions' && !isStored && !isFollowed;
    if (!mayWait) await settle();
    const putRight = async (request: () => Promise<void>) => {
      if (mayWait && random.oneIn(2)) waiting.push(request);
      else await request();
    };

    const remove = ORDER_LIKE_TYPES.includes(Number(payload.txnType)) ? 'ORDERS_ESTIMATES_DELETE' : form?.remove;
    // An item that is named on an expense for the first time stays when that is deleted.
    const namesItems = JSON.stringify(payload).includes('itemName');
    if (form && remove && !isStored && !namesItems && random.oneIn(4)) {
      const extra = await saveWithSlip(name, form, args);
      if (extra) await putRight(() => mustDo(remove, extra.id));
    }

    levelIds();
    const ownArgs = payload.chequeId || payload.linkId ? [withOwnIds(payload)] : args;
    const right = await ask(careful, name, args);
    const wrong = form && isDone(right) && random.oneIn(3) ? await saveWithSlip(name, form, args) : undefined;
    if (form && wrong) {
      const { correction = (same: Payload) => same, update = name } = isStored ? {} : form;
      const corrected = { ...correction(payload, wrong.id), ...(wrong.isLinked && { links: undefined }) };
      await putRight(() => mustDo(isStored ? name : update, corrected, ...args.slice(1)));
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
