/*
 * Shows one expense or other income, new or saved, from loading to saving or deleting.
 * useExpenseForm supplies the model whose draft the header, lines, strip and action bar read and
 * change, and the save and strip hooks work on that same model. Until loading ends only a spinner
 * stands in the body; a failed load ends it too and shows its error as a banner. Closing and
 * deleting both leave through exit, but only closing passes a guard that can ask about unsaved
 * work.
 */
import Box from '@mui/material/Box';
import CircularProgress from '@mui/material/CircularProgress';
import { FormTabContext, useFormExit } from '@renderer/foundation/forms/form-exit';
import { FormShell } from '@renderer/foundation/forms/forms';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { FILL_COLUMN_SX } from '@renderer/foundation/page/screens';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { BarSwitch } from '@renderer/transactions/footer/reverse-charge-switch';
import { Banner } from '@renderer/transactions/form-view/banners';
import { FirmSelect } from '@renderer/transactions/form-view/bar-controls';
import { toNum } from '@shared/format/lenient-numbers';
import { use, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useParams } from 'react-router';
import { ENTRY_KINDS, type EntryKind, entryDeletion, useExpenseTexts } from '../kinds';
import { ExpenseLineGrid } from '../lines/expense-line-grid';
import { withRows } from '../lines/typed-total';
import { ExpenseActionBar } from './action-bar';
import { ExpenseAdjustStrip, useExpenseAdjustStrip } from './adjust-strip';
import { expenseHoldsWork, toggleTax } from './draft';
import { ExpenseHeaderRow } from './header-row';
import { type ExpenseFormModel, roundOffOn, useExpenseForm } from './use-expense-form';
import { useExpenseSave } from './use-expense-save';

export const ExpenseForm = () => <ExpenseIncomeForm kind="expense" />;
export const IncomeForm = () => <ExpenseIncomeForm kind="income" />;

/** The form for a new expense or other income, or for the one that the address names. */
function ExpenseIncomeForm({ kind }: { kind: EntryKind }) {
  const { id } = useParams();
  // The key remounts the form when the address names another entry, so no draft, error or open
  // strip carries over. Without an id the form is for a new entry.
  return <EntryForm key={id} kind={kind} editId={id === undefined ? undefined : toNum(id)} />;
}

function EntryForm({ kind, editId }: { kind: EntryKind; editId?: number }) {
  const t = useExpenseTexts();
  const form = useExpenseForm(kind, editId);
  const { draft, name, change, editing } = form;
  const { handleSave, saving, passcodePrompt } = useExpenseSave(form);
  // Called here and not inside the strip, because the button in the action bar needs the same
  // state while the strip is closed.
  const adjust = useExpenseAdjustStrip(form);
  const list = ENTRY_KINDS[kind].routes.list;
  const exit = useFormExit();
  const deletion = useConfirmedDelete(() => exit({ kind: 'list', to: list }));
  // Off while saving, so that leaving after a save raises no question, and off until loading is
  // done, when there is no real draft to compare.
  useUnsavedChanges(!saving && form.loaded && expenseHoldsWork(draft, form.untouched), {
    title: t('form.discardTitle'),
    message: t('form.discardMessage', { name }),
    confirmLabel: t('form.discardConfirm'),
    cancelLabel: t('form.keepEditing'),
  });
  const close = () => exit({ kind: 'back', to: list, guard: requestLeave });

  const title = t(editing ? 'form.editTitle' : 'form.newTitle', { name });
  // Within tabs the bar carries the title. Outside them the bar's title stays empty and a
  // PageHeader shows it with the way back to the list.
  const inTabs = use(FormTabContext) !== null;
  // A load error ends the loading state although loaded stays false, so the fields appear but the
  // action bar keeps saving disabled.
  const isLoading = !form.loaded && !form.loadError;
  const lines = useRef<HTMLDivElement>(null);
  // As an effect event it reads the newest draft without making the effect below depend on it;
  // otherwise each keystroke could pull the focus back.
  const beginInAmount = useEffectEvent(() => {
    // Where the lines make the amount: of one thing its price changes, as of a month's power, else how many, as of hours.
    const cell = draft.rows[0]?.quantity === 1 ? 'rate' : 'quantity';
    // firstField is filled while a field for the typed total is mounted. Otherwise the first
    // matching cell in the grid is used: with a quantity of 1 the rate, with 8 or with no row the
    // quantity.
    const field = form.firstField.current ?? lines.current?.querySelector<HTMLInputElement>(`[data-cell="${cell}"]`);
    field?.focus();
    // With its content selected, typing replaces the old amount.
    field?.select();
  });
  const { startsIn } = form;
  // Waits for the end of loading because header and grid are not mounted before it. A layout
  // effect sets the focus before the browser paints.
  useLayoutEffect(() => {
    if (startsIn === 'amount' && !isLoading) beginInAmount();
  }, [startsIn, isLoading]);
  // The switch is for new expenses only, since toggling puts a fresh footer in place of the
  // present one, and it needs at least one tax code.
  const offersTax = kind === 'expense' && !editing && !isLoading && form.taxCodes.length > 0;
  // Deleting needs a loaded entry and the right to do so. Without either, handleDelete is
  // undefined and the bar receives no delete action.
  const mayDelete = editId !== undefined && form.loaded && form.may.delete;
  const handleDelete = mayDelete ? () => deletion.ask(entryDeletion(kind, editId)) : undefined;

  return (
    <FormShell
      body="bill"
      refusals={form.refusals}
      bar={{
        title: inTabs ? title : '',
        switches: offersTax && (
          <BarSwitch
            label={t('form.tax')}
            checked={draft.withTax}
            disabled={form.readOnly}
            onChange={(on) => change(toggleTax(on, roundOffOn()))}
          />
        ),
        end: form.multiFirm && <FirmSelect value={draft.firmId} onChange={(firmId) => change({ firmId })} />,
        onClose: close,
      }}
      banner={<Banners form={form} />}
      header={!isLoading && <ExpenseHeaderRow form={form} />}
      actionBar={
        !isLoading && (
          <>
            {adjust.open && <ExpenseAdjustStrip form={form} adjust={adjust} />}
            <ExpenseActionBar
              form={form}
              adjust={adjust}
              saving={saving}
              onSave={handleSave}
              onCancel={close}
              onDelete={handleDelete}
            />
          </>
        )
      }
      after={
        <>
          {!inTabs && <PageHeader title={title} backTo={{ label: t(`${kind}.listName`), href: list }} />}
          {passcodePrompt}
          {deletion.dialogs}
        </>
      }
    >
      <Box ref={lines} sx={{ ...FILL_COLUMN_SX, px: 2, pb: 1.5 }}>
        {isLoading ? <CircularProgress sx={{ m: 'auto' }} /> : form.lineItems && <Lines form={form} />}
      </Box>
    </FormShell>
  );
}

/**
 * The conditions are independent, so several banners can stand together, such as the one for a
 * copy above the one for a missing right to add.
 */
function Banners({ form: { draft, name, readOnly, editing, loadError, categories } }: { form: ExpenseFormModel }) {
  const t = useExpenseTexts();
  return (
    <>
      {loadError && <Banner severity="error">{loadError}</Banner>}
      {draft.duplicated && <Banner>{t('form.duplicate', { name })}</Banner>}
      {readOnly && <Banner>{t(editing ? 'form.viewOnly' : 'form.noAddRight', { name })}</Banner>}
      {categories.error && <Banner severity="error">{categories.error}</Banner>}
    </>
  );
}

/**
 * The grid reports a change as a step from old rows to new ones. It is applied to the draft that
 * change passes in, not to the rendered one, so quick successive steps do not overwrite each
 * other, and withRows puts the result into the draft.
 */
function Lines({ form }: { form: ExpenseFormModel }) {
  const { kind, draft, items, itemwiseTax, taxCodes } = form;
  return (
    <ExpenseLineGrid
      rows={draft.rows}
      onChange={(step) => form.change((draft) => withRows(draft, step(draft.rows)))}
      choices={{ kind, items: items.rows, mayAddItem: form.may.itemAdd }}
      reloadItems={items.reload}
      pricing={{ kind, withTax: draft.withTax, itemwiseTax, taxCodes }}
      cols={form.cols}
      isRefused={form.errors.rows !== undefined}
      readOnly={form.readOnly}
    />
  );
}
