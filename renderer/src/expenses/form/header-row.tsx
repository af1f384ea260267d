/*
 * Lays out the fields above the lines: category, party, number, date, time, amount and
 * description. Each field reads its value from the draft and hands back a partial draft through
 * change, so the row has no state of its own. Which fields appear depends on withTax, on the field
 * settings and on whether the line grid is in use. The field for a typed total is shared with the
 * action bar.
 */
import Box from '@mui/material/Box';
import { TimeField } from '@renderer/foundation/dates/time-field';
import { inPlace } from '@renderer/foundation/input/going-on';
import { PartyPicker } from '@renderer/parties/picker/party-picker';
import { fieldWidth } from '@renderer/theme/tokens';
import { MoneyField } from '@renderer/transactions/footer/footer-parts';
import { RequiredDay, Text } from '@renderer/transactions/form-view/header-fields';
import { partyList } from '@renderer/transactions/lookups/lookups';
import { usePartyPickerOptions } from '@renderer/transactions/lookups/use-party-picker-options';
import { DESCRIPTION_MAX } from '@shared/text-limits';
import { useExpenseTexts } from '../kinds';
import { withTotal } from '../lines/typed-total';
import { CategoryPicker } from './category-picker';
import { REFERENCE_MAX } from './save-payload';
import type { ExpenseFormModel } from './use-expense-form';

const WIDTH = { picker: 250, day: 148 };

/**
 * inert takes the whole row out of reach of mouse and keyboard when the form is read-only, which
 * is why fields such as the date and the description get no disabled prop. The total appears here
 * only without the line grid; with it, the action bar shows the total.
 */
export function ExpenseHeaderRow({ form }: { form: ExpenseFormModel }) {
  const t = useExpenseTexts();
  const { draft, fields, change } = form;
  return (
    <Box
      inert={form.readOnly}
      sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'flex-start', gap: 1.5, px: 2, pt: 2, pb: 1.5 }}
    >
      <Box {...inPlace('purpose')} sx={{ width: WIDTH.picker }}>
        <CategoryPicker form={form} />
      </Box>
      {draft.withTax && <PartyField form={form} />}
      {fields.invoiceNo && (
        <Text
          label={t('form.refNumber')}
          value={draft.refNumber}
          onChange={(refNumber) => change({ refNumber })}
          most={REFERENCE_MAX}
          sx={{ width: fieldWidth.sm }}
        />
      )}
      <RequiredDay
        label={t(draft.withTax ? 'form.billDate' : 'form.date')}
        value={draft.date}
        onChange={(date) => change({ date })}
        width={WIDTH.day}
      />
      {fields.transactionTime && (
        <Box sx={{ width: fieldWidth.xs, '& > *': { width: '100%' } }}>
          <TimeField label={t('form.time')} value={draft.time} onChange={(time) => change({ time })} clearable />
        </Box>
      )}
      {!form.lineItems && <TypedTotal form={form} label={t('form.amount')} />}
      <Text
        multiline
        maxRows={3}
        label={t('form.description')}
        value={draft.description}
        onChange={(description) => change({ description })}
        most={DESCRIPTION_MAX}
        sx={{ flex: `1 1 ${fieldWidth.md}px`, maxWidth: 2 * fieldWidth.lg }}
      />
    </Box>
  );
}

/**
 * A draft made from a saved record knows its party only by id, with an empty name. The party is
 * therefore looked up in the list by that id, and the draft's own object serves while the list
 * does not have it. Only shown with tax, as other entries are saved without a party.
 */
function PartyField({ form: { draft, change, errors } }: { form: ExpenseFormModel }) {
  const t = useExpenseTexts();
  const partiesLoading = partyList.useIsReading();
  const { parties, addParty } = usePartyPickerOptions();
  return (
    <Box sx={{ width: WIDTH.picker }}>
      <PartyPicker
        required
        listedOnly
        label={t('form.party')}
        parties={parties}
        loading={partiesLoading}
        value={parties.find(({ id }) => id === draft.party?.id) ?? draft.party}
        onChange={(party) => change({ party })}
        onPartyAdded={addParty}
        error={errors.party !== undefined}
      />
    </Box>
  );
}

/**
 * Passing a function to change applies withTotal to the newest draft, so rows changed just before
 * are not lost. amountTyped is set last and so holds whatever withTotal returns. firstField lets
 * the form put the focus here when an entry starts in its amount; as header row and action bar
 * never show this field together, the ref points to one input.
 */
export function TypedTotal({ form, label }: { form: ExpenseFormModel; label: string }) {
  return (
    <MoneyField
      required
      {...inPlace('amount')}
      inputRef={form.firstField}
      label={label}
      disabled={form.readOnly}
      error={form.errors.amount !== undefined}
      value={form.draft.amount}
      onChange={(amount) => form.change((draft) => ({ ...withTotal(draft, amount), amountTyped: true }))}
      sx={{ width: fieldWidth.md }}
    />
  );
}
