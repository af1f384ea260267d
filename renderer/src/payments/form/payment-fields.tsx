/*
 * Lays out the input fields of a payment and ties each to the form model that it is given. It
 * keeps no state of its own: values come from `model.form`, and edits go back as small patches
 * through `change` or through the bindings that `field` and `figure` return. The mode decides
 * whether a reference is asked for and what it is called, and the model decides whether a discount
 * is shown. The places on screen partly differ from the order in the markup, which the Tab key
 * follows.
 */
import Box from '@mui/material/Box';
import TextField from '@mui/material/TextField';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { atMost } from '@renderer/foundation/forms/at-most';
import { FIELD_FULL_ROW, FieldsBody } from '@renderer/foundation/forms/forms';
import { AmountTextField } from '@renderer/foundation/forms/numeric-fields';
import { inPlace } from '@renderer/foundation/input/going-on';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { PartyPicker } from '@renderer/parties/picker/party-picker';
import { partyList } from '@renderer/transactions/lookups/lookups';
import { addParty } from '@renderer/transactions/lookups/use-party-picker-options';
import { TxnNumberField } from '@renderer/transactions/numbering/txn-number-field';
import { PaymentTypeSelect } from '@renderer/transactions/side-dialogs/payment-type-select';
import { CASH_PAYMENT_TYPE_ID, CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import { REMARK_MAX } from '@shared/text-limits';
import { useTranslation } from 'react-i18next';
import type { PaymentFormModel } from './use-payment-form';

/**
 * Holds for a cheque's number and for any other reference alike, as both are typed into the same
 * value.
 */
const REFERENCE_LENGTH = 50;
/**
 * Stands behind the discount. The keys reach a cheque's number before it all the same, right behind the payment's mode:
 * what is typed there is that number, and would else be given to the customer.
 */
const BEHIND_DISCOUNT = { order: 1 } as const;

export function PaymentFields({ model }: { model: PaymentFormModel }) {
  const { t } = useTranslation('payments', { keyPrefix: 'form' });
  const currency = useCurrencySymbol();
  const partiesLoading = partyList.useIsReading();
  // `source.startsIn` names one field, so at most one of party and amount asks for the focus when
  // the form opens.
  const { form, parties, source } = model;
  // Hiding the reference for cash does not empty `paymentReference`: a number typed for a cheque
  // is still there if the user switches to cash and back. `paymentPayload` sends an empty
  // reference for cash, so the hidden text is not saved.
  const { values, change } = form;
  return (
    <FieldsBody refusals={form.refusals}>
      <Box {...inPlace('purpose')}>
        <PartyPicker
          required
          autoFocus={source.startsIn === 'party'}
          size="medium"
          label={t('party')}
          placeholder={t('partyPlaceholder')}
          parties={parties}
          loading={partiesLoading}
          // A saved payment knows only the name of its party.
          value={parties.find(({ id }) => id === values.party?.id) ?? values.party}
          onChange={(party) => change({ party })}
          onPartyAdded={addParty}
          problem={form.errors.party}
        />
      </Box>
      <AppDateInput fullWidth size="medium" label={t('date')} value={values.day} onChange={(day) => change({ day })} />
      <AmountTextField
        {...inPlace('amount')}
        required
        autoFocus={source.startsIn === 'amount'}
        label={t('amount', { currency })}
        {...form.figure('amount')}
      />
      <PaymentTypeSelect
        label={t('mode')}
        value={values.paymentTypeId}
        onChange={(paymentTypeId) => change({ paymentTypeId })}
      />
      {values.paymentTypeId !== CASH_PAYMENT_TYPE_ID && (
        <TextField
          label={t(values.paymentTypeId === CHEQUE_ACCOUNT_ID ? 'chequeNumber' : 'reference')}
          {...form.field('paymentReference')}
          {...atMost(REFERENCE_LENGTH)}
          sx={BEHIND_DISCOUNT}
        />
      )}
      {model.showsDiscount && (
        <AmountTextField
          label={t('discount', { currency })}
          value={values.discount}
          onChange={(discount) => change({ discount })}
        />
      )}
      <Box sx={BEHIND_DISCOUNT}>
        <TxnNumberField numbering={model.numbering} label={t(`number.${model.direction}`)} size="medium" />
      </Box>
      <TextField
        multiline
        minRows={2}
        maxRows={4}
        label={t('notes')}
        {...atMost(REMARK_MAX)}
        sx={{ ...FIELD_FULL_ROW, ...BEHIND_DISCOUNT }}
        {...form.field('description')}
      />
    </FieldsBody>
  );
}
