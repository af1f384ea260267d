import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { openBigShop } from './big-shop';
import type { Report } from './report';
import { timeToRows } from './time-to-rows';

const RENT = 900_000;

/** The expense screen of a shop with 100,000 documents, a tenth of them expenses of one category. */
export default async function measureExpenses(report: Report): Promise<void> {
  const program = await openBigShop(
    `INSERT INTO kb_names (name_id, full_name, name_type) VALUES (${RENT}, 'A rent', 2);
     UPDATE kb_transactions SET txn_type = ${Type.TXN_TYPE_EXPENSE}, txn_category_id = ${RENT} WHERE txn_id % 10 = 0`,
  );
  await program.page.setViewport({ width: 1366, height: 768 });
  for (const tab of ['category', 'all']) {
    const times: number[] = [];
    for (let run = 0; run < 5; run++)
      times.push(await program.page.evaluate(timeToRows, `/expenses?tab=${tab}`, 'partyName'));
    report(`10,000 expenses on the screen, tab "${tab}"`, Math.min(...times), 700);
  }
  await program.dispose();
}
