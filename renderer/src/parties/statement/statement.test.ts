import type { PartyStatementSummary } from '@shared/reports/rows/parties';
import { expect, test } from 'vitest';
import { partyContactLines, statementCards, statementTotals } from './statement-summary';

const asIs = (text: string) => text;

test.each([
  [-250, { payableBalance: 250 }, 'Payable Beginning Balance', 'Total Payable'],
  [0, { receivableBalance: 0 }, 'Receivable Beginning Balance', 'Total Receivable'],
])('a balance of %d stands on its side, without a sign', (balance, totals, first, last) => {
  const summary = { openingBalance: balance, closingBalance: balance } as PartyStatementSummary;
  expect(statementTotals('borvik', summary)).toEqual(totals);
  const cards = statementCards(summary, asIs);
  expect([cards[0], cards[6]]).toMatchObject([first, last].map((label) => ({ label, value: Math.abs(balance) })));
});

test('the contact lines leave out what is empty', () => {
  const party = { phone: '', address: ' 1 Mall Road \r\n\nLahore', gstin: 'G1', tin: 'T1' };
  const address = 'Address: 1 Mall Road, Lahore';
  expect(partyContactLines(party, { gstOn: true, country: 'IN' }, asIs)).toEqual([address, 'STRN: G1']);
  expect(partyContactLines(party, { gstOn: false, country: 'AE' }, asIs)).toEqual([address, 'TRN: T1']);
});
