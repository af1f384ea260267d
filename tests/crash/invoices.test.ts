/*
 * Keeps killing and restarting one core on the same data folder, so that damage from one round is
 * carried into the next. What a round's diary promises is checked against the findings that the
 * next start sends: answered changes must be there, and the one cut off may be there whole or not
 * at all. The expected balances, stock and lines are computed anew from the version numbers found.
 */
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Change, type Findings, ITEM_IDS, invoiceOf, PARTY_IDS } from './invoices';
import { beginWork, buildWork, rounds } from './killable';

const dataFolder = mkdtempSync(join(tmpdir(), 'borvik-invoices-'));
beforeAll(() => buildWork('invoice-work'));
afterAll(() => rmSync(dataFolder, { recursive: true, force: true }));

const sum = (amounts: number[]): number => amounts.reduce((before, amount) => before + amount, 0);

/** What a company holds that has exactly these invoices, each of them whole. */
function findingsOf(versions: number[]): Findings {
  const invoices = versions.map((version) => {
    const { nameId, cashAmount: cash, balanceAmount: balance, paymentTypeId, lineItems } = invoiceOf(version);
    const lines = lineItems.map(({ itemId, quantity, total }) => [itemId, quantity, total]);
    // A cheque is expected just where payment type 2 meets a cash amount above 0.
    return { version, nameId: nameId!, cash, balance, cheques: Number(paymentTypeId === 2 && cash > 0), lines };
  });
  const lines = invoices.flatMap((invoice) => invoice.lines);
  return {
    invoices,
    lineCount: lines.length,
    balances: PARTY_IDS.map((id) => sum(invoices.map(({ nameId, balance }) => (nameId === id ? balance : 0)))),
    stock: ITEM_IDS.map((id) => sum(lines.map(([itemId, quantity]) => (itemId === id ? -quantity! : 0)))),
    integrity: 'ok',
  };
}

/**
 * With [1, 2], removing 1 and adding 5 gives [2, 5]. New versions are higher than the stored ones,
 * so appending keeps the order by version in which the findings come.
 */
const changed = (versions: number[], { adds, removes }: Change): number[] => [
  ...versions.filter((version) => version !== removes),
  ...(adds ? [adds] : []),
];

function readDiary(): Change[] {
  // What follows the last line break is dropped: it is empty, or a line that the kill cut short.
  const wholeLines = readFileSync(join(dataFolder, 'diary.txt'), 'utf8').split('\n').slice(0, -1);
  return wholeLines.map((line) => JSON.parse(line));
}

test(
  `a core killed while it writes invoices keeps every answered one, and no half of any (${rounds} times)`,
  async () => {
    const seen = { answered: 0, cutOffAndKept: 0, cutOffAndUndone: 0 };
    let answered: number[] = [];
    let cutOff: Change | undefined;
    // On a busy machine it may take more rounds until the core gets to answer at all.
    for (let round = 0; round <= rounds || seen.answered === 0; round++) {
      const work = beginWork('invoice-work', dataFolder, String(1 + round * 100_000));
      const ended = once(work, 'exit');
      const [findings] = (await once(work, 'message')) as [Findings];
      await wait(5 + Math.random() * 120);
      work.kill('SIGKILL');
      await ended;
      expect(work.signalCode).toBe('SIGKILL');

      const found = findings.invoices.map(({ version }) => version);
      // Without a cut-off change both candidates are the same list.
      expect([answered, changed(answered, cutOff ?? {})]).toContainEqual(found);
      expect(findings).toEqual(findingsOf(found));
      if (cutOff) seen[String(found) === String(answered) ? 'cutOffAndUndone' : 'cutOffAndKept']++;

      const diary = readDiary();
      const done = diary.filter((change) => change.answered);
      // Starts from what was found, not from the old `answered`, because the change cut off in the
      // last round may have been kept.
      answered = done.reduce(changed, found);
      // A last line without `answered` is a request whose answer was not noted before the kill; it
      // may have been stored or not.
      cutOff = diary.at(-1)?.answered ? undefined : diary.at(-1);
      seen.answered += done.length;
    }
    console.log(seen);
  },
  rounds * 60_000,
);
