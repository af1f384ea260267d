/*
 * Types the Google requests: the status call answers plain sign-in data, the other three
 * NotConfiguredReply.
 */
import type { NotConfiguredReply } from '../answers';

export interface GoogleOperations {
  GOOGLE_AUTH_STATUS(): { isAuthenticated: boolean; userEmail: string; lastDriveBackup: string };
  GOOGLE_DRIVE_BACKUP(filePath: string): NotConfiguredReply;
  GOOGLE_MAIL_SEND(mail: { to?: string; subject?: string; body?: string; attachmentPath?: string }): NotConfiguredReply;
  /**
   * The count is required even in this reply.
   */
  GOOGLE_CONTACTS_IMPORT(): NotConfiguredReply & { contactsCount: number };
}
