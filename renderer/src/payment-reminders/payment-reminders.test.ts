import { dailyReminderBounds, paymentReminderDays, reminderDay } from '@shared/payment-reminders/reminder-days';
import { describe, expect, it } from 'vitest';
import { createReminderClickBuffer, type ReminderClick, reminderNotificationRoute } from './reminder-clicks';
import {
  PAYMENT_REMINDER_MESSAGE_920,
  paymentReminderMessage,
  paymentReminderMessagePatch,
  reminderMessageFor,
} from './reminder-message';
import { filterReminderRows, reminderDayText, reminderState, rowForPartyParam } from './reminder-rows';

const OLD = 'BORVIK.SETTINGCUSTOMPAYMENTREMINDERMESSAGE';
const MODERN = 'BORVIK.MODERNPAYMENTREMINDERMESSAGE';

describe('the message', () => {
  it('is the modern default until somebody writes one', () => {
    expect(paymentReminderMessage({})).toBe(PAYMENT_REMINDER_MESSAGE_920);
    for (const blank of ['  ', PAYMENT_REMINDER_MESSAGE_920]) {
      const patch = paymentReminderMessagePatch(blank);
      expect(patch[MODERN]).toBe('');
      expect(paymentReminderMessage(patch)).toBe(PAYMENT_REMINDER_MESSAGE_920);
    }
  });

  it('can be read by the previous generation, whose later change wins', () => {
    const patch = paymentReminderMessagePatch('Hello <Party Name>!');
    expect(patch).toEqual({ [OLD]: 'Hello Customer!', [MODERN]: 'Hello <Party Name>!' });
    expect(paymentReminderMessage(patch)).toBe('Hello <Party Name>!');
    expect(paymentReminderMessage({ ...patch, [OLD]: 'Pay up' })).toBe('Pay up');
    expect(paymentReminderMessagePatch('Pay <balance amount>')).toEqual({
      [OLD]: 'Pay <balance amount>',
      [MODERN]: '',
    });
  });

  it('takes names and amounts as they are', () => {
    const settings = paymentReminderMessagePatch('<PARTY NAME> owes <Balance Amount>, <balance amount>.');
    expect(reminderMessageFor(settings, { amount: 1500, fullName: ' Ali $& Sons ' })).toBe(
      'Ali $& Sons owes Rs.1,500, Rs.1,500.',
    );
  });
});

it('comes after three days unless told otherwise', () => {
  expect(
    [{}, { 'BORVIK.PAYMENTREMINDERDAYS': '' }, { 'BORVIK.PAYMENTREMINDERDAYS': '7' }].map(paymentReminderDays),
  ).toEqual([3, 3, 7]);
});

describe('the reminder of a party', () => {
  const now = new Date(2024, 4, 6, 15, 0);

  it.each([
    [null, '2024-05-06 00:00:00', { kind: 'none' }],
    [null, '2024-05-07 00:00:00', { kind: 'snoozed', day: '2024-05-07' }],
    ['2024-05-01 00:00:00', '2024-05-07 00:00:00', { kind: 'remindOn', day: '2024-05-01' }],
    ['null', '06/05/2024', { kind: 'none' }],
  ])('set on %s and snoozed until %s', (remindOn, ignoreTill, state) => {
    expect(reminderState({ remindOn, ignoreTill }, now)).toEqual(state);
  });

  it('is reckoned in local days', () => {
    expect(reminderDay(new Date(2024, 4, 6))).toBe('2024-05-06');
    expect(reminderDayText('2024-05-06')).toBe('06/05/2024');
    expect(dailyReminderBounds(7, now)).toEqual({
      idleSince: '2024-04-29 00:00:00',
      endOfToday: '2024-05-06 23:59:59',
    });
  });
});

it('finds parties by name, or by three digits of the phone number', () => {
  const rows = [
    { nameId: 7, fullName: 'Ali Traders', phoneNumber: '+92 (300) 123-4567' },
    { nameId: 8, fullName: 'Shop 30', phoneNumber: '' },
  ];
  const found = (search: string) => filterReminderRows(rows, search).map(({ nameId }) => nameId);
  expect([found(''), found(' ali'), found('0012'), found('30'), found('x')]).toEqual([[7, 8], [7], [7], [8], []]);
  expect(['7', '9', '1.5', '', null].map((id) => rowForPartyParam(rows, id)?.nameId)).toEqual([
    7,
    undefined,
    undefined,
    undefined,
    undefined,
  ]);
});

describe('a click on a notification', () => {
  it.each([
    [7, true, '/parties/payment-reminder?partyId=7'],
    [7, false, '/parties/7'],
    [null, false, '/parties/payment-reminder'],
  ])('for party %s, reminders on %s, leads to %s', (partyId, on, route) => {
    expect(reminderNotificationRoute({ partyId }, on)).toBe(route);
  });

  it('waits until somebody listens, the newest alone', () => {
    let click: (click: ReminderClick) => void = () => {};
    const buffer = createReminderClickBuffer((listener) => {
      click = listener;
      return () => {};
    });
    click({ partyId: 1 });
    click({ partyId: 2 });
    const heard: (number | null)[] = [];
    const stopFirst = buffer.listen(({ partyId }) => heard.push(partyId));
    click({ partyId: 3 });
    const stopSecond = buffer.listen(({ partyId }) => heard.push(partyId));
    stopFirst();
    click({ partyId: 4 });
    stopSecond();
    click({ partyId: 5 });
    expect(heard).toEqual([2, 3, 4]);
  });
});
