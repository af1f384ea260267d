import { z } from 'zod';
import { args, ignoredArgs } from './argument-list';
import { id } from './common';

export const verifyDataSchemas = {
  DATA_VERIFY: ignoredArgs,
  DATA_VERIFY_FIX: args(z.array(id).max(100_000), z.array(id).max(100_000)),
};
