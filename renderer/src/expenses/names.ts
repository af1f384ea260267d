type Name = string | null | undefined;

const plain = (name: Name) => (name ?? '').trim().toLowerCase();

export const nameMatches = (name: Name, search: string): boolean => (name ?? '').toLowerCase().includes(plain(search));

export const isSameName = (one: Name, other: Name): boolean => plain(one) === plain(other);
