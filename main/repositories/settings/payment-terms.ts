/*
 * Reads the payment terms, ordered by their days and then by id.
 */
import type { DataSource } from '@main/db/data-source';
import type { PaymentTerm } from '@shared/ipc/operations/prefixes';

/**
 * SQLite answers the comparison with 0 or 1, and a missing flag counts as 0; the map makes it a
 * boolean.
 */
export const getPaymentTerms = (db: DataSource): PaymentTerm[] =>
  db
    .all<Omit<PaymentTerm, 'isDefault'> & { isDefault: 0 | 1 }>(
      `SELECT payment_term_id AS id, coalesce(term_name, '') AS name, coalesce(term_days, 0) AS days,
         coalesce(is_default, 0) = 1 AS isDefault
       FROM kb_payment_terms ORDER BY term_days, payment_term_id`,
    )
    .map((term) => ({ ...term, isDefault: term.isDefault === 1 }));
