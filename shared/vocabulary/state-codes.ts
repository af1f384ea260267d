/** The Indian states by the code that GST gives them. */
const stateWithCode: Readonly<Record<number, string>> = {
  1: 'Jammu & Kashmir',
  2: 'Himachal Pradesh',
  3: 'Punjab',
  4: 'Chandigarh',
  5: 'Uttarakhand',
  6: 'Haryana',
  7: 'Delhi',
  8: 'Rajasthan',
  9: 'Uttar Pradesh',
  10: 'Bihar',
  11: 'Sikkim',
  12: 'Arunachal Pradesh',
  13: 'Nagaland',
  14: 'Manipur',
  15: 'Mizoram',
  16: 'Tripura',
  17: 'Meghalaya',
  18: 'Assam',
  19: 'West Bengal',
  20: 'Jharkhand',
  21: 'Odisha',
  22: 'Chhattisgarh',
  23: 'Madhya Pradesh',
  24: 'Gujarat',
  25: 'Daman & Diu',
  26: 'Dadra & Nagar Haveli & Daman & Diu',
  27: 'Maharashtra',
  29: 'Karnataka',
  30: 'Goa',
  31: 'Lakshadweep',
  32: 'Kerala',
  33: 'Tamil Nadu',
  34: 'Puducherry',
  35: 'Andaman & Nicobar Islands',
  36: 'Telangana',
  37: 'Andhra Pradesh',
  38: 'Ladakh',
};

/** The territories that levy a tax of their own in place of the state's. */
const unionTerritories = [
  'andaman & nicobar islands',
  'lakshadweep',
  'daman & diu',
  'chandigarh',
  'dadra & nagar haveli & daman & diu',
  'ladakh',
];

export const StateCode = {
  getStateList: (): string[] => Object.values(stateWithCode).sort(),
  getStateName: (code: number): string | undefined => stateWithCode[code],

  /** Two digits, or an empty text for a name that is not in the list. */
  getStateCode: (name: string): string =>
    Object.entries(stateWithCode)
      .find(([, state]) => state === name)?.[0]
      .padStart(2, '0') ?? '',

  isUnionTerritory: (name?: string | null): boolean => unionTerritories.includes((name ?? '').toLowerCase()),
};
