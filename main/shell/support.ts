/** The distributor's support numbers, set for each distribution. The defaults are unassigned numbers. */
export const SUPPORT_PHONE = '+44 7700 900000';
export const SUPPORT_WHATSAPP = '+44 7700 900000';
