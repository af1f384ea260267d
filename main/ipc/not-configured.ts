import type { NotConfiguredReply } from '@shared/ipc/answers';

export const notConfigured = (message: string): NotConfiguredReply => ({
  success: false,
  error: 'NOT_CONFIGURED',
  message,
});
