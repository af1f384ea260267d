import { ignoredArgs } from './argument-list';

export const diagnosticsSchemas = {
  DIAGNOSTICS_GET: ignoredArgs,
  SUPPORT_BUNDLE_CREATE: ignoredArgs,
};
