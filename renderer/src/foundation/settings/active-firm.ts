import { readStored } from '@renderer/local-storage';

export const ACTIVE_FIRM_KEY = 'borvik_active_firm_id';

/** The firm that the user has chosen to work on in this window. */
export const storedActiveFirmId = (): number => Number(readStored(ACTIVE_FIRM_KEY)) || 1;
