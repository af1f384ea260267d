import { asSought } from '@shared/format/as-seen';
import {
  ADD_PARTY_ROW,
  exactParty,
  filterParties,
  PARTY_PICKER_MAX_ROWS,
  type PartyOption,
  samePartyOption,
  typedNewParty,
} from '../party-options';

/** What the popup lists for the typed text. */
export function partyPickerRows(
  options: readonly PartyOption[],
  typed: string,
  mayAdd: boolean,
  value?: PartyOption | null,
): PartyOption[] {
  const found = filterParties(options, typed);
  if (!typed.trim()) {
    const isListed = found.some((option) => value && samePartyOption(option, value));
    const rows = value && !value.addRow && !isListed ? [value, ...found] : found;
    return mayAdd ? [...rows, ADD_PARTY_ROW] : rows;
  }
  const exact = exactParty(options, typed);
  if (exact) return [exact, ...found.filter((option) => option !== exact)].slice(0, PARTY_PICKER_MAX_ROWS);
  const typedParty = mayAdd && typedNewParty(options, typed);
  return typedParty ? [...found, typedParty] : found;
}

/**
 * The row that Enter takes for a typed text: the party of that name, else the first whose name begins so. Who types "lal"
 * means Lal Qila, and not Bilal, who comes first in the list.
 */
export function firstMeant(rows: readonly PartyOption[], typed: string): number {
  if (exactParty(rows, typed)) return 0;
  const begun = rows.findIndex(({ name, isNew }) => !isNew && asSought(name).startsWith(asSought(typed)));
  return Math.max(0, begun);
}

interface LeaveState {
  typedSinceOpen: boolean;
  value?: PartyOption | null;
  /** The row that the arrow keys have reached in the open popup. */
  keyboardHighlight?: PartyOption | null;
}

/**
 * The party to choose when the field loses the focus, or none when the choice stays as it is. A typed name stays, also
 * when the user may not add its party: the save is refused then, and not made without it.
 */
export function partyOnLeave(
  options: readonly PartyOption[],
  typed: string,
  { typedSinceOpen, value, keyboardHighlight }: LeaveState,
): PartyOption | null {
  const meant = () => {
    if (keyboardHighlight) return keyboardHighlight.addRow ? null : keyboardHighlight;
    if (!typedSinceOpen) return null;
    return exactParty(options, typed) ?? typedNewParty(options, typed);
  };
  const party = meant();
  return party && value && samePartyOption(party, value) ? null : party;
}
