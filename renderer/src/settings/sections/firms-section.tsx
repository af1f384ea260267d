import { Queries } from '@shared/settings/keys';
import { useTranslation } from 'react-i18next';
import { FirmSettings } from '../editors/firm-settings';
import { defaultFirmIdIn } from '../model/page-state';
import { usePageState, useSettingsModel, useSwitch } from '../model/use-settings';
import { PickRow } from '../rows/choice-row';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow } from '../rows/switch-row';

export function FirmsSection() {
  const { t } = useTranslation('settings');
  const { handleSelect } = useSettingsModel();
  const hasSeveral = useSwitch('multi_firm_enabled');
  const firms = usePageState((state) => state.firms);
  const defaultId = usePageState(defaultFirmIdIn);
  const makeDefault = (firmId: number | string) => handleSelect(Queries.SETTING_DEFAULT_FIRM_ID, String(firmId));
  return (
    <>
      <SettingGroup>
        <SwitchRow setting="multi_firm_enabled" help={t('page.multiFirmHelp')} />
        {hasSeveral && (
          <div id="settings-default-firm-row">
            <PickRow
              id="settings-default-firm"
              settings={[Queries.SETTING_DEFAULT_FIRM_ID]}
              value={String(defaultId)}
              choices={firms.map(({ firmId, firmName }) => ({ value: String(firmId), label: firmName ?? '' }))}
              onPick={makeDefault}
            />
          </div>
        )}
      </SettingGroup>
      <SettingGroup id="settings-firms" title={t('page.sections.firmList')}>
        <FirmSettings defaultId={defaultId} onMakeDefault={makeDefault} />
      </SettingGroup>
    </>
  );
}
