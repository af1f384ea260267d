import { z } from 'zod';
import { text } from '../../value-schemas';
import { args, ignoredArgs } from './argument-list';

/** The name under which a company is listed. */
const listedName = text(1, 1024);
const newName = text(1, 256);

export const companiesSchemas = {
  COMPANY_LIST: ignoredArgs,
  COMPANY_VERSION: ignoredArgs,
  COMPANY_OPEN: args(z.object({ name: listedName })),
  COMPANY_CREATE: args(z.object({ name: newName, phone: text(40).optional(), email: text(256).optional() })),
  COMPANY_OPEN_FILE: ignoredArgs,
  COMPANY_RENAME: args(z.object({ oldName: listedName, newName })),
  COMPANY_DELETE: args(z.object({ name: listedName, passcode: text(200).optional() })),
  COMPANY_RESTORE_BACKUP: ignoredArgs,
  COMPANY_V8_IMPORT_STATUS: ignoredArgs,
  COMPANY_V8_IMPORT_COPY: args(z.object({ names: z.array(text(1024)).max(1000).optional() }).optional()),
  COMPANY_V8_IMPORT_DISMISS: ignoredArgs,
};
