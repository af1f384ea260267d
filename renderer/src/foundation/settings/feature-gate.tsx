import ToggleOffOutlined from '@mui/icons-material/ToggleOffOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { ScreenLink } from '@renderer/foundation/page/screen-link';
import { showToast } from '@renderer/foundation/page/toasts';
import { useSettingsRight } from '@renderer/foundation/rights/settings-right';
import type { FeatureName } from '@shared/settings/feature-switches';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { settingsHrefForKey } from './registry';
import { saveSetting } from './save-settings';
import { useFeature } from './snapshot';

const MIN_HEIGHT = 360;

interface FeatureGateProps {
  /** The switch of the module. */
  feature: FeatureName;
  /** The module's name, unless the texts have one. */
  name: string;
  children: ReactNode;
}

/** Shows a module's screen while its switch is on; otherwise offers to turn it on. */
export function FeatureGate({ feature, name, children }: FeatureGateProps) {
  return useFeature(feature) ? children : <TurnedOff feature={feature} name={name} />;
}

function TurnedOff({ feature, name: givenName }: Omit<FeatureGateProps, 'children'>) {
  const { t } = useTranslation();
  const [saving, setSaving] = useState(false);
  const mayTurnOn = useSettingsRight()(feature);
  const name = t(`featureGate.features.${feature}`, { defaultValue: givenName });

  const turnOn = async () => {
    setSaving(true);
    const result = await saveSetting(feature, '1');
    setSaving(false);
    if (result.ok) showToast.success(t('featureGate.turnedOn', { name }));
    else showToast.error(result.message);
  };

  return (
    <Box sx={{ display: 'flex', flexDirection: 'column', height: '100%', minHeight: MIN_HEIGHT }}>
      <PageHeader title={name} />
      <Stack sx={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
        <EmptyState
          icon={<ToggleOffOutlined />}
          title={t('featureGate.title', { name })}
          description={t('featureGate.text')}
          action={
            <Stack direction="row" sx={{ gap: 1 }}>
              <Button variant="contained" disabled={saving || !mayTurnOn} onClick={turnOn}>
                {t('featureGate.turnOn')}
              </Button>
              <Button component={ScreenLink} to={settingsHrefForKey(feature)}>
                {t('featureGate.openSettings')}
              </Button>
            </Stack>
          }
        />
      </Stack>
    </Box>
  );
}
