/*
 * Runs leaveForm for each exit without tabs, in the only tab and in one of several, and compares
 * what it called. The fakes write each call as a short text into one shared variable, which is
 * emptied before every run.
 */
import { expect, test, vi } from 'vitest';
import { type FormExit, type FormTabControls, leaveForm } from './form-exit';

/** The list is found as it was left. */
const WAY_BACK = 'goes /list {"isWayBack":true}';

/** What a form does on its way out: alone on its page, in the only tab, and in one of several. */
const cases: [FormExit, string, string, string][] = [
  [
    { kind: 'new', to: '/new', carry: { day: 1 } },
    'goes /new {"formCarry":{"day":1}}',
    'resetSelf {"day":1}',
    'resetSelf {"day":1}',
  ],
  [{ kind: 'list', to: '/list' }, 'goes /list', 'goes /list', 'closeSelf false'],
  [{ kind: 'preview', to: '/7', txnId: 7, print: true }, 'goes /7', 'goes /7', 'showPreview 7 true'],
  [{ kind: 'back', to: '/list' }, WAY_BACK, WAY_BACK, 'closeSelf true'],
  [{ kind: 'back', to: '/list', guard: () => {} }, '', '', 'closeSelf true'],
  [{ kind: 'back', to: '/list', guard: (goOn) => goOn() }, WAY_BACK, WAY_BACK, 'closeSelf true'],
];

test.each(cases)('%o', (exit, alone, onlyTab, severalTabs) => {
  // Keeps the last call only; an empty text means that nothing was called, as when a guard does
  // not let the form go on.
  let done = '';
  const note =
    (name: string) =>
    (...values: unknown[]) => {
      // Arguments left undefined are dropped, so showPreview(7, true, undefined) reads
      // "showPreview 7 true".
      done = [name, ...values.filter((value) => value !== undefined).map((value) => JSON.stringify(value))].join(' ');
    };
  const navigate = vi.fn((to: string, options?: { state?: unknown }) => {
    // Options without a state add nothing, so a plain move to the list reads "goes /list".
    done = ['goes', to, options && JSON.stringify(options.state)].filter(Boolean).join(' ');
  });
  const tab = (others: boolean): FormTabControls => ({
    hasOtherTabs: () => others,
    resetSelf: note('resetSelf'),
    closeSelf: note('closeSelf'),
    showPreview: note('showPreview'),
    setLabel: note('setLabel'),
    holdWork: () => () => {},
  });
  const left = [null, tab(false), tab(true)].map((controls) => {
    done = '';
    // leaveForm calls its way out synchronously, so the text is complete when it returns.
    leaveForm(exit, controls, navigate as never);
    return done;
  });
  expect(left).toEqual([alone, onlyTab, severalTabs]);
});
