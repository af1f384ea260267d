import AutoFixHighOutlined from '@mui/icons-material/AutoFixHighOutlined';
import FormControlLabel from '@mui/material/FormControlLabel';
import InputAdornment from '@mui/material/InputAdornment';
import Switch from '@mui/material/Switch';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { ChoiceField } from '@renderer/foundation/forms/choice-field';
import { FIELD_FULL_ROW, FIELD_NEW_ROW, FieldsBody } from '@renderer/foundation/forms/forms';
import { NumericTextField } from '@renderer/foundation/forms/numeric-fields';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { CODE_FIELD } from '@renderer/foundation/input/scans/hear-keys';
import { isItemCode } from '@renderer/foundation/input/scans/item-codes';
import { useScans } from '@renderer/foundation/input/scans/scan-places';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { IstType } from '@shared/items/tracking';
import { ITEM_CODE_MAX_LENGTH, ITEM_NAME_MAX } from '@shared/text-limits';
import { useTranslation } from 'react-i18next';
import { shownFields } from '../tracking/batch-values';
import { rateForUnits } from '../units/unit-rules';
import { CategoryField } from './category-field';
import { typedField } from './item-fields';
import { isProduct, istTypeSwitchedOff, trackingView } from './item-rules';
import type { ItemFormState } from './use-item-form';

/** From this length on, the code field tells how long its text is. */
const CODE_COUNT_FROM = 25;

type Props = { form: ItemFormState };

export function GeneralTab({ form, autoFocus }: Props & { autoFocus: boolean }) {
  const { t } = useTranslation('items');
  const { switches } = form;
  const product = isProduct(form.values);
  return (
    <FieldsBody refusals={form.refusals}>
      <TextField
        required
        autoFocus={autoFocus}
        data-item-name
        label={t(product ? 'form.itemName' : 'form.serviceName')}
        {...form.field('name')}
        {...atMost(ITEM_NAME_MAX)}
      />
      <CodeField form={form} />
      {switches.hsn && <TextField label={t('form.hsn')} {...form.field('hsn')} />}
      {switches.category && <CategoryField form={form} />}
      {switches.units && <UnitFields form={form} />}
      {product && <TextField label={t('form.location')} {...form.field('location')} />}
      {switches.description && (
        <TextField
          multiline
          rows={2}
          label={switches.descriptionLabel || t('form.description')}
          {...form.field('description')}
          sx={FIELD_FULL_ROW}
        />
      )}
      <TrackingSwitches form={form} />
    </FieldsBody>
  );
}

function CodeField({ form }: Props) {
  const { t } = useTranslation('items');
  const { run } = useAction();
  const { name, code } = form.values;
  const isNearlyFull = code.length >= CODE_COUNT_FROM && code.length <= ITEM_CODE_MAX_LENGTH;
  const propose = () =>
    run(t('form.generateCodeFailed'), async () => {
      form.change({ code: accepted(await borvik.db.ITEMS_GENERATE_CODE({ name: name || null })).code });
    });
  const scans = useScans<HTMLDivElement>({
    take(scanned) {
      const isWanted = !code && !isItemCode(scanned);
      if (isWanted) form.change({ code: scanned });
      return isWanted;
    },
  });
  return (
    <TextField
      {...CODE_FIELD}
      ref={scans}
      label={t(isProduct(form.values) ? 'form.itemCode' : 'form.serviceCode')}
      value={code}
      onChange={({ target }) => form.change({ code: target.value })}
      error={form.errors.code !== undefined}
      helperText={form.errors.code ?? (isNearlyFull && t('form.codeHelperCount', { count: code.length }))}
      {...atMost(ITEM_CODE_MAX_LENGTH, {
        input: {
          endAdornment: (
            <InputAdornment position="end" sx={{ marginInlineEnd: -1 }}>
              <ActionIcon onWayBack label={t('form.generateCode')} icon={<AutoFixHighOutlined />} onClick={propose} />
            </InputAdornment>
          ),
        },
      })}
    />
  );
}

function UnitFields({ form }: Props) {
  const { t } = useTranslation('items');
  const { values, conversions, errors } = form;
  const { baseUnitId, secondaryUnitId, conversionRate } = values;
  const units = form.units.map(({ id, unitName, shortName }) => {
    const short = shortName || unitName;
    return { id, short, name: `${unitName} (${short})` };
  });
  const shortName = (unitId: number) => units.find(({ id }) => id === unitId)?.short ?? '';
  const choose = (baseUnitId: number, secondaryUnitId: number) => {
    const chosen = { baseUnitId, secondaryUnitId };
    form.change({ ...chosen, conversionRate: rateForUnits(conversions, values, chosen) });
  };
  return (
    <>
      <ChoiceField
        label={t('units.baseUnit')}
        none={t('form.noUnit')}
        choices={units}
        value={baseUnitId}
        onChange={(id) => choose(id, id === secondaryUnitId ? 0 : secondaryUnitId)}
        error={errors.baseUnitId !== undefined}
        helperText={errors.baseUnitId}
        sx={FIELD_NEW_ROW}
      />
      <ChoiceField
        label={t('units.secondaryUnit')}
        none={t('form.noUnit')}
        choices={units.filter(({ id }) => id !== baseUnitId)}
        value={secondaryUnitId}
        onChange={(id) => choose(baseUnitId, id)}
      />
      {secondaryUnitId > 0 && (
        <NumericTextField
          label={t('units.conversionRate')}
          filter={NumericFilters.unitConversion()}
          helperText={`1 ${shortName(baseUnitId)} = ${conversionRate || 0} ${shortName(secondaryUnitId)}`}
          {...typedField(form, 'conversionRate')}
        />
      )}
    </>
  );
}

function TrackingSwitches({ form }: Props) {
  const { t } = useTranslation('items');
  const { tracking } = form.switches;
  const { showBatchCheckbox, showSerialCheckbox } = trackingView(form.values, form.context);
  if (!showBatchCheckbox && !showSerialCheckbox) return null;
  // Without its stored batches the tracking could not be saved.
  const disabled = form.isEdit && !(form.allowed.stockModify && form.record?.opening);
  const switchOf = (istType: IstType) => (
    <Switch
      disabled={disabled}
      checked={form.values.istType === istType}
      onChange={(_event, on) => form.change({ istType: on ? istType : istTypeSwitchedOff(form.context) })}
    />
  );
  const batchLabel = (
    <>
      {t('form.batchTracking')}
      <Typography variant="caption" color="textSecondary" sx={{ display: 'block' }}>
        {shownFields(tracking)
          .map(({ name }) => name)
          .join(', ')}
      </Typography>
    </>
  );
  const labelSx = { m: 0, gap: 1, alignSelf: 'center', justifySelf: 'start' };
  return (
    <>
      {showBatchCheckbox && (
        <FormControlLabel control={switchOf(IstType.BATCH)} label={batchLabel} sx={{ ...labelSx, ...FIELD_NEW_ROW }} />
      )}
      {showSerialCheckbox && (
        <FormControlLabel
          control={switchOf(IstType.SERIAL)}
          label={t('form.serialTracking', { name: tracking.serialName })}
          sx={labelSx}
        />
      )}
    </>
  );
}
