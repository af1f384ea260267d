import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { PRINT_PAGE_SIZES, type PrintPageSize, pageSizeRows, printPageSize } from '@shared/printing/page';
import { DEFAULT_TEXT_SIZE, V8_TEXT_SIZES } from '@shared/printing/text-settings';
import { Queries } from '@shared/settings/keys';
import { useTranslation } from 'react-i18next';
import { usePageValue, usePrintValue, useSettingsModel } from '../model/use-settings';
import { ChoiceRow, choicesOf, PickRow } from '../rows/choice-row';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow } from '../rows/switch-row';
import { TextRow } from '../rows/text-row';

const TEXT_SIZES = V8_TEXT_SIZES.map(({ value }) => String(value));

export function PrintLayoutSettings() {
  const { t } = useTranslation('settings');
  const { change } = useSettingsModel();
  const paper = usePrintValue(printPageSize);
  const isCompact = usePageValue('print_compact_mode') === '1';
  const named = (group: string, names: readonly string[]) =>
    choicesOf(names, (name) => t(`page.print.${group}.${name}`));
  const textSize = { fallback: String(DEFAULT_TEXT_SIZE), choices: named('textSizes', TEXT_SIZES) };
  return (
    <>
      <SettingGroup title={t('page.print.setup')}>
        <PickRow
          id="settings-paper-size"
          settings={Object.keys(pageSizeRows('A5'))}
          stacked
          value={paper}
          choices={named('papers', PRINT_PAGE_SIZES)}
          onPick={(size) => change(pageSizeRows(size as PrintPageSize))}
        />
        <ChoiceRow {...textSize} id="settings-print-text-size" setting={Queries.SETTING_PRINT_TEXT_SIZE} />
        <ChoiceRow
          {...textSize}
          id="settings-company-name-size"
          setting={Queries.SETTING_PRINT_COMPANY_NAME_TEXT_SIZE}
        />
        <TextRow
          id="settings-extra-space"
          help={t('page.print.extraSpaceHelp')}
          setting={Queries.SETTING_EXTRA_SPACE_ON_TXN_PDF}
          unset="0"
          filter={NumericFilters.whole(0, 50)}
        />
      </SettingGroup>
      <SettingGroup title={t('page.print.page')}>
        <ChoiceRow
          id="settings-page-orientation"
          setting="print_page_orientation"
          fallback="portrait"
          choices={named('orientations', ['portrait', 'landscape'])}
        />
        <ChoiceRow
          id="settings-page-margin"
          setting="print_page_margin"
          fallback="normal"
          choices={named('margins', ['narrow', 'normal', 'wide'])}
        />
        <SwitchRow setting="print_compact_mode" checked={isCompact} />
      </SettingGroup>
    </>
  );
}
