import { matchesSearch } from '@renderer/foundation/lists/search-rows';
import { asSeen } from '@shared/format/as-seen';
import { compareTexts } from '@shared/format/compare-texts';
import { inWesternScript } from '@shared/format/typed-figure';
import { acceptPhoneInput, isInPhone, typedPhone } from '@shared/parties/contact-texts';
import { type PartyBalanceView, partyBalanceView } from './balance';
import { partiesWithPhone } from './phone-numbers';

/** A party to choose for a document; one that is only typed has the id 0 until the document is saved. */
export interface PartyOption {
  id: number;
  name: string;
  phone: string;
  /** Above 0 the party owes the business. */
  balance: number;
  code: string;
  address?: string | null;
  shippingAddress?: string | null;
  isNew?: boolean;
  /** Marks the row that adds a new party. */
  addRow?: boolean;
}

/** The most parties that a search lists. */
export const PARTY_PICKER_MAX_ROWS = 100;

export const ADD_PARTY_ROW: Readonly<PartyOption> = Object.freeze({ ...newOption(''), addRow: true });

function newOption(name: string): PartyOption {
  return { id: 0, name, phone: '', balance: 0, code: '', isNew: true };
}

type Row = Record<string, unknown>;

/** A party as lists, records or stored rows name its fields. */
export function toPartyOption(row: object): PartyOption {
  const first = (...fields: string[]) => fields.map((field) => (row as Row)[field]).find((value) => value != null);
  return {
    ...row,
    id: Number(first('id', 'nameId', 'name_id')) || 0,
    name: String(first('name', 'fullName', 'full_name') ?? ''),
    phone: String(first('phone', 'phoneNumber', 'phone_number') ?? ''),
    balance: Number(first('balance', 'amount')) || 0,
    code: String(first('code', 'partyCode') ?? '').trim(),
    shippingAddress: String(first('shippingAddress', 'nameShippingAddress') ?? ''),
  };
}

/** By lower-cased name, letter for letter. */
function sortPartiesAZ(options: readonly PartyOption[]): PartyOption[] {
  const keyed = options.map((option) => ({ option, key: option.name.toLowerCase() }));
  keyed.sort((a, b) => compareTexts(a.key, b.key));
  return keyed.map(({ option }) => option);
}

/** The parties in an answer; a refused one has none. */
export function toPartyOptions(answer: unknown): PartyOption[] {
  const rows = Array.isArray(answer) ? answer : (answer as { data?: unknown } | null | undefined)?.data;
  if (!Array.isArray(rows)) return [];
  const options = rows.filter((row) => typeof row === 'object' && row !== null).map(toPartyOption);
  return sortPartiesAZ(options.filter(({ id }) => id > 0));
}

/** The options with one more, or with a newer state of one of them. */
export const withParty = (options: readonly PartyOption[], party: PartyOption): PartyOption[] =>
  sortPartiesAZ([...options.filter(({ id }) => id !== party.id), party]);

function partyMatchesText({ name, phone, code }: PartyOption, typed = ''): boolean {
  return matchesSearch([name, phone, code], typed) || isInPhone(phone, typed);
}

export function filterParties(
  options: readonly PartyOption[],
  typed: string,
  most = PARTY_PICKER_MAX_ROWS,
): PartyOption[] {
  const found: PartyOption[] = [];
  for (const option of options) {
    if (found.length === most) break;
    if (!option.isNew && partyMatchesText(option, typed)) found.push(option);
  }
  return found;
}

/** The party whose whole phone number was typed. A number that several parties share names none of them. */
function partyOfPhone(options: readonly PartyOption[], typed: string): PartyOption | undefined {
  const phone = typedPhone(typed).trim();
  const found = acceptPhoneInput(phone) ? partiesWithPhone(options, phone) : [];
  return found.length === 1 ? found[0] : undefined;
}

/** The party that the typed text names in full, else the one whose code or phone number it is. */
export function exactParty(options: readonly PartyOption[], typed: string): PartyOption | null {
  const listed = (field: 'name' | 'code', keyOf: (text: string) => string = asSeen) => {
    const key = keyOf(typed);
    return key ? options.find((option) => !option.isNew && keyOf(option[field]) === key) : undefined;
  };
  // Older files may hold both "Ali's" and "Ali’s".
  const asTyped = (text: string) => text.trim().toLowerCase();
  return listed('name', asTyped) ?? listed('name') ?? listed('code') ?? partyOfPhone(options, typed) ?? null;
}

/** The new party that the typed text stands for, unless it names a listed one. */
export function typedNewParty(options: readonly PartyOption[], typed: string): PartyOption | null {
  const name = typed.trim();
  return name && !exactParty(options, name) ? newOption(name) : null;
}

/** A quantity, typed where the focus still is after a scan. */
const FIGURE = /^\d{1,4}([.,]\d*)?$/;

/** Whether a save must ask who is meant: the text names nobody in full, but may be the beginning of a listed name. */
export const isPartyUnclear = (options: readonly PartyOption[], typed: string): boolean =>
  typed.trim() !== '' &&
  !exactParty(options, typed) &&
  (FIGURE.test(inWesternScript(typed).trim()) || filterParties(options, typed, 1).length > 0);

export function samePartyOption(one: PartyOption, other: PartyOption): boolean {
  if (Boolean(one.addRow) !== Boolean(other.addRow) || one.id !== other.id) return false;
  return one.id !== 0 || asSeen(one.name) === asSeen(other.name);
}

export const pickedPartyId = (option?: PartyOption | null): number | null =>
  option && !option.isNew && option.id > 0 ? option.id : null;

/** How a document names its party: by id, or by the name under which the save creates it. */
export type TxnPartyRef = { nameId: number } | { newPartyName: string };

export function txnPartyRef(option: PartyOption): TxnPartyRef {
  const nameId = pickedPartyId(option);
  return nameId === null ? { newPartyName: option.name.trim() } : { nameId };
}

export interface PickerBalance extends PartyBalanceView {
  /** Which way the arrow beside the amount points. */
  mark: 'receive' | 'pay' | null;
}

export function pickerBalance(balance: number): PickerBalance {
  const view = partyBalanceView(balance);
  return { ...view, mark: view.amount === 0 ? null : view.tone };
}

/** The balance of the chosen party as the list has it. */
export function pickedPartyBalance(
  options: readonly PartyOption[],
  chosen: PartyOption | null | undefined,
): PickerBalance | null {
  const listed = chosen && !chosen.isNew && options.find(({ id }) => id === chosen.id);
  return listed ? pickerBalance(listed.balance) : null;
}

/** Gives a newly typed party its id after the save, so that saving again does not create it twice. */
export function afterSaveParty<Option extends PartyOption | null | undefined>(option: Option, savedId: unknown) {
  const id = Number(savedId);
  return option?.isNew && id > 0 ? { ...option, id, isNew: false } : option;
}
