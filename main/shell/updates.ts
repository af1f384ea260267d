import { existsSync } from 'node:fs';
import { getResourcePath, isPackaged } from '@main/app-folders';
import { logger } from '@main/logger';
import type { UpdateService } from './update-service';

interface UpdateDeps {
  isPackaged: boolean;
  /** Names where updates come from and whose signature they must carry. */
  configFile: string;
  loadService(configFile: string): Promise<UpdateService>;
}

let service: UpdateService | undefined;

/** The update service is loaded when it is first needed. */
const realUpdateDeps = (): UpdateDeps => ({
  isPackaged: isPackaged(),
  configFile: getResourcePath('app-update.yml'),
  async loadService(configFile) {
    const { createUpdateService } = await import('./update-service');
    service ??= createUpdateService(configFile);
    return service;
  },
});

const logFailure = (error: unknown) => logger.warn(`update check failed: ${error}`);

/** Starts one check for a newer version; what comes of it is only logged. */
export async function checkForUpdates(deps = realUpdateDeps()): Promise<'unavailable' | 'checking' | 'failed'> {
  if (!deps.isPackaged || !existsSync(deps.configFile)) return 'unavailable';
  try {
    const updates = await deps.loadService(deps.configFile);
    updates.check().catch(logFailure);
    return 'checking';
  } catch (error) {
    logFailure(error);
    return 'failed';
  }
}

/** Called when the program ends. */
export const installDownloadedUpdate = (): void => service?.install();
