import { asSeen } from '@shared/format/as-seen';

type Name = string | null | undefined;

export const nameMatches = (name: Name, search: string): boolean => asSeen(name).includes(asSeen(search));

export const isSameName = (one: Name, other: Name): boolean => asSeen(one) === asSeen(other);
