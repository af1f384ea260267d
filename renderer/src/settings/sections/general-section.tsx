import { Queries } from '@shared/settings/keys';
import { Country } from '@shared/vocabulary/countries';
import { useTranslation } from 'react-i18next';
import { companyCountryOptions } from '../company/countries';
import { countryRowsFor, currencyRowsFor } from '../model/page-values';
import { useCountryCode, usePageValue, useSettingsModel } from '../model/use-settings';
import { choicesOf, PickRow } from '../rows/choice-row';
import { SettingGroup } from '../rows/setting-group';

export function GeneralSection() {
  const { t } = useTranslation('settings');
  const { change, get } = useSettingsModel();
  const country = useCountryCode();
  return (
    <SettingGroup>
      <PickRow
        id="settings-currency"
        settings={[Queries.SETTING_CURRENCY_SYMBOL]}
        value={usePageValue(Queries.SETTING_CURRENCY_SYMBOL) ?? ''}
        onPick={(symbol) => change(currencyRowsFor({ [Queries.SETTING_CURRENCY_SYMBOL]: symbol }, get().values))}
        help={t('page.currencyHelp')}
        choices={choicesOf(Country.getCurrencyList(), (symbol) => symbol || t('page.noCurrency'))}
      />
      <PickRow
        id="settings-country"
        settings={[Queries.SETTING_USER_COUNTRY, Queries.SETTING_CURRENCY_SYMBOL]}
        help={t('page.countryHelp')}
        value={country}
        choices={companyCountryOptions}
        onPick={(code) => change(countryRowsFor(code, get().values))}
      />
    </SettingGroup>
  );
}
