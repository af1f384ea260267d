import Translate from '@mui/icons-material/Translate';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Chip from '@mui/material/Chip';
import MenuItem from '@mui/material/MenuItem';
import Select from '@mui/material/Select';
import { useLanguage } from '@renderer/texts/language';
import { useTranslation } from 'react-i18next';
import { SettingRow } from '../rows/setting-row';

/** The language control of the settings page. */
export function LanguageSwitcher() {
  const { t } = useTranslation('settings');
  const { language, changeLanguage, supportedLanguages } = useLanguage();
  const current = supportedLanguages.find(({ code }) => code === language) ?? supportedLanguages[0]!;
  return (
    <>
      <SettingRow
        stacked
        label={
          <Box component="span" sx={{ display: 'flex', alignItems: 'center', gap: 1 }}>
            <Translate fontSize="small" />
            {t('language.label')}
            <Chip label={current.label} />
          </Box>
        }
        help={t('language.description')}
      >
        <Select
          fullWidth
          value={current.code}
          onChange={(event) => changeLanguage(event.target.value)}
          SelectDisplayProps={{ 'aria-label': t('language.selectLanguage') }}
        >
          {supportedLanguages.map(({ code, label, dir }) => (
            <MenuItem key={code} value={code}>
              {label}
              {dir === 'rtl' && <Chip variant="outlined" label="RTL" sx={{ marginInlineStart: 1 }} />}
            </MenuItem>
          ))}
        </Select>
      </SettingRow>
      <Alert severity="info" icon={<Translate fontSize="inherit" />} sx={{ mt: 1 }}>
        {t('language.restartNotice')}
      </Alert>
    </>
  );
}
