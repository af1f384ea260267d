/*
 * Checks how a list's view is read from an address query and written back to it. Reading fills in
 * defaults, and writing leaves them out again.
 */
import { describe, expect, it } from 'vitest';
import { type ListStateConfig, readListState, writeListState } from './list-state';

const config: ListStateConfig = {
  gridId: 'invoices',
  filters: { firm: '', status: 'open' },
  defaultPeriod: 'thisMonth',
  defaultSort: [{ field: 'date', sort: 'desc' }],
};
/**
 * Month 4 is May, hence the range expected of thisMonth below.
 */
const today = new Date(2024, 4, 20);
const read = (query: string) => readListState(new URLSearchParams(query), config, today);
/**
 * Reads the query, lays the change over that state and writes it onto the same query. Without a
 * change it shows the round trip.
 */
const write = (query: string, change: object = {}) =>
  writeListState(new URLSearchParams(query), { ...read(query), ...change }, config).toString();

describe('the state in an address', () => {
  it('falls back to the defaults for whatever it cannot read', () => {
    const fresh = read('');
    expect(fresh).toEqual({
      search: '',
      period: { period: 'thisMonth', from: '2024-05-01', to: '2024-05-31' },
      filters: { firm: '', status: 'open' },
      sort: [{ field: 'date', sort: 'desc' }],
      page: 0,
    });
    // Here %5B is a lone bracket that does not parse as JSON, and a sort without a direction is
    // ignored.
    expect(read('period=bogus&columns=%5B&page=-2&sort=name')).toEqual(fresh);
    // A from date counts only with the custom period.
    expect(read('from=2024-01-01&page=1.5&sort=a b:asc')).toEqual(fresh);
  });

  it('leaves out what is at its default and keeps what belongs to others', () => {
    const full = 'tab=2&q=ali+%26+co&period=custom&from=2024-01-01&firm=3&sort=name%3Aasc&page=3';
    expect(write(full)).toBe(full);
    expect(write('tab=2&q=&period=thisMonth&status=open&sort=date%3Adesc&page=0')).toBe('tab=2');
    // An empty sort is not written, so reading the address again brings back the default sort.
    expect(write('sort=name%3Aasc', { sort: [] })).toBe('');
    expect(write('period=custom&from=2024-01-01', { period: { period: 'all', from: '', to: '' } })).toBe('period=all');
  });

  it('knows no period on a list without one', () => {
    const { defaultPeriod, ...plain } = config;
    const query = new URLSearchParams('period=all');
    expect(readListState(query, plain, today).period).toBeUndefined();
  });
});
