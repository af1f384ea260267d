import { compareAlphabetically } from '@main/data-loader/rules/order';

/** Texts by the alphabet of the system's language, anything else as numbers. */
export const sortComparator =
  (caseSensitive = false) =>
  (one: unknown, other: unknown): number => {
    if (typeof one !== 'string' || typeof other !== 'string') return Number(one) - Number(other);
    return caseSensitive
      ? compareAlphabetically(one, other)
      : compareAlphabetically(one.toLowerCase(), other.toLowerCase());
  };

export class SortHelper {
  #calls = 0;

  sort = sortComparator;

  /** In place: upwards at the first call, and the other way at each further one. */
  getSortedListByInvoice<Item>(list: Item[], key: keyof Item): Item[] {
    const direction = ++this.#calls % 2 === 1 ? 1 : -1;
    return list.sort((one, other) => direction * (Number(one[key]) - Number(other[key])));
  }
}

/** Memory is freed by itself, and callers may still hold what is passed here. */
export const MemoryCleanup = {
  cleanArray(_value: unknown): void {},
  cleanObject(_value: unknown): void {},
};
