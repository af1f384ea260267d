import { logger } from '@main/logger';

/** Values that a window has announced but not yet saved. */
interface PendingWrites {
  count(): number;
  write(): Promise<void>;
}

let pending: PendingWrites | undefined;

export function setPendingWrites(keeper: PendingWrites | undefined): void {
  pending = keeper;
}

export const pendingWriteCount = (): number => pending?.count() ?? 0;

/** Writes what is pending, and waits no longer than the limit for it. */
export async function flushPendingWritesWithin(limitMs = 2000): Promise<void> {
  if (!pending || pendingWriteCount() === 0) return;
  let timer: NodeJS.Timeout | undefined;
  const limit = new Promise<void>((resolve) => {
    timer = setTimeout(resolve, limitMs);
  });
  const written = pending.write().catch((error) => {
    logger.error('Could not write the pending settings');
    logger.error(error);
  });
  await Promise.race([written, limit]);
  clearTimeout(timer);
}
