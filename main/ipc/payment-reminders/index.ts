import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_PAYMENT_REMINDER_CHANNELS = area.channels;
export const registerPaymentReminderIpcHandlers = area.register;
