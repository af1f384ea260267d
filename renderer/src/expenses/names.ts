import { partyNameKey } from '@shared/parties/party-name-key';

type Name = string | null | undefined;

export const nameMatches = (name: Name, search: string): boolean => partyNameKey(name).includes(partyNameKey(search));

export const isSameName = (one: Name, other: Name): boolean => partyNameKey(one) === partyNameKey(other);
