/*
 * Checks the payment reminder requests against a real test database: who is listed, and how the
 * three dates of a party influence each other. Rows are inserted by SQL, so that amounts and
 * stored dates can take values chosen for the edge cases.
 */
import { updatePaymentReminderAlertDates } from '@main/repositories/payment-reminders/payment-reminders';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, expect, it } from 'vitest';
import { registerPaymentReminderIpcHandlers } from '.';

beforeAll(registerPaymentReminderIpcHandlers);
const company = openCompanyForTests();

it('the parties that owe money are listed by name, with their dates', async () => {
  // Hamid's 0.005 is just enough to be listed, while Ali's 0.004 is not, and Flowers is left out
  // as a name of type 2. The text 'null' in a date column must be read as no date.
  company().db.exec(`
    INSERT INTO kb_names (name_id, full_name, amount, name_type, phone_number, date_remindon, date_ignoretill) VALUES
      (101, 'omar', 5, 1, '0300', '2024-06-01 00:00:00', 'null'), (102, 'Hamid', 0.005, 1, NULL, NULL, NULL),
      (103, 'Ali', 0.004, 1, NULL, NULL, NULL), (104, 'Flowers', 9, 2, NULL, NULL, NULL);
    INSERT INTO kb_transactions (txn_name_id, txn_date) VALUES (101, '2024-05-02 00:00:00'), (101, '2024-05-01 00:00:00')`);
  // Of omar's two transactions the later date is expected, although it was inserted first.
  const none = { remindOn: null, ignoreTill: null, sendSmsOn: null, lastTxnDate: null };
  expect(await ask('PAYMENT_REMINDER_GET_LIST')).toEqual([
    { ...none, nameId: 102, fullName: 'Hamid', phoneNumber: '', amount: 0.005 },
    {
      ...none,
      nameId: 101,
      fullName: 'omar',
      phoneNumber: '0300',
      amount: 5,
      remindOn: '2024-06-01 00:00:00',
      lastTxnDate: '2024-05-02 00:00:00',
    },
  ]);
});

it('a reminder is set, replaced and removed', async () => {
  company().run("INSERT INTO kb_names (name_id, full_name, date_sendsmson) VALUES (101, 'Ali', '2024-01-01 00:00:00')");
  // The values come in the order party, remind on, send SMS on, ignore till.
  const status = async () => Object.values(await ask('PAYMENT_REMINDER_GET_STATUS', 101));
  const set = (nameId: number, remindOn: string | null, ignoreTill?: string) =>
    ask('PAYMENT_REMINDER_SET', { nameId, remindOn, ignoreTill });
  expect(await set(101, null, '2024-06-02')).toEqual({ ok: true });
  expect(await status()).toEqual([101, null, '2024-01-01 00:00:00', '2024-06-02 00:00:00']);
  // A new reminder date without `ignoreTill` clears the snooze but keeps the SMS date.
  await set(101, '2024-06-01');
  expect(await status()).toEqual([101, '2024-06-01 00:00:00', '2024-01-01 00:00:00', null]);
  // The delete clears all three dates, the SMS date included.
  expect(await ask('PAYMENT_REMINDER_DELETE', 101)).toEqual({ ok: true });
  expect(await status()).toEqual([101, null, null, null]);

  const refusal = { ok: false, message: ErrorCode.ERROR_PAYMENT_ALERT_DATE_SAVE_FAILURE };
  expect([await set(999, '2024-06-01'), await ask('PAYMENT_REMINDER_DELETE', 999)]).toEqual([refusal, refusal]);
  // Reading an unknown party is no failure: it has no dates, whereas the changes above are
  // refused.
  expect(Object.values(await ask('PAYMENT_REMINDER_GET_STATUS', 999))).toEqual([999, null, null, null]);
});

it('one kind of date leaves the other alone, and ends a snooze', async () => {
  company().run(
    "INSERT INTO kb_names (name_id, full_name, name_type, date_ignoretill) VALUES (101, 'Omar', 1, '2030')",
  );
  // Called on the repository directly, because the kind of date is an argument there and the set
  // request has no such field.
  updatePaymentReminderAlertDates(company(), 101, '2024-06-01', 'sendsms');
  updatePaymentReminderAlertDates(company(), 101, '2024-06-02', 'remindon');
  expect(await ask('PAYMENT_REMINDER_GET_STATUS', 101)).toMatchObject({
    sendSmsOnDate: '2024-06-01 00:00:00',
    remindOnDate: '2024-06-02 00:00:00',
    ignoreTillDate: null,
  });
});
