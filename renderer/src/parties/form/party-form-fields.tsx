import Box from '@mui/material/Box';
import FormControlLabel from '@mui/material/FormControlLabel';
import InputAdornment from '@mui/material/InputAdornment';
import MenuItem from '@mui/material/MenuItem';
import Radio from '@mui/material/Radio';
import RadioGroup from '@mui/material/RadioGroup';
import TextField from '@mui/material/TextField';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { atMost } from '@renderer/foundation/forms/at-most';
import { ChoiceField } from '@renderer/foundation/forms/choice-field';
import { FIELD_FULL_ROW, FIELD_NEW_ROW, FieldsBody } from '@renderer/foundation/forms/forms';
import { AmountTextField } from '@renderer/foundation/forms/numeric-fields';
import { PhoneField } from '@renderer/foundation/forms/phone-field';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import type { BalanceSide } from '@shared/ipc/operations/parties';
import { PARTY_ADDRESS_MAX } from '@shared/text-limits';
import { NameCustomerType } from '@shared/vocabulary/statuses';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { partyStateLabelKey, partyStateList, stateFromGstin } from '../tax-fields';
import { GroupField } from './group-field';
import { PARTY_EMAIL_MAX, PARTY_NAME_MAX, PARTY_TAX_NUMBER_MAX } from './party-form-model';
import type { PartyFormState } from './use-party-form';

const PARTY_CODE_MAX = 40;
/** The name, the phone and the group share a row, as far as there is room. */
const WHO_SX = {
  ...FIELD_FULL_ROW,
  display: 'grid',
  gridTemplateColumns: 'repeat(auto-fit, minmax(160px, 1fr))',
  gap: 2,
  alignItems: 'start',
} as const;
const GST_TYPES = ['unregistered', 'regular', 'composition'] as const;

/** The fields of a party; a quick form leaves out what can wait. */
export function PartyFormFields({ form, quick }: { form: PartyFormState; quick: boolean }) {
  const { t } = useTranslation('parties');
  const symbol = useCurrencySymbol();
  const { values, change, field, shows, layout, context } = form;
  const [beganQuick] = useState(quick);

  const amount = (which: 'openingBalance' | 'creditLimit') => ({
    value: values[which],
    onChange: (text: string) => change({ [which]: text }),
    slotProps: { input: { startAdornment: <InputAdornment position="start">{symbol}</InputAdornment> } },
  });
  const states = layout.showState ? partyStateList(context, form.untouched.nameState) : null;

  return (
    <FieldsBody refusals={form.refusals}>
      <Box sx={WHO_SX}>
        <TextField
          {...field('fullName')}
          autoFocus
          inputRef={form.firstField}
          label={t('form.name')}
          required
          {...atMost(PARTY_NAME_MAX)}
        />
        <PhoneField
          {...field('phoneNumber')}
          onChange={(phoneNumber) => change({ phoneNumber })}
          label={t('form.phone')}
        />
        {shows.group && <GroupField form={form} />}
      </Box>
      {!quick && (
        <>
          <TextField
            {...field('address')}
            // The first of the fields that the user has just asked for.
            autoFocus={beganQuick}
            label={t('form.billingAddress')}
            multiline
            minRows={2}
            maxRows={4}
            {...atMost(PARTY_ADDRESS_MAX)}
            sx={shows.shipping ? undefined : FIELD_FULL_ROW}
          />
          {shows.shipping && (
            <TextField
              {...field('shippingAddress')}
              label={t('form.shippingAddress')}
              multiline
              minRows={2}
              maxRows={4}
              {...atMost(PARTY_ADDRESS_MAX)}
            />
          )}
          <TextField {...field('email')} label={t('form.email')} {...atMost(PARTY_EMAIL_MAX)} />
          {states && (
            <TextField select {...field('nameState')} label={t(`form.${partyStateLabelKey(context)}`)}>
              <MenuItem value="">{t('form.stateNone')}</MenuItem>
              {states.map((state) => (
                <MenuItem key={state} value={state}>
                  {state}
                </MenuItem>
              ))}
            </TextField>
          )}
          {layout.showGstType && (
            <ChoiceField
              label={t('form.gstType')}
              choices={GST_TYPES.map((type, id) => ({ id, name: t(`form.gstTypes.${type}`) }))}
              value={values.nameCustomerType}
              onChange={(nameCustomerType) =>
                change({
                  nameCustomerType,
                  ...(nameCustomerType === NameCustomerType.UNREGISTERED && { gstinNumber: '' }),
                })
              }
            />
          )}
          {layout.showGstin && (
            <TextField
              {...field('gstinNumber')}
              onChange={({ target }) => {
                const nameState = stateFromGstin(target.value, context);
                change({ gstinNumber: target.value.toUpperCase(), ...(nameState !== undefined && { nameState }) });
              }}
              label={t(`form.taxLabel.${layout.gstinLabel}`)}
              {...atMost(PARTY_TAX_NUMBER_MAX)}
            />
          )}
          {layout.showTin && (
            <TextField
              {...field('tinNumber')}
              onChange={({ target }) => change({ tinNumber: target.value.toUpperCase() })}
              label={t(`form.taxLabel.${layout.tinLabel}`)}
              {...atMost(PARTY_TAX_NUMBER_MAX)}
            />
          )}
        </>
      )}
      {shows.opening && (
        <>
          <AmountTextField {...amount('openingBalance')} label={t('form.openingBalance')} sx={FIELD_NEW_ROW} />
          <AppDateInput
            label={t('form.asOfDate')}
            value={values.openingBalanceDate}
            onChange={(openingBalanceDate) => change({ openingBalanceDate })}
          />
          {values.openingBalance !== '' && (
            <Box sx={FIELD_FULL_ROW}>
              <RadioGroup
                row
                aria-label={t('form.balanceType')}
                value={values.openingBalanceType}
                onChange={({ target }) => change({ openingBalanceType: target.value as BalanceSide })}
              >
                <FormControlLabel value="pay" control={<Radio size="small" />} label={t('form.toPay')} />
                <FormControlLabel value="receive" control={<Radio size="small" />} label={t('form.toReceive')} />
              </RadioGroup>
            </Box>
          )}
        </>
      )}
      {!quick && shows.code && (
        <TextField {...field('partyCode')} label={t('form.partyCode')} {...atMost(PARTY_CODE_MAX)} />
      )}
      {!quick && shows.creditLimit && <AmountTextField {...amount('creditLimit')} label={t('form.creditLimit')} />}
    </FieldsBody>
  );
}
