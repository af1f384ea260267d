import type { BalanceSide, OpeningBalanceFields, Party, PartyExtras } from '@shared/ipc/operations/parties';
import type { PartySavePayload } from '@shared/ipc/schemas/parties';
import { isEmail, SHORTEST_PHONE } from '@shared/parties/contact-texts';
import { Country } from '@shared/vocabulary/countries';
import { NameCustomerType, NameType } from '@shared/vocabulary/statuses';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import type { PartyTaxContext, PartyTaxLayout } from '../tax-fields';

export const PARTY_NAME_MAX = 200;
export const PARTY_EMAIL_MAX = 45;
export const PARTY_TAX_NUMBER_MAX = 15;

const GSTIN = new RegExp(StringConstants.GSTINregex);

/** The form's fields as the user sees them. */
export interface PartyFormValues {
  fullName: string;
  phoneNumber: string;
  email: string;
  nameGroupId: number;
  address: string;
  shippingAddress: string;
  nameCustomerType: number;
  gstinNumber: string;
  tinNumber: string;
  nameState: string;
  /** Without a sign; the type says which side owes. */
  openingBalance: string;
  openingBalanceType: BalanceSide;
  /** "yyyy-mm-dd". */
  openingBalanceDate: string;
  partyCode: string;
  creditLimit: string;
}

export const emptyPartyForm = (today: string, initialName = ''): PartyFormValues => ({
  fullName: initialName,
  phoneNumber: '',
  email: '',
  nameGroupId: NameType.DEFAULT_GROUPID,
  address: '',
  shippingAddress: '',
  nameCustomerType: NameCustomerType.UNREGISTERED,
  gstinNumber: '',
  tinNumber: '',
  nameState: '',
  openingBalance: '',
  openingBalanceType: 'receive',
  openingBalanceDate: today,
  partyCode: '',
  creditLimit: '',
});

/** Older files hold the text "undefined" for a missing value. */
const textOf = (value: string | null): string => (value === 'undefined' ? '' : (value ?? ''));
const amountOf = (value?: number): string => (value ? String(value) : '');

export const partyFormFromRecord = (
  party: Party & Partial<OpeningBalanceFields>,
  extras: PartyExtras | undefined,
  today: string,
): PartyFormValues => ({
  fullName: textOf(party.fullName),
  phoneNumber: textOf(party.phoneNumber),
  email: textOf(party.email),
  nameGroupId: party.nameGroupId || NameType.DEFAULT_GROUPID,
  address: textOf(party.address),
  shippingAddress: textOf(party.nameShippingAddress),
  nameCustomerType: party.nameCustomerType ?? NameCustomerType.UNREGISTERED,
  gstinNumber: textOf(party.gstinNumber),
  tinNumber: textOf(party.tinNumber),
  nameState: textOf(party.nameState),
  openingBalance: amountOf(party.openingBalance),
  openingBalanceType: party.openingBalanceType ?? 'receive',
  openingBalanceDate: party.openingBalanceDate || today,
  partyCode: extras?.code ?? '',
  creditLimit: amountOf(extras?.creditLimit),
});

/** Each is a key of the form's error texts. */
type PartyFieldError = 'nameRequired' | 'nameTooLong' | 'phoneInvalid' | 'emailInvalid' | 'gstinInvalid' | 'nameTaken';
type PartyFormErrors = Partial<Record<keyof PartyFormValues, PartyFieldError>>;

export function validatePartyForm(
  values: PartyFormValues,
  { showGstin }: PartyTaxLayout,
  { country }: PartyTaxContext,
): PartyFormErrors {
  const [name, phone, email, gstin] = [values.fullName, values.phoneNumber, values.email, values.gstinNumber].map(
    (text) => text.trim(),
  ) as [string, string, string, string];
  return {
    ...(!name && { fullName: 'nameRequired' }),
    ...(name.length > PARTY_NAME_MAX && { fullName: 'nameTooLong' }),
    ...(phone && phone.length < SHORTEST_PHONE && { phoneNumber: 'phoneInvalid' }),
    ...(email && !isEmail(email) && { email: 'emailInvalid' }),
    ...(showGstin && Country.isCountryIndia(country) && gstin && !GSTIN.test(gstin) && { gstinNumber: 'gstinInvalid' }),
  };
}

interface PartyPayloadOptions {
  mode: 'create' | 'edit';
  layout: PartyTaxLayout;
  showGroup: boolean;
  showShipping: boolean;
  canOpeningBalance: boolean;
  canChangeGroup: boolean;
  numberingOn: boolean;
  creditOn: boolean;
}

/** Hidden fields are left out, so that they keep their stored value. A new party gets blanks for them. */
export function buildPartyPayload(values: PartyFormValues, options: PartyPayloadOptions): PartySavePayload {
  const { mode, layout } = options;
  const shownOrNew = <Field extends keyof PartySavePayload>(
    field: Field,
    isShown: boolean,
    value: PartySavePayload[Field],
    blank: PartySavePayload[Field],
  ) => (isShown ? { [field]: value } : mode === 'create' ? { [field]: blank } : {});
  const hasNoGstin = layout.showGstType && values.nameCustomerType === NameCustomerType.UNREGISTERED;
  const taxNumber = (text: string) => text.trim().toUpperCase();
  return {
    fullName: values.fullName.trim(),
    phoneNumber: values.phoneNumber.trim(),
    email: values.email.trim(),
    address: values.address.trim(),
    ...shownOrNew('shippingAddress', options.showShipping, values.shippingAddress.trim(), ''),
    ...shownOrNew('gstinNumber', layout.section === 'GST', hasNoGstin ? '' : taxNumber(values.gstinNumber), ''),
    ...shownOrNew('nameCustomerType', layout.showGstType, values.nameCustomerType, NameCustomerType.UNREGISTERED),
    ...shownOrNew('tinNumber', layout.showTin, taxNumber(values.tinNumber), ''),
    ...shownOrNew('nameState', layout.showState || layout.deriveStateFromGstin, values.nameState.trim(), ''),
    ...(options.showGroup && (mode === 'create' || options.canChangeGroup) && { nameGroupId: values.nameGroupId }),
    ...(options.canOpeningBalance && {
      openingBalance: Math.abs(Number(values.openingBalance)) || 0,
      balanceType: values.openingBalanceType,
      ...(values.openingBalanceDate && { openingBalanceDate: values.openingBalanceDate }),
    }),
    ...(options.numberingOn && { partyCode: values.partyCode.trim() }),
    ...(options.creditOn && { creditLimit: values.creditLimit }),
  };
}
