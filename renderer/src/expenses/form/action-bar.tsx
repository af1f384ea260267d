/*
 * Draws the bar below an entry, with payment fields and picture at its start, the total and paid
 * part as its summary, and the save actions. Each save goes out through onSave under an action
 * name, so nothing is saved here. Input is written into the draft by the form model's change and
 * setReceived, and the figures are worked out from that model again on each render. The adjust
 * object comes from the caller, which hands the same one to the strip above the bar, so button and
 * strip share one open state.
 */
import { FormActionBar, type FormActionBarProps } from '@renderer/foundation/forms/form-action-bar';
import { SummaryFigure } from '@renderer/foundation/forms/forms';
import { inPlace } from '@renderer/foundation/input/going-on';
import { BalanceFigures, MoneyField } from '@renderer/transactions/footer/footer-parts';
import { useFormTexts } from '@renderer/transactions/form-texts';
import { AdjustButton, PaymentAccountFields } from '@renderer/transactions/form-view/payment-controls';
import { PictureButton } from '@renderer/transactions/side-dialogs/picture-button';
import { formatCurrency } from '@shared/format/currency';
import { toNum } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import { useTranslation } from 'react-i18next';
import { useExpenseTexts } from '../kinds';
import { type Adjust, wrongInFooter } from './adjust-strip';
import { TypedTotal } from './header-row';
import { REFERENCE_MAX } from './save-payload';
import type { ExpenseFormModel } from './use-expense-form';
import { type ExpenseSaveAction, settledLater } from './use-expense-save';

const EXPENSE_LAST_ACTION_KEY = 'ExpenseLastAction';
const SHORTCUTS = { preview: 'CTRL_R', print: 'CTRL_P', new: 'CTRL_N' } as const;

interface ExpenseActionBarProps extends Pick<FormActionBarProps, 'saving' | 'onCancel' | 'onDelete'> {
  form: ExpenseFormModel;
  adjust: Adjust;
  onSave: (action: ExpenseSaveAction) => void;
}

export function ExpenseActionBar({ form, adjust, onSave, ...bar }: ExpenseActionBarProps) {
  const { t } = useTranslation('forms');
  // 'new' is dropped while a saved entry is edited. 'list' is not among these, because the main
  // button saves with it.
  const split = (['preview', 'print', 'new'] as const)
    .filter((id) => id !== 'new' || !form.editing)
    .map((id) => ({ id, label: t(`shell.split.${id}`), shortcut: SHORTCUTS[id], run: () => onSave(id) }));
  return (
    <FormActionBar
      {...bar}
      start={<Payment form={form} adjust={adjust} />}
      summary={<Summary form={form} />}
      onSave={() => onSave('list')}
      saveDisabled={form.readOnly || !form.loaded}
      split={split}
      splitRememberKey={EXPENSE_LAST_ACTION_KEY}
      splitDefault="preview"
    />
  );
}

/**
 * PictureButton reports through two callbacks, because image alone could not tell that a chosen
 * picture is still being read.
 */
function Payment({ form: { draft, change, readOnly }, adjust }: { form: ExpenseFormModel; adjust: Adjust }) {
  return (
    <>
      <PaymentAccountFields value={draft} onChange={change} longestReference={REFERENCE_MAX} disabled={readOnly} />
      <PictureButton
        image={draft.image}
        readOnly={readOnly}
        onChange={(image) => change({ image })}
        onWaiting={(pictureWaiting) => change({ pictureWaiting })}
      />
      <AdjustButton adjust={adjust} />
    </>
  );
}

/**
 * A typed total has its field here only while the line grid is in use. Without the grid the header
 * row shows that field, so the two never appear together.
 */
function Summary({ form }: { form: ExpenseFormModel }) {
  const t = useFormTexts();
  const paidLabel = useExpenseTexts()('form.paid');
  const { draft, footer, isTyped } = form;
  // With 80 typed and 30 received, the balance below is 80 - 30 = 50. When the lines make the
  // total, grandTotal takes the place of the typed text.
  const total = isTyped ? toNum(draft.amount) : footer.totals.grandTotal;
  return (
    <>
      {!isTyped && (
        <SummaryFigure label={t('footer.total')} emphasis>
          {formatCurrency(total)}
        </SummaryFigure>
      )}
      {isTyped && form.lineItems && <TypedTotal form={form} label={t('footer.total')} />}
      {draft.withTax && (
        <>
          <MoneyField
            {...inPlace('paid')}
            label={paidLabel}
            disabled={form.readOnly}
            error={wrongInFooter(form) === 'paid'}
            value={draft.footer.received}
            onChange={footer.setReceived}
          />
          <BalanceFigures unpaid={withoutDust(total - toNum(draft.footer.received))} linked={settledLater(form)} />
        </>
      )}
    </>
  );
}
