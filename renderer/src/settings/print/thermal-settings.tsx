import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { settingControlId } from '@renderer/foundation/settings/control-ids';
import type { SearchedControl } from '@renderer/foundation/settings/search-words';
import { thermalPrintingType } from '@shared/printing/thermal/receipt-settings';
import { MOST_CUSTOM_COLUMNS, THERMAL, THERMAL_SIZES, thermalPageSize } from '@shared/printing/thermal-paper';
import type { FeatureName } from '@shared/settings/feature-switches';
import { Queries } from '@shared/settings/keys';
import { useTranslation } from 'react-i18next';
import { usePrintValue, useSettingsModel } from '../model/use-settings';
import { ChoiceRow, choicesOf, PickRow } from '../rows/choice-row';
import { useControlLabel } from '../rows/control-label';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow, SwitchRows } from '../rows/switch-row';
import { TextRow } from '../rows/text-row';
import { BALANCE_SWITCHES } from './print-footer-settings';
import { COMPANY_SWITCHES } from './print-header-settings';

/** Switches that the regular print has too; the search leads to those. */
function SharedSwitches({ settings }: { settings: readonly (FeatureName & SearchedControl)[] }) {
  return settings.map((setting) => (
    <SwitchRow key={setting} setting={setting} id={`${settingControlId(setting)}-thermal`} />
  ));
}

export function ThermalPrintSettings() {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  const { handleSelect } = useSettingsModel();
  const size = usePrintValue(thermalPageSize);
  const printsText = usePrintValue(thermalPrintingType) === THERMAL.TEXT_PRINTING;
  const named = (group: string, names: readonly string[]) =>
    choicesOf(names, (name) => t(`page.thermal.${group}.${name}`));
  const group = (id: string) => ({ id, title: labelOf(id) });
  return (
    <>
      <SettingGroup title={t('page.thermal.paper')}>
        <PickRow
          id="settings-thermal-width"
          settings={[Queries.SETTING_THERMAL_PRINTER_PAGE_SIZE]}
          stacked
          value={String(size)}
          choices={named('rolls', THERMAL_SIZES.map(String))}
          onPick={(picked) => handleSelect(Queries.SETTING_THERMAL_PRINTER_PAGE_SIZE, picked)}
        />
        {size === THERMAL.CUSTOM && (
          <TextRow
            id="settings-thermal-chars"
            help={t('page.thermal.charsHelp')}
            setting={Queries.SETTING_THERMAL_PRINTER_CUSTOMIZE_CHARACTER_COUNT}
            unset={String(THERMAL.CUSTOM_DEFAULT_CHARS)}
            filter={NumericFilters.whole(16, MOST_CUSTOM_COLUMNS)}
          />
        )}
        {size === THERMAL.INCH_2 && printsText && (
          <ChoiceRow
            id="settings-thermal-text-size"
            help={t('page.thermal.textSizeHelp')}
            setting={Queries.SETTING_THERMAL_PRINTER_TEXT_SIZE}
            fallback="0"
            choices={named('textSizes', ['1', '0'])}
          />
        )}
        <SwitchRow setting="thermal_text_styling" />
        <ChoiceRow
          id="settings-thermal-theme"
          setting={Queries.SETTING_THERMAL_PRINTER_THEME}
          fallback="1"
          choices={named('themes', ['1', '2'])}
        />
        <ChoiceRow
          id="settings-thermal-printing-type"
          help={t('page.thermal.typeHelp')}
          setting={Queries.SETTING_THERMAL_PRINTER_NATIVE_LANG}
          fallback="0"
          choices={named('types', ['0', '1', '2'])}
        />
        <TextRow
          id="settings-thermal-copies"
          help={t('page.thermal.copiesHelp')}
          setting={Queries.SETTING_THERMAL_PRINTER_COPY_COUNT}
          unset="1"
          filter={NumericFilters.whole(1, 9)}
        />
        <TextRow
          id="settings-thermal-extra-lines"
          setting={Queries.SETTING_THERMAL_PRINTER_EXTRA_FOOTER_LINES}
          unset="0"
          filter={NumericFilters.whole(0, 50)}
        />
      </SettingGroup>
      <SettingGroup {...group('settings-thermal-header')} help={t('page.thermal.headerHelp')}>
        <SharedSwitches settings={[...COMPANY_SWITCHES, 'print_company_tin']} />
      </SettingGroup>
      <SettingGroup {...group('settings-thermal-totals')}>
        <SharedSwitches settings={['print_show_total_items_count', 'print_amount_with_decimal', ...BALANCE_SWITCHES]} />
      </SettingGroup>
      <SettingGroup {...group('settings-thermal-footer')} help={t('page.thermal.footerHelp')}>
        <SharedSwitches settings={['print_txn_description', 'print_terms_enabled']} />
      </SettingGroup>
      <SettingGroup title={t('page.thermal.hardware')}>
        <SwitchRows settings={['thermal_auto_cutter', 'thermal_cash_drawer']} />
      </SettingGroup>
    </>
  );
}
