import FormControlLabel from '@mui/material/FormControlLabel';
import Stack from '@mui/material/Stack';
import Switch from '@mui/material/Switch';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { atMost } from '@renderer/foundation/forms/at-most';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { settingControlId } from '@renderer/foundation/settings/control-ids';
import { fieldWidth } from '@renderer/theme/tokens';
import { BATCH_FIELDS, type BatchField, TRACKING_DATE_TYPE, TRACKING_SETTING } from '@shared/items/tracking';
import type { FeatureName } from '@shared/settings/feature-switches';
import { serialNumberHeader } from '@shared/settings/serial-number-header';
import { useTranslation } from 'react-i18next';
import { useMayChange } from '../model/page-right';
import { usePageState, usePageValue, useSettingsModel, useSwitch } from '../model/use-settings';
import { SettingNote } from '../rows/setting-group';
import { SETTING_CONTROL_WIDTH, SETTING_ROW_HEIGHT } from '../rows/setting-row';
import { useHeldText } from '../rows/use-held-text';
import { COLUMN_NAME_MAX_LENGTH } from './item-settings-card';

const BATCH_FIELD_SWITCH: Record<BatchField['field'], FeatureName> = {
  mrp: 'mrp_enabled',
  batchNumber: 'batch_enabled',
  expiryDate: 'expiry_date_enabled',
  mfgDate: 'mfg_date_enabled',
  modelNumber: 'serial_no_enabled',
  size: 'item_size_enabled',
};

const DATE_FORMATS = [
  { value: TRACKING_DATE_TYPE.DAY_MONTH_YEAR, label: 'dd/mm/yy' },
  { value: TRACKING_DATE_TYPE.MONTH_YEAR, label: 'mm/yy' },
];

export function ItemTrackingSettings() {
  const { t } = useTranslation('settings');
  const serialName = usePageState(({ values }) => serialNumberHeader(values));
  return (
    <>
      <Typography variant="subtitle2" component="h4">
        {t('tracking.serial')}
      </Typography>
      <TrackedField
        setting="serial_tracking_enabled"
        label={t('tracking.serialSwitch')}
        name={t('tracking.serialName')}
        nameKey={TRACKING_SETTING.serialName}
        defaultName={serialName}
      />
      <Typography variant="subtitle2" component="h4" sx={{ mt: 1.5 }}>
        {t('tracking.batch')}
      </Typography>
      <SettingNote>{t('tracking.batchHelp')}</SettingNote>
      {BATCH_FIELDS.map((batchField) => (
        <TrackedField key={batchField.field} {...batchField} setting={BATCH_FIELD_SWITCH[batchField.field]} />
      ))}
    </>
  );
}

interface TrackedFieldProps extends Omit<BatchField, 'field' | 'enabledKey'> {
  setting: FeatureName;
  /** What its fields are called after, where the label is too long for that. */
  name?: string;
}

function TrackedField({
  setting,
  label,
  name = label,
  nameKey,
  defaultName,
  dateTypeKey,
  defaultDateType,
}: TrackedFieldProps) {
  const { t } = useTranslation('settings');
  const { handleSelect, handleChange, handleSwitchChange } = useSettingsModel();
  const isOn = useSwitch(setting);
  const mayChange = useMayChange(setting);
  const columnName = useHeldText(usePageValue(nameKey) ?? defaultName, COLUMN_NAME_MAX_LENGTH, (typed) =>
    handleChange(nameKey, typed),
  );
  const format = usePageState(({ values }) => (dateTypeKey && values[dateTypeKey]) || defaultDateType);
  return (
    <Stack direction="row" sx={{ alignItems: 'center', gap: 1.5, minHeight: SETTING_ROW_HEIGHT }}>
      <FormControlLabel
        label={label}
        disabled={!mayChange}
        checked={isOn}
        onChange={(_event, on) => handleSwitchChange(setting, on)}
        control={<Switch id={settingControlId(setting)} />}
        labelPlacement="start"
        sx={{ flex: 1, m: 0, justifyContent: 'space-between' }}
      />
      {dateTypeKey && format && (
        <FilterSelect
          label={t('tracking.format')}
          ariaLabel={t('tracking.formatOf', { name })}
          width={fieldWidth.sm}
          disabled={!isOn || !mayChange}
          value={format}
          options={DATE_FORMATS}
          onChange={(picked) => handleSelect(dateTypeKey, picked)}
        />
      )}
      <TextField
        label={t('tracking.columnName')}
        disabled={!isOn || !mayChange}
        {...columnName}
        {...atMost(COLUMN_NAME_MAX_LENGTH, { htmlInput: { 'aria-label': t('tracking.columnNameOf', { name }) } })}
        sx={{ width: SETTING_CONTROL_WIDTH, maxWidth: '40%' }}
      />
    </Stack>
  );
}
