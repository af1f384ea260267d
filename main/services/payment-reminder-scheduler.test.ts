/*
 * Runs the reminder check against a test company with a fixed clock and a notifier that collects
 * texts in an array. Debtors are inserted straight into the tables, and each test compares the
 * notices shown, the count returned and, where it matters, what was stored. The time of the last
 * check lives in the local storage and silences later checks of the same day, so tests that check
 * again at the same time remove it first. The last test drives the scheduler itself with fake
 * timers.
 */
import { clearCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { setDataSource } from '@main/db/data-source';
import { ownDataFolder } from '@main/testing/fake-desktop';
import { openCompanyForTests } from '@main/testing/open-company';
import { PRIMARY_ADMIN_ROLE_ID, SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { beforeEach, expect, test, vi } from 'vitest';
import { runAsCloseBook } from './close-book-state';
import { localStorageBridge } from './local-storage';
import { runPaymentReminderCheck, startPaymentReminderScheduler } from './payment-reminder-scheduler';

ownDataFolder();
const company = openCompanyForTests();
/**
 * Months count from 0, so this is 10 May 2024, local time, and past the hour from which a new
 * day's notices may come.
 */
const noon = new Date(2024, 4, 10, 12);
const shown: string[] = [];
/**
 * The new length of the array is at least 1, so this notifier reports each notice as shown.
 */
const notify = async ({ text }: { text: string }) => shown.push(text) > 0;

// The array is emptied in place because the notifier holds on to it. Without removing the stored
// time, the once-a-day rule would silence the next test.
beforeEach(() => {
  shown.length = 0;
  localStorageBridge.removeValue('lastNotifications');
  company().run("UPDATE kb_settings SET setting_value = '3' WHERE setting_key = 'BORVIK.PAYMENTREMINDERDAYS'");
});

interface Debtor {
  amount?: number;
  lastTxn?: string;
  remindOn?: string;
  sendSmsOn?: string;
  ignoreTill?: string;
}

/**
 * The word "null" is stored as that very text, to stand for a date column that holds it; a missing
 * day stays undefined.
 */
const stored = (day?: string) => (day === 'null' ? day : day && `${day} 00:00:00`);

function addParty(name: string, { amount = 100, lastTxn = '2024-05-07', ...dates }: Debtor = {}): void {
  const { lastInsertRowid } = company().run(
    'INSERT INTO kb_names (full_name, amount, date_remindon, date_sendsmson, date_ignoretill) VALUES (?, ?, ?, ?, ?)',
    ...[name, amount, stored(dates.remindOn), stored(dates.sendSmsOn), stored(dates.ignoreTill)],
  );
  // An older transaction goes in beside the last one, so the cases hold only if the latest date
  // counts. An empty lastTxn adds no transaction at all.
  for (const day of lastTxn ? ['2023-12-31', lastTxn] : [])
    company().run('INSERT INTO kb_transactions (txn_name_id, txn_date) VALUES (?, ?)', lastInsertRowid, stored(day));
}

const SUMMARY = 'You need to collect payment from Ali';
const OF_THE_DAY = 'You have to collect payment from Ali';

// With three quiet days, a last transaction on 7 May is due on the 10th and one on 8 May is not.
// An ignore date of 10 May no longer holds the summary back, while 11 May does. A reminder date
// that has come raises its own notice even after a transaction on the same day, and an older one
// can come together with the summary.
test.each<[Debtor, notices: string[]]>([
  [{}, [SUMMARY]],
  [{ lastTxn: '2024-05-08' }, []],
  [{ lastTxn: '' }, []],
  [{ amount: 0.004 }, []],
  [{ amount: -5, remindOn: '2024-05-10' }, []],
  [{ ignoreTill: '2024-05-10', sendSmsOn: 'null' }, [SUMMARY]],
  [{ ignoreTill: '2024-05-11' }, []],
  [{ sendSmsOn: '2024-05-11' }, []],
  [{ remindOn: '2024-05-11' }, []],
  [{ remindOn: '2024-05-10', lastTxn: '2024-05-10' }, [OF_THE_DAY]],
  [{ remindOn: '2024-02-01' }, [SUMMARY, OF_THE_DAY]],
])('on 10 May, after three quiet days, %j', async (debtor, notices) => {
  addParty('Ali', debtor);
  expect(await runPaymentReminderCheck(notify, noon)).toBe(notices.length);
  expect(shown).toEqual(notices);
});

test('the summary counts the others, and can be switched off', async () => {
  for (const name of ['Ali', 'Hamid', 'Omar']) addParty(name);
  await runPaymentReminderCheck(notify, noon);
  expect(shown).toEqual([`${SUMMARY} and 2 others.`]);
  company().run("DELETE FROM kb_settings WHERE setting_key = 'BORVIK.PAYMENTREMINDERENABLED'");
  // Otherwise the 0 below could come from the check already made at noon and would prove nothing
  // about the setting.
  localStorageBridge.removeValue('lastNotifications');
  expect(await runPaymentReminderCheck(notify, noon)).toBe(0);
});

test('notices come once a day, not before ten, and at once when a day was missed', async () => {
  addParty('Ali');
  const raised = (...time: [day: number, hour: number, minute?: number]) =>
    runPaymentReminderCheck(notify, new Date(2024, 4, ...time));
  // The first check finds no stored time and raises at 18:00; 19:00 is the same day. On the 11th,
  // 9:59 is too early, and 10:03 raises again.
  expect([await raised(10, 18), await raised(10, 19), await raised(11, 9, 59), await raised(11, 10, 3)]).toEqual([
    1, 0, 0, 1,
  ]);
  // At 7:00 on the 14th the last check, on the 11th, lies before the start of yesterday, so the
  // hour does not matter.
  expect([await raised(11, 12), await raised(14, 7)]).toEqual([0, 1]);
  // A damaged record counts as no record, so the notice comes again on the same day.
  localStorageBridge.setValue('lastNotifications', '["broken');
  expect(await raised(14, 8)).toBe(1);
  // A time stored for another company neither silences this one nor gets lost when this one's time
  // is written.
  localStorageBridge.setValue('lastNotifications', { '/other.vkf': 5 });
  await raised(14, 8);
  expect(JSON.parse(localStorageBridge.getValue('lastNotifications')!)).toEqual({
    '/other.vkf': 5,
    [company().path]: new Date(2024, 4, 14, 8).getTime(),
  });
});

test('a reminder that was not shown is kept, and shown at the next check', async () => {
  // The ignore date holds back the summary, which leaves the notice of the day as the only one.
  addParty('Ali', { remindOn: '2024-05-10', ignoreTill: '2024-05-11' });
  const dates = () =>
    company().get('SELECT date_remindon AS remindOn, date_ignoretill AS ignoreTill FROM kb_names WHERE amount = 100');
  const broken = () => Promise.reject(new Error('no desktop'));
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // One notifier answers false and the other rejects. Either way the dates stay and no time is
  // stored, which is why the check at the same noon can still succeed below.
  for (const fail of [async () => false, broken]) {
    expect(await runPaymentReminderCheck(fail, noon)).toBe(0);
    expect(dates()).toEqual({ remindOn: '2024-05-10 00:00:00', ignoreTill: '2024-05-11 00:00:00' });
  }
  expect(await runPaymentReminderCheck(notify, noon)).toBe(1);
  expect(dates()).toEqual({ remindOn: null, ignoreTill: null });
});

test('reminders wait for somebody who may see them', async () => {
  addParty('Ali', { remindOn: '2024-05-10' });
  company().run("INSERT OR REPLACE INTO kb_settings (setting_key, setting_value) VALUES ('BORVIK.URPENABLED', '1')");
  // A check that is refused for lack of rights stores no time, so the admin still gets the notices
  // at the same noon.
  expect(await runPaymentReminderCheck(notify, noon)).toBe(0);
  setCurrentLoggedUser({ userId: 2, roleId: SALESMAN_ROLE_ID, userName: 'Sana' });
  expect(await runPaymentReminderCheck(notify, noon)).toBe(0);
  setCurrentLoggedUser({ userId: 1, roleId: PRIMARY_ADMIN_ROLE_ID, userName: 'Asha' });
  await runPaymentReminderCheck(notify, noon);
  expect(shown).toEqual([SUMMARY, OF_THE_DAY]);
  clearCurrentLoggedUser();
});

test('nothing is checked while the book is closed or no company is open', async () => {
  addParty('Ali');
  await runAsCloseBook(async () => expect(await runPaymentReminderCheck(notify, noon)).toBe(0));
  setDataSource(undefined);
  vi.spyOn(console, 'log').mockImplementation(() => {});
  expect(await runPaymentReminderCheck(notify, noon)).toBe(0);
  setDataSource(company());
  // The notice still comes, so neither of the checks above used up the day for this company.
  expect(await runPaymentReminderCheck(notify, noon)).toBe(1);
});

test('the first check comes soon after the start, the others every three minutes', async () => {
  // The fake clock must be in place before the scheduler sets its timers, and it starts at noon
  // because scheduled checks read the current time themselves.
  vi.useFakeTimers({ now: noon });
  addParty('Ali');
  expect([startPaymentReminderScheduler(notify), startPaymentReminderScheduler(notify)]).toEqual([true, false]);
  await vi.advanceTimersByTimeAsync(2999);
  expect(shown).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(shown).toEqual([SUMMARY]);
  // Three minutes later is still the same day, so the second check would show nothing with the
  // stored time in place.
  localStorageBridge.removeValue('lastNotifications');
  // The interval begins with the first check, so the second comes 180 seconds after that one.
  await vi.advanceTimersByTimeAsync(180_000);
  expect(shown).toEqual([SUMMARY, SUMMARY]);
  vi.useRealTimers();
});
