import { expect, test } from 'vitest';
import { createNumbering, shownPrefixes } from './numbering-store';

const SALES = { txnType: 1, firmId: 1 };
const prefix = (prefixId: number, prefixIsDefault = 0) => ({ prefixId, prefixValue: `P${prefixId}`, prefixIsDefault });

/** A numbering whose questions the test answers, in any order. */
function numberingUnderTest(editId?: number) {
  const asked: { question: unknown[]; answer: (value: unknown) => void }[] = [];
  const ask = (...question: unknown[]) => new Promise((answer) => asked.push({ question, answer }));
  const numbering = createNumbering({ prefixes: ask, nextNumber: ask }, editId);
  const answer = async (index: number, value: unknown) => asked[index]?.answer(value);
  return { ...numbering, asked, answer, state: numbering.store.get };
}

test('a new document starts in the default prefix, and only the newest suggestion counts', async () => {
  const { openSeries, suggest, choosePrefix, asked, answer, state } = numberingUnderTest();
  void openSeries(SALES);
  void suggest(SALES);
  await answer(0, [prefix(4), prefix(5, 1)]);
  expect(state().prefixId).toBe(5);

  choosePrefix(null);
  void suggest(SALES);
  expect(asked.slice(1).map(({ question }) => question[1])).toEqual([undefined, 0]);
  await answer(2, '1');
  await answer(1, '9');
  expect(state()).toMatchObject({ prefixId: null, refNumber: '1', autoRefNumber: '1' });
});

test('a number that is typed before the suggestion comes stays, in the prefix that comes with it', async () => {
  const { openSeries, suggest, setRefNumber, answer, state } = numberingUnderTest();
  void openSeries(SALES);
  void suggest(SALES);
  setRefNumber('A-5');
  await answer(0, [prefix(5, 1)]);
  await answer(1, '12');
  expect(state()).toMatchObject({ prefixId: 5, refNumber: 'A-5', autoRefNumber: '', unanswered: 0 });
});

test('a scan that is taken back from the number leaves room for the suggestion', async () => {
  const { suggest, setRefNumber, answer, state } = numberingUnderTest();
  void suggest(SALES);
  setRefNumber('8901');
  setRefNumber('');
  await answer(0, '12');
  expect(state()).toMatchObject({ refNumber: '12', autoRefNumber: '12' });
});

test("another firm starts afresh: the first firm's prefix is neither kept nor asked for", async () => {
  const { openSeries, suggest, choosePrefix, asked, answer, state } = numberingUnderTest();
  const other = { ...SALES, firmId: 2 };
  void openSeries(SALES);
  choosePrefix(4);
  void openSeries(other);
  void suggest(other);
  expect(asked[2]?.question).toEqual([other, undefined, undefined]);
  await answer(1, [prefix(7, 1)]);
  await answer(0, [prefix(4, 1)]);
  await answer(2, { error: 'APP_LOCKED' });
  expect(state()).toMatchObject({ prefixId: 7, refNumber: '' });
});

test('only a number that was not typed follows the firm, and a saved one as that of its document', async () => {
  const { openSeries, suggest, setRefNumber, loadSaved, choosePrefix, isProposed, asked, answer, state } =
    numberingUnderTest(30);
  const other = { ...SALES, firmId: 2 };
  loadSaved(4, 'P4', '9');
  void openSeries(other);
  void suggest(other);
  await answer(0, [prefix(7, 1)]);
  await answer(1, '12');
  expect(state()).toMatchObject({ prefixId: 4, refNumber: '12' });
  expect(isProposed()).toBe(true);
  choosePrefix(7);
  void suggest(other);
  expect(asked.slice(1).map(({ question }) => question)).toEqual([
    [other, 4, 30],
    [other, 7, undefined],
  ]);
  setRefNumber('RY/2041');
  expect(isProposed()).toBe(false);
});

test('a saved document keeps its number and its unlisted prefix, whatever answers come late', async () => {
  const { openSeries, suggest, loadSaved, answer, state } = numberingUnderTest();
  void suggest(SALES);
  loadSaved(9, 'OLD', '12');
  void openSeries(SALES);
  await answer(0, '13');
  await answer(1, [prefix(5, 1)]);
  expect(state()).toMatchObject({ prefixId: 9, refNumber: '12' });
  expect(shownPrefixes(state()).map(({ value }) => value)).toEqual(['P5', 'OLD']);
});

test.each([null, ''])('a saved document whose prefix no longer exists (%j) has none', async (value) => {
  const { openSeries, loadSaved, answer, state } = numberingUnderTest();
  loadSaved(9, value, '12');
  void openSeries(SALES);
  await answer(0, [prefix(5, 1)]);
  expect(state()).toMatchObject({ prefixId: null, refNumber: '12' });
  expect(shownPrefixes(state())).toHaveLength(1);
});
