import { texts } from '@renderer/texts/texts';

/** For code outside a component. */
export const paymentText = (key: string, values?: Record<string, unknown>): string =>
  texts.t(`payments:${key}`, { ...values });
