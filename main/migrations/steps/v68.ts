import { exec } from '../helpers';
import { createUserTables } from '../initial-schema/users';
import { step } from '../step';

const authoredTables = ['kb_names', 'kb_items', 'kb_transactions', 'loan_accounts', 'loan_transactions'];

/** Users with their roles and rights, and who wrote what. */
export const V68Migration1752000000068 = step(68, (db) => {
  for (const table of authoredTables) {
    exec(db, `alter table ${table} add column created_by integer default null references urp_users(user_id)`);
    exec(db, `alter table ${table} add column updated_by integer default null references urp_users(user_id)`);
  }
  createUserTables(db);
});
