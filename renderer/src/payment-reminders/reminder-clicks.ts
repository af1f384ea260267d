import { borvik } from '@renderer/bridge';
import type { PaymentReminderOpenPayload } from '@shared/ipc/answers';

/** A click on a reminder notification: a party's, or the daily summary's. */
export type ReminderClick = Pick<PaymentReminderOpenPayload, 'partyId'>;

type Listener = (click: ReminderClick) => void;

interface ReminderClickBuffer {
  /** Answers the way to stop listening. */
  listen(listener: Listener): () => void;
}

/** Where a click leads; with reminders switched off, a party's leads to the party itself. */
export function reminderNotificationRoute({ partyId }: ReminderClick, remindersOn: boolean): string {
  const party = Number(partyId);
  const reminders = '/parties/payment-reminder';
  if (!Number.isInteger(party) || party <= 0) return reminders;
  return remindersOn ? `${reminders}?partyId=${party}` : `/parties/${party}`;
}

/** Keeps the newest click until somebody listens: the notification may be what started the window. */
export function createReminderClickBuffer(subscribe?: (listener: Listener) => void): ReminderClickBuffer {
  let current: Listener | undefined;
  let pending: ReminderClick | undefined;
  subscribe?.((click) => {
    if (current) current(click);
    else pending = click;
  });
  return {
    listen(listener) {
      current = listener;
      const waiting = pending;
      pending = undefined;
      if (waiting) listener(waiting);
      return () => {
        if (current === listener) current = undefined;
      };
    },
  };
}

let buffer: ReminderClickBuffer | undefined;

/** Called before the first screen is drawn, so that no click is missed. */
export function startReminderClickBuffer(): ReminderClickBuffer {
  buffer ??= createReminderClickBuffer(borvik?.app?.onOpenPaymentReminderWindow);
  return buffer;
}

export const onReminderNotificationClick = (listener: Listener): (() => void) =>
  startReminderClickBuffer().listen(listener);
