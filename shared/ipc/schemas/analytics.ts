import { args } from './argument-list';
import { looseObj } from './common';

export const analyticsSchemas = {
  ANALYTICS_TRACK_EVENT: args(looseObj),
};
