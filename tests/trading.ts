/*
 * Prepares a running program for tests of document lists and hands it back with the id of Party 1
 * and `enter`, which saves a document for that party by request.
 */
import { documentOf, lineOf } from '@main/testing/documents';
import { MyDate } from '@shared/format/my-date';
import { startProgram } from './own-program';

/** A shop with two parties and an item, and a way to enter documents of today behind the screen's back. */
export async function startTrading(settings: Record<string, string> = {}) {
  const program = await startProgram({
    route: '/',
    company: { parties: 2, items: 1, documents: 0, lines: 0 },
    settings: { 'BORVIK.DISABLEINVOICEPREVIEW': '1', ...settings },
  });
  const parties = (await program.request('PARTIES_GET_LIST')) as { id: number; name: string }[];
  const partyId = parties.find(({ name }) => name === 'Party 1')!.id;

  async function enter(request: string, refNumber: string, amount: number, more: object = {}): Promise<number> {
    const date = MyDate.getDate('y-m-d', new Date());
    // `more` comes last, so a caller's own date, type or cash amount wins over the defaults.
    const document = documentOf(partyId, [lineOf(1, 1, amount)], { date, refNumber, ...more });
    const answer = await program.request(request as 'SALE_SAVE', document);
    // A refused document stops the test here, with the answer in the message, instead of later at
    // a list that lacks a row.
    if (!(answer && 'txnId' in answer)) throw new Error(`${request} answered ${JSON.stringify(answer)}`);
    return answer.txnId;
  }
  return { program, partyId, enter };
}
