/** The months in which the financial year of a business begins, from 0, by the code of its country. Elsewhere it is January. */
const FIRST_MONTHS: Readonly<Record<string, number>> = {
  ...Object.fromEntries(['IN', 'LK', 'MM', 'GB', 'NZ', 'JP', 'HK'].map((code) => [code, 3])),
  ...Object.fromEntries(['PK', 'BD', 'NP', 'AU', 'EG', 'UG'].map((code) => [code, 6])),
};

export const firstMonthOfFinancialYear = (countryCode: string): number => FIRST_MONTHS[countryCode] ?? 0;
