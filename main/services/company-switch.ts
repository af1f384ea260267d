import { getDataSource, setDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';

/** Closes the open company; until the program starts again there is none. */
export async function closeLiveDatabase(): Promise<void> {
  try {
    getDataSource()?.destroy();
  } catch (error) {
    logger.error(error);
  }
  setDataSource(undefined);
}
