import { tinLabel } from '@shared/printing/text-settings';
import { useTranslation } from 'react-i18next';
import { useCountryCode, useSwitch } from '../model/use-settings';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow, SwitchRows } from '../rows/switch-row';
import { PartyReminderSettings } from './party-reminder-settings';

export function PartiesSection() {
  const { t } = useTranslation('settings');
  const country = useCountryCode();
  const hasGst = useSwitch('gst_enabled');
  const hasShipping = useSwitch('party_shipping_address_enabled');
  return (
    <>
      <SettingGroup title={t('parties.identification')}>
        <SwitchRows settings={['party_numbering_enabled', 'party_group_enabled', 'party_shipping_address_enabled']} />
        {hasShipping && <SwitchRow indent setting="print_party_shipping_address" />}
        <SwitchRow
          setting="tin_number_enabled"
          label={t('parties.tinNumber', { label: hasGst ? 'GSTIN' : tinLabel(country) })}
        />
      </SettingGroup>
      <SettingGroup title={t('parties.credit')}>
        <SwitchRows settings={['payment_terms_enabled', 'party_credit_limit_enabled', 'payment_reminder_enabled']} />
        <PartyReminderSettings />
      </SettingGroup>
    </>
  );
}
