/** The kinds of tax rates, and what a row of the tax codes is. */
export const TaxCodeConstants = {
  SGST: 1,
  CGST: 2,
  IGST: 3,
  OTHER: 4,
  CESS: 5,
  Exempted: 6,
  STATE_SPECIFIC_CESS: 7,

  taxRate: 0,
  taxGroup: 1,
} as const;
