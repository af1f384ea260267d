/*
 * Fills the bar below a form with the payment strip, the summary of sums and the save buttons. The
 * main button saves with the action `list`; each entry of the split menu passes its own id to the
 * same `onSave`. The summary reads the totals from `form.footer`, and its one editable field, the
 * received amount, writes back there.
 */
import { FormActionBar } from '@renderer/foundation/forms/form-action-bar';
import { SummaryFigure } from '@renderer/foundation/forms/forms';
import { inPlace } from '@renderer/foundation/input/going-on';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { formatCurrency } from '@shared/format/currency';
import { withoutDust } from '@shared/format/rounded-amounts';
import { useTranslation } from 'react-i18next';
import { BalanceFigures, MoneyField } from '../footer/footer-parts';
import { LAST_ACTION_KEY } from '../form/remembered';
import { linkedAmount, type SaveAction } from '../form/save-rules';
import type { TxnFormModel } from '../form/use-txn-form';
import { useFormTexts } from '../form-texts';
import { isSale } from '../kinds/form-kinds';
import type { useAdjustStrip } from './adjust-strip';
import { labelKey } from './labels';
import { PaymentStrip } from './payment-strip';

/**
 * The keys are at once the ids of the split entries, the save actions and the ends of their text
 * keys. Their order here is the order of the menu.
 */
const SHORTCUTS = { preview: 'CTRL_R', print: 'CTRL_P', new: 'CTRL_N', eway: 'CTRL_E' } as const;
type SplitId = keyof typeof SHORTCUTS;

interface ActionBarProps {
  form: TxnFormModel;
  adjust: ReturnType<typeof useAdjustStrip>;
  saving: boolean;
  onSave: (action: SaveAction) => void;
  onCancel: () => void;
}

export function ActionBar({ form, adjust, saving, onSave, onCancel }: ActionBarProps) {
  const { t } = useTranslation('forms');
  const { draft, fields, may } = form;
  // Typed by `SplitId`, so an entry added to `SHORTCUTS` does not compile until it is decided here
  // when to offer it.
  const offered: Record<SplitId, boolean> = {
    preview: true,
    print: fields.saveAndPrintButton,
    new: fields.saveAndNewButton,
    eway: isSale(draft.txnType) && featureOn('eway_bill_enabled') && featureOn('gst_enabled'),
  };
  const split = (Object.keys(SHORTCUTS) as SplitId[])
    .filter((id) => offered[id])
    .map((id) => ({ id, label: t(`shell.split.${id}`), shortcut: SHORTCUTS[id], run: () => onSave(id) }));
  // A form that edits a document cannot save before `draft.saved` is there. A new one has no
  // `editId` and is not held back by this.
  return (
    <FormActionBar
      start={<PaymentStrip form={form} adjust={adjust} />}
      summary={<Summary form={form} />}
      onCancel={onCancel}
      onSave={() => onSave('list')}
      saving={saving}
      maySave={may.save}
      saveDisabled={form.editId !== undefined && !draft.saved}
      split={split}
      splitRememberKey={LAST_ACTION_KEY}
      splitDefault="preview"
    />
  );
}

function Summary({ form }: { form: TxnFormModel }) {
  const t = useFormTexts();
  const { draft, fields, footer } = form;
  const { grandTotal, cashAmount, balanceAmount } = footer.totals;
  const received = t(labelKey(form.labels.received));
  // A document without a prefill or an advance counts as 0. In a cash sale the advance comes off
  // what is received now: 500 in cash with 120 in advance shows 380. On credit the received sum is
  // a field instead.
  const advance = draft.prefill?.advance?.amount ?? 0;
  return (
    <>
      <SummaryFigure label={t('footer.total')} emphasis>
        {formatCurrency(grandTotal)}
      </SummaryFigure>
      {advance > 0 && <SummaryFigure label={t('footer.advance')}>{formatCurrency(advance)}</SummaryFigure>}
      {fields.received && draft.cashSale && (
        <SummaryFigure label={received}>{formatCurrency(withoutDust(cashAmount - advance))}</SummaryFigure>
      )}
      {fields.received && !draft.cashSale && (
        <MoneyField {...inPlace('paid')} label={received} value={footer.received} onChange={footer.setReceived} />
      )}
      {fields.balance && <BalanceFigures unpaid={balanceAmount} linked={linkedAmount(draft, balanceAmount)} />}
    </>
  );
}
