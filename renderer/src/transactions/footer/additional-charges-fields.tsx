import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { getter } from '@shared/settings/stored-settings';
import { useId } from 'react';
import { useFormTexts } from '../form-texts';
import { additionalChargesShown } from '../kinds/field-settings';
import { FooterRow, MoneyField } from './footer-parts';

interface AdditionalChargesFieldsProps {
  values: readonly string[];
  onChange: (index: number, text: string) => void;
  saved?: readonly boolean[];
  /** What the company calls them, by their number. */
  names?: Record<number, string>;
  txnType?: number;
}

export function AdditionalChargesFields({ values, onChange, saved, names, txnType }: AdditionalChargesFieldsProps) {
  const t = useFormTexts();
  const firstId = useId();
  const settings = useSettingsSnapshot();
  return additionalChargesShown(getter(settings), saved, txnType).map((isShown, index) => {
    if (!isShown) return null;
    const id = firstId + index;
    const name = names?.[index + 1] || t('footer.charge', { n: index + 1 });
    return (
      <FooterRow key={id} label={name} htmlFor={id}>
        <MoneyField id={id} name={name} value={values[index] ?? ''} onChange={(text) => onChange(index, text)} />
      </FooterRow>
    );
  });
}
