/** Where users reach the distributor's support; set for each distribution. Until then a number that belongs to nobody. */
export const SUPPORT_PHONE = '+44 7700 900000';
export const SUPPORT_WHATSAPP = '+44 7700 900000';
