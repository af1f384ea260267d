/*
 * Holds the values of one party's form, works out which fields and rights apply, and saves it as a
 * new or a changed party. A save waits for the other parties' codes where a new party needs one,
 * then goes through the form's own save, the duplicate phone check and the request. The phone
 * check can stop it halfway: the question is kept in state, and a yes starts the save again with
 * the check skipped. The flags that show a field also go into the payload, so that what is hidden
 * and what is sent stay in step.
 */
import { borvik } from '@renderer/bridge';
import { useForm } from '@renderer/foundation/forms/use-form';
import { useHeldSave } from '@renderer/foundation/forms/use-held-save';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, Refused } from '@renderer/foundation/requests/failures';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { todayYmd } from '@shared/format/days';
import type { Party } from '@shared/ipc/operations/parties';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { duplicatePhoneQuestion } from '../duplicate-phone';
import { usePartyAccess } from '../party-access';
import { phoneCheckNeeded } from '../phone-numbers';
import { partyTaxLayout, usePartyTaxContext } from '../tax-fields';
import { readPartyExtras, usePartyExtras } from '../use-party-extras';
import { nextPartyCode } from './party-codes';
import {
  buildPartyPayload,
  emptyPartyForm,
  type PartyFormValues,
  partyFormFromRecord,
  validatePartyForm,
} from './party-form-model';

interface SavedHow {
  /** The form stays open for the next party. */
  andNew: boolean;
}

export interface PartyFormOptions {
  /** The party to edit; a new one without it. */
  partyId?: number;
  /** The name that a new party starts with. */
  initialName?: string;
  onSaved: (party: Party, how: SavedHow) => void;
}

/**
 * Both reads run at once, and a rejection of either fails the whole load. The caller passes
 * notFound already translated; it is raised when the answer is accepted but holds no party.
 */
async function readParty(partyId: number, notFound: string) {
  const [answer, extras] = await Promise.all([borvik.parties.getById(partyId), readPartyExtras()]);
  const party = accepted(answer);
  if (!party) throw new Error(notFound);
  return { party, extras };
}

/** The state of a party's form, and how it is saved. */
export function usePartyForm({ partyId, initialName, onSaved }: PartyFormOptions) {
  const { t, i18n } = useTranslation('parties');
  const mode = partyId === undefined ? 'create' : 'edit';
  const context = usePartyTaxContext();
  const form = useForm({
    initial: () => emptyPartyForm(todayYmd(), initialName),
    stored:
      partyId === undefined
        ? undefined
        : {
            id: partyId,
            load: () => readParty(partyId, t('form.errors.loadFailed')),
            toValues: ({ party, extras }) => partyFormFromRecord(party, extras?.[partyId], todayYmd()),
            failed: t('form.errors.loadFailed'),
          },
    // The layout is worked out from the values being checked, so a changed customer type is judged
    // by its own tax fields. The rules give error keys by field: { fullName: 'x' } becomes {
    // fullName: t('form.errors.x') }.
    validate: (values) => {
      const found = validatePartyForm(values, partyTaxLayout(context, values.nameCustomerType), context);
      return Object.fromEntries(Object.entries(found).map(([field, error]) => [field, t(`form.errors.${error}`)]));
    },
    asksOnPage: true,
  });
  const { record, prefill } = form;
  const [phoneQuestion, setPhoneQuestion] = useState<({ text: string } & SavedHow) | null>(null);

  const { extras, loading: extrasLoading, numberingOn, creditOn, reload: reloadExtras } = usePartyExtras();
  const { allowed } = usePartyAccess();
  const { canCall } = useUrpSession();
  const canChangeGroup = mode === 'create' || allowed.changeGroup;
  // What could not be read is neither shown nor saved, or saving would wipe it.
  const openingLoaded = !record || record.party.openingBalance !== undefined;
  const hasExtras = !record || record.extras !== undefined;
  const canOpening = allowed.openingBalance && openingLoaded;
  // The useFeature call for the group stands left of its &&, as a hook has to run on every render;
  // behind the right it would be skipped whenever the right is missing.
  const shows = {
    group: useFeature('party_group_enabled') && allowed.viewGroup,
    shipping: useFeature('party_shipping_address_enabled'),
    opening: canOpening,
    code: numberingOn && hasExtras,
    creditLimit: creditOn && hasExtras,
  };

  // Offers a code only to a new party, and only while the field is empty, so a typed code survives
  // a later reload of the extras.
  useEffect(() => {
    if (mode === 'edit' || !numberingOn || !extras) return;
    const suggested = nextPartyCode(Object.values(extras).map(({ code }) => code));
    prefill(({ partyCode }) => (partyCode ? {} : { partyCode: suggested }));
  }, [mode, numberingOn, extras, prefill]);

  const send = async (values: PartyFormValues, how: SavedHow) => {
    const payload = buildPartyPayload(values, {
      mode,
      layout: partyTaxLayout(context, values.nameCustomerType),
      showGroup: shows.group,
      showShipping: shows.shipping,
      canOpeningBalance: canOpening,
      canChangeGroup,
      numberingOn: shows.code,
      creditOn: shows.creditLimit,
    });
    const { parties } = borvik;
    const { data } = accepted(await (partyId === undefined ? parties.save(payload) : parties.update(partyId, payload)));
    if (how.andNew) {
      // The reload that follows renews the extras, so that the effect above can suggest a code
      // that counts the party just saved.
      form.reset(emptyPartyForm(todayYmd()));
      await reloadExtras();
    }
    showToast.success(t(mode === 'edit' ? 'form.updated' : 'form.saved', { name: payload.fullName }));
    onSaved(data, how);
  };

  /** A name or code that is taken shows at its field, any other failure above the form. */
  const refuseField = (error: unknown) => {
    if (!(error instanceof Refused)) throw error;
    if (error.message === ErrorCode.ERROR_NAME_ALREADY_EXISTS)
      return form.refuse({ fullName: t('form.errors.nameTaken') });
    // A refused code is told at its field only while that field is shown; otherwise it goes on to
    // the message above the form, where the user can see it.
    if (shows.code && error.field === 'partyCode') return form.refuse({ partyCode: error.message });
    throw error;
  };

  const save = (how: SavedHow, phoneConfirmed = false) =>
    form.save(t('form.saveFailed'), async (values) => {
      const checked = !phoneConfirmed && phoneCheckNeeded(mode, values.phoneNumber, form.untouched.phoneNumber);
      // The text stays false when no check is due, and without a text the party is sent at once.
      const text = checked && (await duplicatePhoneQuestion(values.phoneNumber, partyId, t, i18n.language));
      if (!text) return send(values, how).catch(refuseField);
      setPhoneQuestion({ text, ...how });
      return false;
    });

  // A new party saved before the others' codes are known would go without one.
  const [saveWhenCoded] = useHeldSave(mode === 'create' && numberingOn && extrasLoading, (andNew: boolean) =>
    save({ andNew }),
  );

  // The spread stands first, so that save here replaces the form's own save, which would skip the
  // phone check and the wait for the codes.
  return {
    ...form,
    mode,
    save: () => saveWhenCoded(false),
    saveAndNew: () => saveWhenCoded(true),
    phoneQuestion: phoneQuestion?.text,
    // After the state is cleared, phoneQuestion still holds this render's question, so andNew can
    // be read from it. Passing true keeps the same question from coming up again.
    answerPhoneQuestion: (saveAnyway: boolean) => {
      setPhoneQuestion(null);
      if (saveAnyway && phoneQuestion) void save({ andNew: phoneQuestion.andNew }, true);
    },
    context,
    layout: partyTaxLayout(context, form.values.nameCustomerType),
    shows,
    maySave: mode === 'create' ? allowed.addParty : canCall('parties:update'),
    canChangeGroup,
    canAddGroup: allowed.addGroup && canChangeGroup,
  } as const;
}

export type PartyFormState = ReturnType<typeof usePartyForm>;
