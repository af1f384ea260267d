import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { useForm } from '@renderer/foundation/forms/use-form';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { defaultUnitRows, unitIdOf } from '@renderer/items/item-settings';
import { rateText } from '@shared/format/plain-numbers';
import { Queries } from '@shared/settings/keys';
import { useTranslation } from 'react-i18next';
import { useSettingsModel } from '../model/use-settings';
import { FormDialog } from '../rows/form-dialog';

/** Chooses the unit, and its conversion, that a new item starts with. */
export function DefaultUnitDialog({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation('settings');
  const { get, saveSettingsNow } = useSettingsModel();
  const { rows: units } = useRows(async () => accepted(await borvik.db.ITEMS_GET_UNITS()), '');
  const { rows: conversions, loading } = useRows(async () => accepted(await borvik.db.UNIT_MAPPINGS_GET_LIST()), '');
  const form = useForm({
    initial: () => ({
      baseId: unitIdOf(get().values[Queries.SETTING_ITEM_DEFAULT_UNIT_PRIMARY_UNIT_ID]),
      conversionId: unitIdOf(get().values[Queries.SETTING_ITEM_DEFAULT_UNIT_MAPPING_ID]),
    }),
  });
  const base = units.find(({ id }) => id === form.values.baseId);
  const offered = conversions.filter(({ baseUnitId }) => baseUnitId === base?.id);
  const conversion = offered.find(({ id }) => id === form.values.conversionId);
  const chosen = defaultUnitRows(base?.id ?? null, conversion ?? null);
  const shortNameOf = (unitId: number) => {
    const unit = units.find(({ id }) => id === unitId);
    return unit?.shortName || unit?.unitName;
  };

  function save(): void {
    if (chosen) void saveSettingsNow(chosen);
    onClose();
  }

  return (
    <FormDialog
      title={t('items.defaultUnitTitle')}
      form={form}
      saveDisabled={!chosen || loading}
      onSave={save}
      onClose={onClose}
    >
      <TextField
        select
        autoFocus
        label={t('items.baseUnit')}
        value={base?.id ?? ''}
        onChange={({ target }) => form.change({ baseId: Number(target.value), conversionId: null })}
      >
        {units.map(({ id, unitName }) => (
          <MenuItem key={id} value={id}>{`${unitName} (${shortNameOf(id)})`}</MenuItem>
        ))}
      </TextField>
      <TextField
        select
        label={t('items.secondaryUnit')}
        disabled={!base}
        value={conversion?.id ?? 0}
        onChange={({ target }) => form.change({ conversionId: Number(target.value) })}
      >
        <MenuItem value={0}>{t('page.none')}</MenuItem>
        {offered.map(({ id, baseUnitId, secondaryUnitId, conversionRate }) => (
          <MenuItem
            key={id}
            value={id}
          >{`1 ${shortNameOf(baseUnitId)} = ${rateText(conversionRate)} ${shortNameOf(secondaryUnitId)}`}</MenuItem>
        ))}
      </TextField>
    </FormDialog>
  );
}
