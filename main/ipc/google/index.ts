import { defineArea } from '../area';
import { notConfigured } from '../not-configured';

const area = defineArea({
  GOOGLE_AUTH_STATUS: () => ({ isAuthenticated: false, userEmail: '', lastDriveBackup: '' }),
  GOOGLE_DRIVE_BACKUP: () =>
    notConfigured('Google Drive integration is not configured. Please sign in to Google Drive in Settings.'),
  GOOGLE_MAIL_SEND: () => notConfigured('Gmail integration is not configured. Please authorize Gmail in Settings.'),
  GOOGLE_CONTACTS_IMPORT: () => ({
    contactsCount: 0,
    ...notConfigured('Google Contacts integration is not configured. Please sign in to Google in Settings.'),
  }),
});

export const IMPLEMENTED_GOOGLE_CHANNELS = area.channels;
export const registerGoogleIpcHandlers = area.register;
