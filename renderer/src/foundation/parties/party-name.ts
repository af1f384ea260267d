import type { Party } from '@shared/ipc/operations/parties';

export type NamedParty = Pick<Party, 'nameId' | 'fullName'>;

/** What a party is called in questions and notices. */
export const partyNameOf = ({ fullName, nameId }: NamedParty): string => fullName || `Party ${nameId}`;
