/*
 * Draws the document date, the reference that a return makes to its invoice, the payment terms and
 * the due date, each only where the type or the field settings call for it. No value is held here:
 * they come from `header`, and edits go up through `change` as draft steps. The date and the terms
 * share `changeDates`, which is also given the terms list and the field settings, while a due date
 * entered by hand takes its own step, `chooseDueDate`.
 */
import Box from '@mui/material/Box';
import Chip from '@mui/material/Chip';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useToday } from '@renderer/foundation/dates/today';
import { fieldWidth } from '@renderer/theme/tokens';
import type { PaymentTerm } from '@shared/ipc/operations/prefixes';
import { ORDER_TYPES } from '@shared/transactions/document-types';
import { isOrderOverdue, overdueDays } from '@shared/transactions/overdue';
import { memo } from 'react';
import { changeDates, changeHeader, chooseDueDate, type DraftStep } from '../form/draft';
import { useFormTexts } from '../form-texts';
import type { TxnFieldsVisibility, TxnFormLabels } from '../kinds/field-settings';
import { isReturn } from '../kinds/form-kinds';
import type { TxnHeaderState } from '../record/header-state';
import { OptionalDay, RequiredDay, Text } from './header-fields';
import { labelKey } from './labels';

interface DateFieldsProps {
  txnType: number;
  header: TxnHeaderState;
  fields: TxnFieldsVisibility;
  labels: TxnFormLabels;
  /**
   * When this is empty the terms select is left out, even if the settings ask for it. A
   * `paymentTermId` that is not in the list shows as an empty choice.
   */
  terms: readonly PaymentTerm[];
  /** What is still open of the stored document. */
  openBalance: number;
  /**
   * Has to keep its identity between renders, or the `memo` around `DateFields` saves nothing.
   */
  change: (step: DraftStep) => void;
}

/**
 * In pixels. The reference date of a return adds 32, which makes 180.
 */
const DAY_WIDTH = 148;

/** The date, what a return refers to, and when the document is due. Date fields are slow to draw, so they rest while lines are typed. */
export const DateFields = memo(({ txnType, header, fields, labels, terms, openBalance, change }: DateFieldsProps) => {
  const t = useFormTexts();
  const today = useToday();
  // An order counts only once `isOrderOverdue` says so for its two dates; documents of other types
  // count from the start.
  const isExpected = !ORDER_TYPES.includes(txnType) || isOrderOverdue(header.date, header.dueDate, today);
  // Zero means that no chip is drawn. A hidden due date gives zero too, so nobody is warned about
  // a date that the form does not show.
  const overdue = fields.dueDate && isExpected ? overdueDays(openBalance, header.dueDate, today) : 0;
  return (
    <>
      <RequiredDay
        label={t(isReturn(txnType) ? 'labels.date' : labelKey(labels.invoiceDate))}
        value={header.date}
        onChange={(date) => change(changeDates({ date }, terms, fields))}
        width={DAY_WIDTH}
      />
      {isReturn(txnType) && (
        <>
          <Text
            label={t(labelKey(labels.invoiceNo))}
            value={header.returnRefNumber}
            onChange={(returnRefNumber) => change(changeHeader({ returnRefNumber }))}
            most={50}
            sx={{ width: fieldWidth.sm }}
          />
          <OptionalDay
            label={t(labelKey(labels.invoiceDate))}
            value={header.returnRefDate}
            onChange={(returnRefDate) => change(changeHeader({ returnRefDate }))}
            width={DAY_WIDTH + 32}
          />
        </>
      )}
      {fields.paymentTerms && terms.length > 0 && (
        <TextField
          select
          label={t('header.paymentTerms')}
          value={terms.find(({ id }) => id === header.paymentTermId)?.id ?? ''}
          onChange={({ target }) => change(changeDates({ paymentTermId: Number(target.value) }, terms, fields))}
          sx={{ width: fieldWidth.md }}
        >
          {terms.map(({ id, name }) => (
            <MenuItem key={id} value={id}>
              {name}
            </MenuItem>
          ))}
        </TextField>
      )}
      {fields.dueDate && (
        <Box sx={{ display: 'grid', justifyItems: 'start', gap: 0.25 }}>
          <RequiredDay
            label={t('header.dueDate')}
            value={header.dueDate}
            onChange={(dueDate) => change(chooseDueDate(dueDate))}
            width={DAY_WIDTH}
          />
          {/* As low as the balance under the party: the lines must not move away while a date is typed. */}
          {overdue > 0 && <Chip color="error" label={t('header.overdue', { count: overdue })} sx={{ height: 16 }} />}
        </Box>
      )}
    </>
  );
});
