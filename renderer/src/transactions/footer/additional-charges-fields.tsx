import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import type { ExtraCharge } from '@shared/ipc/operations/extra-charges';
import { useEffect, useState } from 'react';
import { useFormTexts } from '../form-texts';
import { additionalChargesShown } from '../kinds/field-settings';
import { FooterRow, MoneyField } from './footer-parts';

const CHECKS = { readNames: { resource: 'TRANSACTION_SETTINGS', action: 'view' } } as const;

/** What the company calls its three additional charges; asked once there is one to show. */
export function useChargeNames(enabled: boolean): string[] {
  const t = useFormTexts();
  const [named, setNamed] = useState<readonly ExtraCharge[]>([]);
  // A refusal comes with a notice, which a salesman would get with every form.
  const asks = useUrpAccess(CHECKS).allowed.readNames && enabled;
  useEffect(() => {
    if (!asks) return;
    borvik.db
      .EXTRA_CHARGES_GET_LIST()
      .then((answer) => setNamed(accepted(answer)))
      .catch((error) => console.error('Could not load additional charge names', error));
  }, [asks]);
  return [1, 2, 3].map(
    (n) => named.find(({ extraChargesId }) => extraChargesId === n)?.extraChargesName || t('footer.charge', { n }),
  );
}

interface AdditionalChargesFieldsProps {
  values: readonly string[];
  onChange: (values: readonly string[]) => void;
  saved?: readonly boolean[];
  txnType?: number;
}

export function AdditionalChargesFields({ values, onChange, saved, txnType }: AdditionalChargesFieldsProps) {
  const settings = useSettingsSnapshot();
  const shown = additionalChargesShown((key) => settings[key], saved, txnType);
  const charges = useChargeNames(shown.includes(true)).map((name, index) => ({ name, index }));
  return charges
    .filter(({ index }) => shown[index])
    .map(({ name, index }) => (
      <FooterRow key={index} label={name}>
        <MoneyField name={name} value={values[index] ?? ''} onChange={(text) => onChange(values.with(index, text))} />
      </FooterRow>
    ));
}
