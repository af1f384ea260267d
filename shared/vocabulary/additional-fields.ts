/** The fields that a company adds to its records. */
export const UDFFieldsConstant = {
  FIELD_TYPE_FIRM: 1,
  FIELD_TYPE_PARTY: 2,
  FIELD_TYPE_TRANSACTION: 3,
  /** Any other data type is text. */
  DATA_TYPE_DATE: 1,
  /** The slots for each type of transaction of a firm, and those of the firm itself. */
  TOTAL_EXTRA_FIELDS: 4,
  TOTAL_FIRM_EXTRA_FIELDS: 2,
  /** The slot that holds the date. */
  FIELD_FOR_DATE: 4,
} as const;
