import { ColorModeSelector } from '@renderer/theme/color-mode-selector';
import { useTranslation } from 'react-i18next';
import { useControlLabel } from '../rows/control-label';
import { SettingGroup } from '../rows/setting-group';
import { SettingRow } from '../rows/setting-row';
import { LanguageSwitcher } from './language-switcher';

export function AppearanceSection() {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  return (
    <>
      <SettingGroup>
        <SettingRow
          stacked
          id="settings-color-mode"
          label={labelOf('settings-color-mode')}
          help={t('page.appearanceHelp')}
        >
          <ColorModeSelector />
        </SettingRow>
      </SettingGroup>
      <SettingGroup id="settings-language" title={labelOf('settings-language')}>
        <LanguageSwitcher />
      </SettingGroup>
    </>
  );
}
