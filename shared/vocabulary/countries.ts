/*
 * Builds one fixed object per country from the imported rows, then finds countries by code or name
 * and lists them and their currency symbols. Lookups put the text in capitals first, so case
 * doesn't matter, and text that matches nothing gives undefined unless the caller asks for the
 * NOT_SPECIFIED entry. The same objects are shared by the table, the code index and the Gulf list,
 * so they can be compared by identity.
 */
import { countryRows } from './country-rows';

class CountryObject {
  constructor(
    readonly countryCode: string,
    readonly countryName: string,
    readonly currencySymbols: readonly string[],
    readonly dialCode: string,
    readonly oldNames?: readonly string[],
  ) {}
}

/**
 * Row keys become the keys here, which the cast restores for the compiler. A row without old names
 * gets an empty list, but NOT_SPECIFIED gets undefined.
 */
const Countries = Object.fromEntries(
  Object.entries(countryRows).map(([key, [code, name, symbols, dialCode, oldNames = []]]) => [
    key,
    new CountryObject(code, name, symbols, dialCode, key === 'NOT_SPECIFIED' ? undefined : oldNames),
  ]),
) as { readonly [Key in keyof typeof countryRows]: CountryObject };

const rows: readonly CountryObject[] = Object.values(Countries);

const gulfCountries: readonly CountryObject[] = [
  Countries.UNITED_ARAB_EMIRATES_UAE,
  Countries.SAUDI_ARABIA,
  Countries.BAHRAIN,
  Countries.KUWAIT,
  Countries.OMAN,
  Countries.QATAR,
  Countries.ABU_DHABI,
  Countries.AJMAN,
  Countries.DUBAI,
  Countries.FUJAIRAH,
  Countries.RAS_AL_KHAIMAH,
  Countries.SHARJAH,
  Countries.UMM_AL_QUWAIN,
];

/** The currency picker offers these first; the empty text stands for no symbol. */
const preferredSymbols = ['', '₨', 'Rs', 'रु', '$', '৳', 'AED', 'Dh', 'ر.س', 'SAR', 'RM', 'රු', '₦'];

/** Codes and names come from unchecked places such as settings, so anything but a string matches nothing. */
const capitals = (text: unknown): string | undefined => (typeof text === 'string' ? text.toUpperCase() : undefined);

/** Indexed, because it is looked up for every amount on a screen. */
const rowsByCode = new Map<string | undefined, CountryObject>(rows.map((country) => [country.countryCode, country]));

const getCountryFromCountryCode = (code: unknown): CountryObject | undefined => rowsByCode.get(capitals(code));

/**
 * Passing a literal true promises a country, so such callers need no check for undefined.
 */
function getCountryFromName(name: unknown, notSpecifiedIfNotFound: true): CountryObject;
function getCountryFromName(name: unknown, notSpecifiedIfNotFound?: boolean): CountryObject | undefined;
function getCountryFromName(name: unknown, notSpecifiedIfNotFound = false): CountryObject | undefined {
  const wanted = capitals(name)?.trim();
  // Current names are searched through the whole table before old ones, so a country's present
  // name beats another's former name.
  const found =
    wanted &&
    (rows.find((country) => country.countryName.toUpperCase() === wanted) ??
      rows.find((country) => country.oldNames?.some((oldName) => oldName.toUpperCase() === wanted)));
  // A blank name leaves an empty text in found, so || is needed here; ?? would return that text.
  return found || (notSpecifiedIfNotFound ? Countries.NOT_SPECIFIED : undefined);
}

export const Country = {
  Countries,

  // Compares by identity: a copy with equal fields is not found.
  isGulfCountryByCountry: (country: CountryObject): boolean => gulfCountries.includes(country),

  isGulfCountryByCountryCode(code: unknown): boolean {
    const wanted = capitals(code);
    return gulfCountries.some((country) => country.countryCode === wanted);
  },

  isCountryIndia: (code: unknown): boolean => capitals(code) === 'IN',
  isCountryNepal: (code: unknown): boolean => capitals(code) === 'NP',

  getCountryFromName,
  getDefaultCountry: (): CountryObject => Countries.PAKISTAN,
  getCountryFromCountryCode,

  /** The first symbol of a country, given by code or name; the default country's when it has none. */
  getCurrencySymbol(codeOrName?: unknown): string {
    // The code is tried first, so a text that is both a code and a name is read as a code.
    const country = getCountryFromCountryCode(codeOrName) ?? getCountryFromName(codeOrName);
    return country?.currencySymbols[0] ?? '₨';
  },

  // A Set keeps the first place of a repeated symbol, so the preferred ones stay in front.
  getCurrencyList: (): string[] => [
    ...new Set([...preferredSymbols, ...rows.flatMap((country) => country.currencySymbols)]),
  ],

  getCountryList(withNotSpecified = false): CountryObject[] {
    const { compare } = new Intl.Collator('en');
    // The filter also makes a new array, so sorting leaves the shared rows in their order.
    const sorted = rows
      .filter((country) => country !== Countries.NOT_SPECIFIED)
      .sort((a, b) => compare(a.countryName.toUpperCase(), b.countryName.toUpperCase()));
    return withNotSpecified ? [Countries.NOT_SPECIFIED, ...sorted] : sorted;
  },
};
