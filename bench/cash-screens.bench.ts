import { openBigShop } from './big-shop';
import type { Report } from './report';
import { timeToRows } from './time-to-rows';

const BANK = 3;

const SCREENS = [
  { name: 'Cash in hand', route: '/cash-bank/cash-in-hand', field: 'description' },
  { name: "A bank's 10,000 rows", route: `/cash-bank/bank-accounts/${BANK}`, field: 'runningBalance' },
];

/** The two ledgers of a shop with 100,000 documents. */
export default async function measureCashScreens(report: Report): Promise<void> {
  const program = await openBigShop(
    `UPDATE kb_transactions SET txn_payment_type_id = ${BANK} WHERE txn_cash_amount > 0 AND txn_id % 5 = 0`,
  );
  await program.page.setViewport({ width: 1366, height: 768 });
  await program.request('BANK_ACCOUNT_SAVE', { accountName: 'Big Bank', openingBalance: 0 });
  for (const { name, route, field } of SCREENS) {
    const times: number[] = [];
    for (let run = 0; run < 5; run++) times.push(await program.page.evaluate(timeToRows, route, field));
    report(`${name} on the screen, at first`, times[0]!, 700);
    report(`${name} on coming back`, Math.min(...times.slice(1)), 700);
  }
  await program.dispose();
}
