/*
 * Puts the whole document form together: `useTxnForm` holds the draft, `useTxnSave` saves it, and
 * the parts on screen work on the one `form` object. What spans several parts is settled here: the
 * first focus, the focus after a refused save, the question about unsaved work, the ways out and
 * the side dialogs. Once a stored document is loaded, its own type is reported to the caller, and
 * one that may not be edited gives way to its preview.
 */
import Box from '@mui/material/Box';
import { FormTabContext, useFormExit } from '@renderer/foundation/forms/form-exit';
import { FormShell } from '@renderer/foundation/forms/forms';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { FILL_COLUMN_SX } from '@renderer/foundation/page/screens';
import { useIsReadOnly } from '@renderer/foundation/transactions/txn-rights';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { isClosedSource } from '@shared/transactions/conversions';
import { use, useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { holdsWork } from '../form/draft';
import { useTxnForm } from '../form/use-txn-form';
import { useTxnSave } from '../form/use-txn-save';
import { useFormTexts } from '../form-texts';
import { TxnExtraFieldsDialog } from '../side-dialogs/txn-extra-fields-dialog';
import { TxnQuickSettings } from '../side-dialogs/txn-quick-settings';
import { ActionBar } from './action-bar';
import { AdjustStrip, useAdjustStrip } from './adjust-strip';
import { Banners } from './banners';
import { BarEnd, BarSwitches } from './bar-controls';
import { FormLines } from './form-lines';
import { HeaderStrip } from './header-strip';

export interface TxnFormProps {
  txnType: number;
  editId?: number;
  /** Told the type of an edited document once it is there; it holds over `txnType`. */
  onTypeLoaded?: (txnType: number) => void;
}

/** Where the lines take what is typed first. */
const FIRST_CELL = {
  party: undefined,
  goods: '[data-quick-entry] input, [data-line] input',
  quantity: '[data-line="0"] [data-cell="quantity"]',
};

/** Where a refused save leads to. */
const FIELD_TO_MEND: Readonly<Record<string, string>> = {
  'save.noParty': 'input',
  'save.noItems': FIRST_CELL.goods,
  'save.entryOpen': '[data-quick-entry] [data-place] input',
  'save.noPrice': '[data-cell="rate"]:invalid',
  'save.unnamedLine': '[data-cell="item"][aria-invalid="true"]',
  'save.wrongSerials': '[data-cell="serials"][aria-invalid="true"]',
  'save.untracked': '[data-missing]',
};

/** The one form of invoices, bills, their returns, orders, estimates and challans. */
export function TxnForm({ txnType, editId, onTypeLoaded }: TxnFormProps) {
  const t = useFormTexts();
  const form = useTxnForm(txnType, editId);
  const { draft, numbering } = form;
  const partyField = useRef<HTMLDivElement>(null);
  const lines = useRef<HTMLDivElement>(null);
  const [partyAsked, setPartyAsked] = useState(false);
  // The refusal is a text key. One without an entry in `FIELD_TO_MEND` finds no field and leaves
  // the focus where it is.
  const { save, saving, isEnding, dialogs } = useTxnSave(form, (refusal) => {
    // Not set back later, so the problem shows again if a party is picked and then cleared.
    if (refusal === 'save.noParty') setPartyAsked(true);
    const field = FIELD_TO_MEND[refusal];
    // The party stands in the header, outside the box of the lines, and has to be searched for in
    // its own box.
    const area = refusal === 'save.noParty' ? partyField : lines;
    // The matches come in document order, so `found[0]` is the first wrong cell from the top.
    const found = [...((field && area.current?.querySelectorAll<HTMLElement>(field)) || [])];
    // Each of these asks, one after the other.
    if (refusal === 'save.untracked') for (const cell of found) cell.click();
    else found[0]?.focus();
  });
  // Undefined while the draft loads; the change to a selector afterwards is what runs the effect
  // below once there are lines to search. It stays undefined for the party, whose picker takes the
  // focus itself through `autoFocus`.
  const firstCell = form.startsIn && !draft.loading ? FIRST_CELL[form.startsIn] : undefined;
  // Runs before the browser paints, so the focus is not seen to jump. Selecting the text lets the
  // first key typed replace a quantity that is already there.
  useLayoutEffect(() => {
    const field = firstCell ? lines.current?.querySelector<HTMLInputElement>(firstCell) : undefined;
    field?.focus();
    field?.select();
  }, [firstCell]);
  const adjust = useAdjustStrip(form);
  // One value for both dialogs, so they cannot be open together: going on to the extras closes the
  // settings in the same step.
  const [aside, setAside] = useState<'settings' | 'extras'>();
  // Memoised because it is passed down to the line grid as well.
  const openSettings = useCallback(() => setAside('settings'), []);
  const closeAside = () => setAside(undefined);

  // A number that the form proposed is no work of the user. With 15 proposed, neither "15" nor an
  // empty field counts, but "20" does.
  const numberIsTyped = numbering.refNumber !== '' && numbering.refNumber !== numbering.autoRefNumber;
  // Off while a save runs, so that leaving at its end does not ask about work that is just being
  // stored.
  useUnsavedChanges(!saving && (numberIsTyped || holdsWork(draft)), {
    title: t('discard.title'),
    message: t('discard.message'),
    confirmLabel: t('discard.confirmLabel'),
    cancelLabel: t('discard.cancelLabel'),
  });
  const exit = useFormExit();
  // A new document, or one still loading, has type 0 and status null here.
  const { txn_type: savedType = 0, txn_status: status = null } = draft.saved ?? {};
  // Who may not save it is shown the document, not a form that he would fill for nothing.
  const readOnly = useIsReadOnly(savedType);
  // Set when the user may not edit the document or when it is a closed source of a conversion. It
  // is undefined for a new document, as `editId` is. While it is set the shell is kept waiting, so
  // the form is not offered before the preview takes over.
  const closedId = readOnly || isClosedSource({ txnType: savedType, status }) ? editId : undefined;
  // An effect event sees the latest `exit` without being a dependency. The effect therefore runs
  // when `closedId` changes, not whenever `exit` is a new function.
  const showClosed = useEffectEvent((txnId: number) =>
    exit({ kind: 'preview', to: txnPreviewRoute(txnId), txnId, inPlace: true }),
  );
  useEffect(() => {
    if (closedId) showClosed(closedId);
  }, [closedId]);
  // Unlike the way to the preview, this one passes `requestLeave` as a guard.
  const close = () => exit({ kind: 'back', to: form.kind.listRoute, guard: requestLeave });

  const title = editId ? t('editTitle', { name: form.title }) : form.title;
  const tab = use(FormTabContext);
  // Only an edited document names its tab, and the label follows the number as it is typed. `trim`
  // drops the space that is left while the number is empty.
  const tabLabel = editId ? `${title} ${numbering.refNumber}`.trim() : undefined;
  useEffect(() => tab?.setLabel(tabLabel), [tab, tabLabel]);
  // Taken out as a plain number, so that the effect runs when the type changes and not for each
  // new `saved` object.
  const loadedType = draft.saved?.txn_type;
  useEffect(() => {
    if (loadedType) onTypeLoaded?.(loadedType);
  }, [loadedType, onTypeLoaded]);

  return (
    <FormShell
      body="bill"
      waiting={draft.loading || closedId !== undefined}
      bar={{
        title,
        switches: !draft.loading && <BarSwitches form={form} />,
        end: !draft.loading && <BarEnd form={form} onSettings={openSettings} />,
        onClose: close,
      }}
      banner={<Banners form={form} />}
      header={
        <HeaderStrip form={form} partyField={partyField} partyAsked={partyAsked} onEwayBill={() => save('eway')} />
      }
      actionBar={
        <>
          {adjust.open && <AdjustStrip form={form} ref={adjust.ref} />}
          <ActionBar form={form} adjust={adjust} saving={saving} onSave={save} onCancel={close} />
        </>
      }
      after={
        <>
          <TxnQuickSettings open={aside === 'settings'} onClose={closeAside} onOpenExtras={() => setAside('extras')} />
          <TxnExtraFieldsDialog
            open={aside === 'extras'}
            txnType={draft.txnType}
            firmId={form.firmId}
            onClose={closeAside}
          />
          {dialogs}
        </>
      }
    >
      <Box ref={lines} sx={{ ...FILL_COLUMN_SX, px: 2, pb: 1.5 }}>
        <FormLines form={form} isSaving={isEnding} onMoreSettings={openSettings} />
      </Box>
    </FormShell>
  );
}
