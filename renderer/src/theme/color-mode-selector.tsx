import DarkMode from '@mui/icons-material/DarkMode';
import LightMode from '@mui/icons-material/LightMode';
import SettingsBrightness from '@mui/icons-material/SettingsBrightness';
import Box from '@mui/material/Box';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { useTranslation } from 'react-i18next';
import { useColorMode } from './color-mode';

const OPTIONS = [
  { value: 'light', Icon: LightMode },
  { value: 'dark', Icon: DarkMode },
  { value: 'system', Icon: SettingsBrightness },
] as const;

/** Chooses between light, dark and the desktop's own colour scheme. */
export function ColorModeSelector() {
  const { t } = useTranslation('settings');
  const { preference, resolved, setPreference } = useColorMode();
  return (
    <div>
      <Typography variant="body2" color="textSecondary" sx={{ mb: 1 }}>
        {t('colorMode.scheme')}
        {preference === 'system' && ` ${t('colorMode.resolved', { mode: t(`colorMode.${resolved}`) })}`}
      </Typography>
      <ToggleButtonGroup
        exclusive
        value={preference}
        aria-label={t('colorMode.groupLabel')}
        // Pressing the chosen toggle gives no value: a preference can never be empty.
        onChange={(_event, next) => next && setPreference(next)}
      >
        {OPTIONS.map(({ value, Icon }) => {
          const label = t(`colorMode.${value}`);
          return (
            <Tooltip key={value} title={label}>
              <ToggleButton value={value} aria-label={t('colorMode.modeLabel', { mode: label })} sx={{ px: 2, gap: 1 }}>
                <Icon fontSize="small" />
                <Box component="span" sx={{ display: { xs: 'none', sm: 'inline' } }}>
                  {label}
                </Box>
              </ToggleButton>
            </Tooltip>
          );
        })}
      </ToggleButtonGroup>
    </div>
  );
}
