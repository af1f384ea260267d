import { NumericTextField } from '@renderer/foundation/forms/numeric-fields';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import { useCallback, useRef } from 'react';
import { useTranslation } from 'react-i18next';

interface PincodeFieldProps {
  label: string;
  value: string;
  onChange: (pincode: string) => void;
}

/** Without a pincode there is no e-way bill. */
export function PincodeField({ label, value, onChange }: PincodeFieldProps) {
  const { t } = useTranslation('printing', { keyPrefix: 'ewayBill' });
  const input = useRef<HTMLInputElement>(null);
  const isMissing = value === '';
  useWrongEntry(
    isMissing,
    useCallback(() => input.current?.focus(), []),
  );
  return (
    <NumericTextField
      inputRef={input}
      label={label}
      value={value}
      onChange={onChange}
      filter={NumericFilters.whole(100_000, 999_999)}
      error={isMissing}
      helperText={isMissing && t('noPincode')}
    />
  );
}
