import { ignoredArgs } from './argument-list';

export const syncSchemas = {
  SYNC_GET_STATUS: ignoredArgs,
  SYNC_START: ignoredArgs,
  SYNC_FORCE_FULL: ignoredArgs,
  SYNC_TRIGGER: ignoredArgs,
};
