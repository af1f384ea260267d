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
