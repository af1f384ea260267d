/*
 * Draws the row of print choices and turns each edit into rows of setting key and string value,
 * which leave through onChange; nothing is saved here. The panel builds one reader over the
 * settings and one permission check, then hands both to the sheet choices or the roll choice,
 * depending on the mode. The setting controls show what the settings hold, so an edit becomes
 * visible once the owner passes in settings that contain it. The mode travels separately, through
 * onMode.
 */
import Box from '@mui/material/Box';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import ListSubheader from '@mui/material/ListSubheader';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { type SettingsRight, useSettingsRight } from '@renderer/foundation/rights/settings-right';
import { fieldWidth } from '@renderer/theme/tokens';
import { PRINT_PAGE_SIZES, pageSizeRows, printPageSize } from '@shared/printing/page';
import type { PrintSettings } from '@shared/printing/print-settings';
import type { PrintKind } from '@shared/printing/print-target';
import { themeColorFromSettings, V8_THEME_COLOR_SETTING } from '@shared/printing/theme-colors';
import {
  INVOICE_THEMES,
  THEME_SETTING,
  themeEntry,
  themeFromSettings,
  themeLabel,
  themeRows,
  V8_THEME_SETTING,
} from '@shared/printing/themes';
import { THERMAL, THERMAL_SIZES, thermalPaperOf } from '@shared/printing/thermal-paper';
import { Queries } from '@shared/settings/keys';
import { getter, isOne, type SettingReader } from '@shared/settings/stored-settings';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ThemeSwatches } from './theme-swatches';
import type { SettingRows } from './use-preview-settings';

interface PrintSettingsPanelProps {
  settings: PrintSettings;
  /**
   * 'thermal' brings up the roll choice, and the other kind brings up theme, colour and paper.
   */
  mode: PrintKind;
  /**
   * Never called with null. An exclusive toggle group reports null when the pressed button is
   * already the chosen one, and the panel drops that, so one kind stays chosen.
   */
  onMode: (mode: PrintKind) => void;
  /** Called with the settings to save. */
  onChange: (rows: SettingRows) => void;
  /**
   * Locks the mode buttons and the setting controls. It does not reach the printer node, which its
   * owner has to disable itself.
   */
  disabled?: boolean;
  /**
   * Hides the checkbox only; the setting behind it keeps its value.
   */
  showDisablePreview?: boolean;
  /** The printer picker. */
  printer?: ReactNode;
}

/** The choices that shape a print, in one row above its preview. */
export function PrintSettingsPanel({
  settings,
  mode,
  onMode,
  onChange,
  disabled = false,
  showDisablePreview = true,
  printer,
}: PrintSettingsPanelProps) {
  const { t } = useTranslation('printing', { keyPrefix: 'panel' });
  const maySet = useSettingsRight();
  // A control passes every key it would write, and is open only if the panel is enabled and the
  // user's right covers those keys. The panel's own lock is tested first, so it wins whatever the
  // rights say.
  const mayChange: SettingsRight = (...keys) => !disabled && maySet(...keys);
  const choices = { get: getter(settings), onChange, mayChange };
  return (
    <Box sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'center', columnGap: 1.5, rowGap: 1 }}>
      <ToggleButtonGroup
        exclusive
        color="primary"
        aria-label={t('kind')}
        value={mode}
        disabled={disabled}
        onChange={(_event, kind: PrintKind | null) => kind && onMode(kind)}
      >
        <ToggleButton value="regular">{t('regular')}</ToggleButton>
        <ToggleButton value="thermal">{t('thermal')}</ToggleButton>
      </ToggleButtonGroup>
      {mode === 'thermal' ? <RollChoice {...choices} /> : <SheetChoices {...choices} />}
      {showDisablePreview && (
        <FormControlLabel
          label={t('noPreview')}
          disabled={!mayChange(Queries.SETTING_DISABLE_INVOICE_PREVIEW)}
          checked={isOne(choices.get, Queries.SETTING_DISABLE_INVOICE_PREVIEW)}
          onChange={(_event, checked) => onChange({ [Queries.SETTING_DISABLE_INVOICE_PREVIEW]: checked ? '1' : '0' })}
          control={<Checkbox />}
          slotProps={{ typography: { variant: 'body2' } }}
          sx={{ m: 0 }}
        />
      )}
      {printer}
    </Box>
  );
}

interface ChoiceProps {
  get: SettingReader;
  onChange: (rows: SettingRows) => void;
  mayChange: SettingsRight;
}

/**
 * Theme and paper can each touch more than one setting, so their rights are asked for several keys
 * at once. The paper picker takes its keys from pageSizeRows itself, with A5 as a sample, which
 * holds as long as every size writes the same keys. The theme menu is a flat array of headings and
 * items because a MUI select needs them as direct children, not wrapped in fragments. A theme
 * whose family is neither 'v8' nor 'modern' would not be listed.
 */
function SheetChoices({ get, onChange, mayChange }: ChoiceProps) {
  const { t } = useTranslation('printing', { keyPrefix: 'panel' });
  const { t: settingsText } = useTranslation('settings');
  // Selects the menu item and also decides on the swatches: they appear only if the entry of this
  // theme has the colour 'single'. An id without an entry shows no swatches.
  const themeId = themeFromSettings(get);
  return (
    <>
      <TextField
        select
        label={t('theme')}
        value={themeId}
        disabled={!mayChange(THEME_SETTING, V8_THEME_SETTING)}
        onChange={({ target }) => onChange(themeRows(target.value))}
        sx={{ width: fieldWidth.md }}
      >
        {['v8', 'modern'].flatMap((family) => [
          <ListSubheader key={family}>{t(`families.${family}`)}</ListSubheader>,
          ...INVOICE_THEMES.filter((theme) => theme.family === family).map((theme) => (
            <MenuItem key={theme.id} value={theme.id}>
              {themeLabel(settingsText, theme)}
            </MenuItem>
          )),
        ])}
      </TextField>
      {themeEntry(themeId)?.colour === 'single' && (
        <ThemeSwatches
          color={themeColorFromSettings(get)}
          disabled={!mayChange(V8_THEME_COLOR_SETTING)}
          onChange={(color) => onChange({ [V8_THEME_COLOR_SETTING]: color })}
        />
      )}
      <FilterSelect
        label={t('paper')}
        value={printPageSize(get)}
        options={PRINT_PAGE_SIZES.map((size) => ({ value: size, label: size }))}
        onChange={(size) => onChange(pageSizeRows(size))}
        disabled={!mayChange(...Object.keys(pageSizeRows('A5')))}
        width={fieldWidth.xs}
      />
    </>
  );
}

/**
 * Size ids become strings on the way into the picker, and the picked string is stored as it is,
 * since setting rows hold strings.
 */
function RollChoice({ get, onChange, mayChange }: ChoiceProps) {
  const { t } = useTranslation('printing', { keyPrefix: 'panel' });
  const paper = thermalPaperOf(get);
  // Goes into the roll labels as their column count. With a custom roll of 40 columns stored it is
  // 40; with another size stored, it is the default for custom rolls.
  const columns = paper.sizeId === THERMAL.CUSTOM ? paper.columns : THERMAL.CUSTOM_DEFAULT_CHARS;
  return (
    <FilterSelect
      label={t('roll')}
      value={String(paper.sizeId)}
      options={THERMAL_SIZES.map((id) => ({
        value: String(id),
        label: t(`rolls.${id}`, { columns }),
      }))}
      onChange={(size) => onChange({ [Queries.SETTING_THERMAL_PRINTER_PAGE_SIZE]: size })}
      disabled={!mayChange(Queries.SETTING_THERMAL_PRINTER_PAGE_SIZE)}
      width={fieldWidth.lg}
    />
  );
}
