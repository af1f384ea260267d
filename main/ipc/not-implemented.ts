import { logger } from '@main/logger';
import type { NotImplementedReply } from '@shared/ipc/answers';

export function notImplemented(channel: string): NotImplementedReply {
  logger.warn(`IPC channel '${channel}' invoked but not implemented yet`);
  return {
    error: 'NOT_IMPLEMENTED',
    channel,
    message: `IPC channel '${channel}' is not implemented yet (port in progress)`,
  };
}
