import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { showToast } from '@renderer/foundation/page/toasts';
import { GENERIC_FAILURE } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useFirmImages } from '@renderer/printing/firm-images/firm-images';
import type { FirmImageKind } from '@shared/ipc/operations/settings';
import { INVOICE_THEMES, THEME_SETTING, themeLabel, themeRows, V8_THEME_SETTING } from '@shared/printing/themes';
import { Queries } from '@shared/settings/keys';
import { useTranslation } from 'react-i18next';
import { FirmPictureButton } from '../company/picture-button';
import { storePicture } from '../company/store-picture';
import { useMayChangeFirm } from '../model/page-right';
import { firmIdOfFirm } from '../model/page-state';
import { usePageState, useSettingsModel } from '../model/use-settings';
import { type Choice, ChoiceRow, choicesOf, PickRow } from '../rows/choice-row';
import { useControlLabel } from '../rows/control-label';
import { SettingGroup } from '../rows/setting-group';
import { SettingRow } from '../rows/setting-row';
import { SwitchRow } from '../rows/switch-row';
import { TextRow } from '../rows/text-row';
import { ColorPairRow, ColorRows } from './color-rows';
import { useInvoiceTheme } from './use-invoice-theme';

export function PrintThemeSettings() {
  const { t } = useTranslation('settings');
  const { change } = useSettingsModel();
  const theme = useInvoiceTheme();
  const themes = ['v8', 'modern'].flatMap((family): Choice[] => [
    { label: t(`printing:panel.families.${family}`) },
    ...INVOICE_THEMES.filter((entry) => entry.family === family).map((entry) => ({
      value: entry.id,
      label: themeLabel(t, entry),
    })),
  ]);
  return (
    <>
      <SettingGroup title={t('page.print.design')}>
        <PickRow
          id="settings-print-format"
          settings={[THEME_SETTING, V8_THEME_SETTING]}
          value={theme.id}
          choices={themes}
          onPick={(id) => change(themeRows(id))}
        />
        {theme.colour === 'double' && <ColorPairRow />}
        {theme.colour === 'single' && <ColorRows />}
      </SettingGroup>
      <SettingGroup title={t('page.print.pictures')}>
        <SwitchRow setting="print_company_logo" />
        <PictureRow kind="logo" />
        <ChoiceRow
          id="settings-logo-align"
          setting="print_logo_align"
          fallback="left"
          choices={choicesOf(['left', 'center', 'right'], (side) => t(`page.print.logoAlign.${side}`))}
        />
        <SwitchRow setting="print_signature" />
        <PictureRow kind="signature" />
        <TextRow
          id="settings-signature-label"
          setting={Queries.SETTING_SIGNATURE_TEXT}
          placeholder={t('page.print.signatory')}
        />
      </SettingGroup>
    </>
  );
}

function PictureRow({ kind }: { kind: FirmImageKind }) {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  const firmId = usePageState(firmIdOfFirm);
  const picture = useFirmImages(firmId)[kind];
  const { run } = useAction();
  const store = (dataUrl: string | null) => run(GENERIC_FAILURE, () => storePicture(firmId, kind, dataUrl));
  const id = `settings-${kind}-image`;
  const disabled = !useMayChangeFirm();
  return (
    <SettingRow stacked disabled={disabled} label={labelOf(id)}>
      <Stack direction="row" sx={{ alignItems: 'center', flexWrap: 'wrap', gap: 1, mb: 1 }}>
        {picture && (
          <Box
            component="img"
            src={picture}
            alt={t(`firmImages.${kind}.preview`)}
            sx={{ maxHeight: 40, maxWidth: 120, bgcolor: 'common.white' }}
          />
        )}
        <FirmPictureButton
          id={id}
          disabled={disabled}
          label={picture ? t(`firmImages.${kind}.replace`) : labelOf(id)}
          accept="image/png, image/jpeg, image/gif, image/webp"
          onPicture={store}
          onTooBig={() => showToast.error(t(`firmImages.${kind}.tooBig`))}
        />
        {picture && (
          <Button size="small" color="error" disabled={disabled} onClick={() => store(null)}>
            {t('common:actions.remove')}
          </Button>
        )}
      </Stack>
    </SettingRow>
  );
}
