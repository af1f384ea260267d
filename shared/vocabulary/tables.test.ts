/*
 * Checks the shared word lists against what the rest of the program may rely on: unique names,
 * wording that fits its key, and lookups with fixed answers for odd input. The first tests walk
 * whole tables and collect the offenders, so a failure names the entries at fault. The later ones
 * pin single lookups and the text patterns. Many lookups are handed straight to `map`, so they
 * have to work without `this` and ignore the index that comes as second argument.
 */
import { expect, it } from 'vitest';
import { Country } from './countries';
import { Currency } from './currencies';
import { GSTRUnits } from './gst-units';
import { StateCode } from './state-codes';
import { ErrorCode } from './status-messages';
import { StringConstants } from './ui-strings';

it('names no country, state or unit twice', () => {
  // A set drops repeats, so its size equals the length of the list only if no name occurs twice.
  for (const names of [
    Object.values(Country.Countries).map(({ countryCode }) => countryCode),
    Object.values(Country.Countries).map(({ countryName }) => countryName),
    Country.getCurrencyList(),
    StateCode.getStateList(),
    Object.values(GSTRUnits.Units).map(({ shortName }) => shortName),
    Object.values(GSTRUnits.Units).map(({ fullName }) => fullName),
  ])
    expect(new Set<string>(names).size).toBe(names.length);
});

it('knows what every currency is called that a country brings or the settings offer', () => {
  // The list holds an empty symbol, which has no currency and is skipped here.
  const nameless = Country.getCurrencyList().filter((symbol) => symbol && !Currency.getCurrencyFromSymbol(symbol));
  expect(nameless).toEqual([]);
  // The country goes along with the symbol to the lookup. A failed lookup would spread nothing,
  // and its row would pass the next check unnoticed.
  const countries = Object.values(Country.Countries).flatMap(({ countryCode, currencySymbols }) =>
    currencySymbols.map((symbol) => ({ countryCode, symbol, ...Currency.getCurrencyFromSymbol(symbol, countryCode)! })),
  );
  expect(countries.filter(({ symbol, integerPartWord }) => integerPartWord === symbol)).toEqual([]);
  // A country can bring several symbols, so its code may come up more than once; the set and the
  // sorting make the result independent of that and of the table's order.
  const codes = countries.filter(({ decimals }) => decimals === 3).map(({ countryCode }) => countryCode);
  expect([...new Set(codes)].sort().join(' ')).toBe('BH IQ JO KW LY OM PS TN');
});

it('never words a failure like a success', () => {
  const messages = Object.entries(ErrorCode);
  const successes = new Set(messages.filter(([key]) => /SUCCESS/.test(key)).map(([, message]) => message as string));
  // `FAIL` counts anywhere in a key, `_ERROR` only at its end.
  expect(messages.filter(([key, message]) => /FAIL|_ERROR$/.test(key) && successes.has(message))).toEqual([]);
});

it('turns the name of an item unit into its GST code', () => {
  // Case does not matter, but a trailing space does, and a short code such as "PCS" is no unit
  // name. Whatever is not found becomes "OTH".
  const names = ['KILOGRAMS', 'kilograms', 'Litre', '', undefined, 'KILOGRAMS ', 'PCS', 'Packet'];
  expect(names.map((name) => GSTRUnits.getGSTRUnitByUnitName(name).shortName)).toEqual([
    'KGS',
    'KGS',
    'LTR',
    'OTH',
    'OTH',
    'OTH',
    'OTH',
    'OTH',
  ]);
  expect(GSTRUnits.Units.SQUARE_METERS.GSTFormatString).toBe('SQM-SQUARE METERS');
  const added = GSTRUnits.getUnitMappingForDBMigrationFor28();
  expect([added.get('BAGS'), added.get('OTHERS')]).toEqual([['BAG', 'BAGS'], undefined]);
});

it('finds countries by code and by name', () => {
  const { Countries } = Country;
  // Codes match in either case but are not trimmed, and a number gives undefined instead of
  // throwing.
  expect(['in', 'ae-du', 'XX', ' IN', 'IS', 7].map(Country.getCountryFromCountryCode)).toEqual([
    Countries.INDIA,
    Countries.DUBAI,
    Countries.NOT_SPECIFIED,
    undefined,
    undefined,
    undefined,
  ]);
  // Unlike codes, names are trimmed before they are compared.
  expect(Country.getCountryFromName(' united states ')).toBe(Countries.UNITED_STATE_OF_AMERICA_USA);
  expect(Country.getCountryFromName("CÔTE D'IVOIRE")).toBe(Countries.COTE_D_IVOIRE);
  expect(Country.getCountryFromName('Atlantis')).toBeUndefined();
  expect(Country.getCountryFromName('Atlantis', true)).toBe(Countries.NOT_SPECIFIED);
  expect(['ae-sh', 'om', 'IN', undefined].map(Country.isGulfCountryByCountryCode)).toEqual([true, true, false, false]);

  const names = Country.getCountryList().map((country) => country.countryName);
  // The one entry left out is `NOT_SPECIFIED`, which comes first when the list is asked for with
  // true.
  expect(names).toHaveLength(Object.keys(Countries).length - 1);
  expect(names.slice(0, 4)).toEqual(['Abu Dhabi', 'Afghanistan', 'Ajman', 'Aland Islands']);
  expect(names.indexOf('United State of America (USA)')).toBe(
    names.indexOf('United States Minor Outlying Islands') - 1,
  );
  expect(Country.getCountryList(true)[0]).toBe(Countries.NOT_SPECIFIED);
});

it('gives every country a currency symbol', () => {
  expect(['XX', 'IN', 'India', 'AE', 'BH', 'SK', undefined, 'ZZ'].map(Country.getCurrencySymbol)).toEqual([
    '₨',
    '₨',
    '₨',
    'AED',
    '.د.ب',
    '\u200eSk',
    '₨',
    '₨',
  ]);
  const symbols = Country.getCurrencyList();
  expect([symbols[0], symbols[1], symbols.at(-1)]).toEqual(['', '₨', 'Z$']);
});

it('knows the Indian states by code and name', () => {
  expect([0, 7, 28, 39].map(StateCode.getStateName)).toEqual([undefined, 'Delhi', undefined, undefined]);
  // The code comes back as text of two digits, and a name in another case finds nothing.
  expect(['Delhi', 'Telangana', 'delhi'].map(StateCode.getStateCode)).toEqual(['07', '36', '']);
  expect(['LADAKH', 'Delhi', undefined].map(StateCode.isUnionTerritory)).toEqual([true, false, false]);
});

// Each row holds a pattern's name, then texts it accepts, then texts it refuses. The date pattern
// checks ranges and not the calendar, so 31/02/2024 passes, while a year of two digits does not.
// In the number pattern all parts are optional, which lets even an empty text through.
it.each([
  ['GSTINregex', ['21ABCDE1234A1ZF', '21abcde1234a1zf'], ['21ABCDE1234A1YF', '21ABCDE1234A1Z', '21ABCDE1234A1ZFF']],
  ['dateRegex', ['1/2/2024', '31/02/2024'], ['01/02/24', '01-02-2024']],
  ['positiveNumRegex', ['', '.', '1.5'], ['-1']],
  ['balanceAmountRegex', ['Pay <BALANCE AMOUNT> now'], ['balance amount']],
] as const)('%s', (name, accepted, refused) => {
  // `GSTINregex` is a string and the others are RegExp objects; the constructor takes both and
  // keeps the flags, such as the `i` of `balanceAmountRegex`.
  const pattern = new RegExp(StringConstants[name]);
  for (const text of accepted) expect(text).toMatch(pattern);
  for (const text of refused) expect(text).not.toMatch(pattern);
});
