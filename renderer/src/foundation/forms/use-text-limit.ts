import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import { type RefObject, useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';

interface LimitedField {
  value?: unknown;
  /** None for a text of any length. */
  maxLength?: number;
  disabled?: boolean;
}

/**
 * Holds the save while a typed, pasted or scanned text is longer than the field takes, and answers what to say of it.
 * Nothing is cut off: a code that lost its end would never be found again.
 */
export function useTextLimit(
  { value, maxLength = Number.POSITIVE_INFINITY, disabled }: LimitedField,
  field: RefObject<HTMLElement | null>,
) {
  const { t } = useTranslation();
  // A longer text that was stored earlier stays what it is.
  const [isTyped, setTyped] = useState(false);
  const { length } = String(value ?? '');
  const isTooLong = isTyped && !disabled && length > maxLength;
  useWrongEntry(
    isTooLong,
    useCallback(() => field.current?.focus(), [field]),
  );
  return { problem: isTooLong && t('errors.tooLong', { most: maxLength, length }), noteTyping: () => setTyped(true) };
}
