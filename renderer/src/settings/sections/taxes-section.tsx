import { checksOf, useUrpAccess } from '@renderer/foundation/rights/access';
import { tinLabel } from '@shared/printing/text-settings';
import { gstSwitchPatch } from '@shared/settings/gst-switch';
import { Queries } from '@shared/settings/keys';
import { Country } from '@shared/vocabulary/countries';
import { useTranslation } from 'react-i18next';
import { ExtraChargesSettings } from '../editors/extra-charges-settings';
import { TaxRatesSettings } from '../editors/tax-rates-settings';
import { TAX_NUMBER_MAX_LENGTH } from '../model/firm-fields';
import { useCountryCode, useSettingsModel, useSwitch } from '../model/use-settings';
import { ChoiceRow, choicesOf } from '../rows/choice-row';
import { useControlLabel } from '../rows/control-label';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow } from '../rows/switch-row';
import { TextRow } from '../rows/text-row';

const CHARGES = checksOf('TRANSACTION_SETTINGS');

export function TaxesSection() {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  const { change } = useSettingsModel();
  const country = useCountryCode();
  const seesCharges = useUrpAccess(CHARGES).allowed.view;
  const hasGst = useSwitch('gst_enabled');
  const isComposite = useSwitch('is_composition_scheme');
  const gstNumberName = Country.isCountryIndia(country) ? 'GSTIN' : 'STRN';
  return (
    <>
      <SettingGroup title={t('page.taxes.title')}>
        <SwitchRow setting="gst_enabled" onChange={(on) => change(gstSwitchPatch(on))} />
        <TextRow
          id="settings-gst-number"
          label={t('page.taxes.number', { label: hasGst ? gstNumberName : tinLabel(country) })}
          setting={hasGst ? 'firm_gstin' : 'firm_tin'}
          maxLength={TAX_NUMBER_MAX_LENGTH}
        />
        <SwitchRow setting="is_composition_scheme" />
        {isComposite && (
          <ChoiceRow
            indent
            id="settings-composite-user-type"
            setting={Queries.SETTING_COMPOSITE_USER_TYPE}
            fallback="0"
            choices={choicesOf(['1', '0', '2', '3'], (kind) => t(`page.taxes.compositeTypes.${kind}`))}
          />
        )}
        <SwitchRow setting="hsn_sac_enabled" />
        <SwitchRow setting="hsn_sac_mandatory" label={country === 'PK' ? t('page.taxes.pctMandatory') : undefined} />
        {hasGst && <SwitchRow setting="additional_cess_enabled" />}
        <SwitchRow setting="is_rcm_enabled" help={t('page.taxes.rcmHelp')} />
      </SettingGroup>
      <SettingGroup id="settings-tax-rates" title={labelOf('settings-tax-rates')}>
        <TaxRatesSettings />
      </SettingGroup>
      {seesCharges && (
        <SettingGroup id="settings-extra-charges" title={t('extraCharges.title')} help={t('extraCharges.help')}>
          <ExtraChargesSettings />
        </SettingGroup>
      )}
    </>
  );
}
