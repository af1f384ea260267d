/*
 * Renders up to three charge fields for a form's footer, each with the company's name for it or a
 * numbered text. The settings, the saved flags and the document type together decide which ones
 * show, and typing reports the index with the text.
 */
import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { getter } from '@shared/settings/stored-settings';
import { useId } from 'react';
import { useFormTexts } from '../form-texts';
import { additionalChargesShown } from '../kinds/field-settings';
import { FooterRow, MoneyField } from './footer-parts';

/** What the company calls its three additional charges. */
function useChargeNames(named: Record<number, string> = {}): string[] {
  const t = useFormTexts();
  // An empty name falls back as well. Names are keyed from 1, while `values` and `shown` count
  // from 0.
  return [1, 2, 3].map((n) => named[n] || t('footer.charge', { n }));
}

interface AdditionalChargesFieldsProps {
  values: readonly string[];
  onChange: (index: number, text: string) => void;
  saved?: readonly boolean[];
  names?: Record<number, string>;
  txnType?: number;
}

export function AdditionalChargesFields({ values, onChange, saved, names, txnType }: AdditionalChargesFieldsProps) {
  const firstId = useId();
  const settings = useSettingsSnapshot();
  const shown = additionalChargesShown(getter(settings), saved, txnType);
  // A hidden charge leaves `false` in its place, so the index given to `onChange` still fits
  // `values`.
  return useChargeNames(names).map((name, index) => {
    const id = firstId + index;
    return (
      shown[index] && (
        <FooterRow key={id} label={name} htmlFor={id}>
          <MoneyField id={id} name={name} value={values[index] ?? ''} onChange={(text) => onChange(index, text)} />
        </FooterRow>
      )
    );
  });
}
