import { borvik } from '@renderer/bridge';
import { toYmd } from '@renderer/foundation/dates/day-keys';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, ipcErrorMessage, Refused } from '@renderer/foundation/requests/failures';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import type { Party } from '@shared/ipc/operations/parties';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { duplicatePhoneParties, duplicatePhoneText, partiesWithPhone, phoneCheckNeeded } from '../phone-numbers';
import { toPartyOptions } from '../picker/party-options';
import { partyTaxLayout, usePartyTaxContext } from '../tax-fields';
import { usePartyExtras } from '../use-party-extras';
import { nextPartyCode } from './party-codes';
import { buildPartyPayload, emptyPartyForm, type PartyFormValues, validatePartyForm } from './party-form-model';

const ACCESS = {
  openingBalance: { resource: 'PARTY_OPENING_BALANCE', action: 'view' },
  changeGroup: { resource: 'PARTY_GROUP', action: 'modify' },
  addGroup: { resource: 'PARTY_GROUP', action: 'add' },
} as const;

export interface SavedHow {
  /** The form stays open for the next party. */
  andNew: boolean;
}

/** What a form begins with. */
export interface PartyFormStart {
  /** Of a party that exists. */
  partyId?: number;
  values: PartyFormValues;
  /** Whether the stored opening balance, code and limit are among the values; what is not must not be saved either. */
  hasOpening: boolean;
  hasExtras: boolean;
}

export const newParty = (initialName?: string): PartyFormStart => ({
  values: emptyPartyForm(toYmd(new Date()), initialName),
  hasOpening: true,
  hasExtras: true,
});

type Texts = Partial<Record<keyof PartyFormValues, string>>;

/** The state of a party's form, and how it is saved. */
export function usePartyForm(start: PartyFormStart, onSaved: (party: Party, how: SavedHow) => void) {
  const { t, i18n } = useTranslation('parties');
  const { partyId } = start;
  const mode = partyId === undefined ? 'create' : 'edit';
  const [values, setValues] = useState(start.values);
  /** What the user finds in the form, before he changes it. */
  const [untouched, setUntouched] = useState(start.values);
  const [errors, setErrors] = useState<Texts>({});
  const [message, setMessage] = useState<string | null>(null);
  const [knownPhone, setKnownPhone] = useState(start.values.phoneNumber);
  const [phoneQuestion, setPhoneQuestion] = useState<({ text: string } & SavedHow) | null>(null);
  const [saving, setSaving] = useState(false);
  /** How many parties were added one after another, and how often a field had to change first. */
  const [round, setRound] = useState(0);
  const [refusals, setRefusals] = useState(0);

  const context = usePartyTaxContext();
  const layout = partyTaxLayout(context, values.nameCustomerType);
  const { extras, numberingOn, creditOn, reload: reloadExtras } = usePartyExtras();
  const { allowed } = useUrpAccess(ACCESS);
  const canChangeGroup = mode === 'create' || allowed.changeGroup;
  const shows = {
    group: useFeature('party_group_enabled'),
    shipping: useFeature('party_shipping_address_enabled'),
    opening: allowed.openingBalance && start.hasOpening,
    code: numberingOn && start.hasExtras,
    creditLimit: creditOn && start.hasExtras,
  };

  const change = (changed: Partial<PartyFormValues>) => {
    setValues((values) => ({ ...values, ...changed }));
    setErrors((errors) => ({
      ...errors,
      ...Object.fromEntries(Object.keys(changed).map((field) => [field, undefined])),
    }));
  };

  useEffect(() => {
    if (mode === 'edit' || !numberingOn || !extras) return;
    const suggested = nextPartyCode(Object.values(extras).map(({ code }) => code));
    const withCode = (values: PartyFormValues) => (values.partyCode ? values : { ...values, partyCode: suggested });
    setValues(withCode);
    setUntouched(withCode);
  }, [mode, numberingOn, extras]);

  /** Names the others who have the phone number. Not being able to tell keeps nobody from saving. */
  const othersWithPhone = async (): Promise<string | undefined> => {
    if (!phoneCheckNeeded(mode, values.phoneNumber, knownPhone)) return undefined;
    try {
      const others = partiesWithPhone(toPartyOptions(await borvik.db.PARTIES_GET_LIST()), values.phoneNumber, partyId);
      const found = duplicatePhoneParties(others.map(({ name }) => name));
      return found ? duplicatePhoneText(t, found, i18n.language) : undefined;
    } catch {
      return undefined;
    }
  };

  const send = async (how: SavedHow) => {
    const payload = buildPartyPayload(values, {
      mode,
      layout,
      showGroup: shows.group,
      showShipping: shows.shipping,
      canOpeningBalance: shows.opening,
      canChangeGroup,
      numberingOn: shows.code,
      creditOn: shows.creditLimit,
    });
    const { parties } = borvik;
    const { data } = accepted(await (partyId === undefined ? parties.save(payload) : parties.update(partyId, payload)));
    setKnownPhone(values.phoneNumber);
    setUntouched(values);
    if (how.andNew) {
      const { values: empty } = newParty();
      setValues(empty);
      setUntouched(empty);
      setErrors({});
      await reloadExtras();
      setRound((round) => round + 1);
    }
    showToast.success(t(mode === 'edit' ? 'form.updated' : 'form.saved', { name: payload.fullName }));
    onSaved(data, how);
  };

  const refuse = (errors: Texts) => {
    setErrors(errors);
    setRefusals((refusals) => refusals + 1);
  };
  const tellFailure = (error: unknown) => {
    const text = ipcErrorMessage(error, t('form.saveFailed'));
    if (text === ErrorCode.ERROR_NAME_ALREADY_EXISTS) refuse({ fullName: t('form.errors.nameTaken') });
    else if (shows.code && error instanceof Refused && error.field === 'partyCode') refuse({ partyCode: text });
    else setMessage(text);
  };

  const save = async (how: SavedHow, phoneConfirmed = false) => {
    const found = Object.entries(validatePartyForm(values, layout, context));
    if (found.length > 0) {
      refuse(Object.fromEntries(found.map(([field, error]) => [field, t(`form.errors.${error}`)])));
      return;
    }
    setErrors({});
    setMessage(null);
    setSaving(true);
    try {
      const text = phoneConfirmed ? undefined : await othersWithPhone();
      if (text) setPhoneQuestion({ text, ...how });
      else await send(how);
    } catch (error) {
      tellFailure(error);
    } finally {
      setSaving(false);
    }
  };

  return {
    mode,
    values,
    change,
    isChanged: (Object.keys(values) as (keyof PartyFormValues)[]).some((field) => values[field] !== untouched[field]),
    errors,
    message,
    clearMessage: () => setMessage(null),
    saving,
    save: () => save({ andNew: false }),
    saveAndNew: () => save({ andNew: true }),
    phoneQuestion: phoneQuestion?.text,
    answerPhoneQuestion: (saveAnyway: boolean) => {
      setPhoneQuestion(null);
      if (saveAnyway && phoneQuestion) void save({ andNew: phoneQuestion.andNew }, true);
    },
    round,
    refusals,
    context,
    layout,
    shows,
    canChangeGroup,
    canAddGroup: allowed.addGroup && canChangeGroup,
  } as const;
}

export type PartyFormState = ReturnType<typeof usePartyForm>;
