/*
 * Builds file pickers that differ in title and file type; the given type comes first among the
 * filters, before the one for all files.
 */
import type { FileType } from '@desktop/types';
import { getDesktop } from '@main/desktop';

const choose = (type: FileType) => (title: string) =>
  getDesktop().chooseFile({
    title,
    buttonLabel: 'Select',
    filters: [type, { name: 'All files', extensions: ['*'] }],
  });

export const chooseCompanyFile = choose({ name: 'Borvik company file', extensions: ['vkf', 'sqlite', 'db'] });
export const chooseBackupFile = choose({
  name: 'Borvik backup',
  extensions: ['vkb', 'zip', 'vkf', 'sqlite', 'db'],
});
