import { parseInstallArg } from '@main/app-folders';
import { logger } from '@main/logger';
import { localStorageBridge } from '@main/services/local-storage';

const KEYS = { 'referral-code': 'referral_code', 'campaign-id': 'campaignId' };

/** Keeps what the installer handed over; a value that was stored once stays. */
export function storeInstallArguments(): void {
  try {
    for (const [name, key] of Object.entries(KEYS)) {
      const value = parseInstallArg(name);
      if (value && !localStorageBridge.getValue(key)) localStorageBridge.setValue(key, value);
    }
  } catch (error) {
    logger.error(error);
  }
}
