import { args } from './argument-list';
import { text, whole } from './common';

export const searchSchemas = {
  SEARCH_GLOBAL: args(text(5000), whole(1, 200).optional()),
};
