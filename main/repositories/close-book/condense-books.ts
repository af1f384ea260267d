import type { DataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import { upToDay } from '@shared/format/days';
import type { CloseBookPrefixes } from '@shared/ipc/operations/close-book';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { condenseCheques } from './cheques';
import type { Closing } from './closing';
import { condenseItems } from './items';
import { condenseBanks, condenseCashInHand, condenseLoans } from './money';
import { condenseParties } from './parties';
import { setPrefixes } from './prefixes';
import { condenseTransactions } from './transactions';

export class StepFailed extends Error {
  override name = 'StepFailed';
  readonly step: string;

  constructor(step: string, cause: unknown) {
    super(errorText(cause), { cause });
    this.step = step;
  }
}

/** Not before an earlier close that carried linked payments: their rows would be written a second time. */
export const canCloseBook = (db: DataSource, day: string): boolean =>
  !db.get(
    `SELECT 1 FROM kb_transactions WHERE txn_date > ?
       AND txn_type IN (${Type.TXN_TYPE_LINKED_CASHIN_OPENINGBALANCE}, ${Type.TXN_TYPE_LINKED_CASHOUT_OPENINGBALANCE})
     LIMIT 1`,
    upToDay(day),
  );

/**
 * Replaces everything up to the closing day by opening figures of the next day: all of it, or nothing.
 * The order matters, because later steps delete rows that earlier ones read.
 */
export function condenseBooks(db: DataSource, closing: Closing, prefixes?: CloseBookPrefixes): void {
  let failure: StepFailed | undefined;
  function step(name: string, work: () => void): void {
    try {
      work();
    } catch (error) {
      failure = new StepFailed(name, error);
      throw failure;
    }
  }

  try {
    db.transaction(() => {
      if (prefixes) step('prefixes', () => setPrefixes(db, prefixes));
      step('parties', () => condenseParties(db, closing));
      step('items', () => condenseItems(db, closing));
      step('banks', () => condenseBanks(db, closing));
      step('cash in hand', () => condenseCashInHand(db, closing));
      step('loans', () => condenseLoans(db, closing));
      step('cheques', () => condenseCheques(db, closing));
      step('transactions', () => condenseTransactions(db, closing));
    });
  } catch (error) {
    // A rollback that fails raises an error of its own, which would hide why the close failed.
    if (failure && error !== failure) logger.error(`Close book rollback failed: ${errorText(error)}`);
    throw failure ?? error;
  }
}
