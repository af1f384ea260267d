import { orZero } from '@main/db/sql';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/** What was paid with a transaction and what was left unpaid. */
export const TXN_TOTAL = `(${orZero('txn_cash_amount')} + ${orZero('txn_balance_amount')})`;

/** The same, but of a payment all that it settles: its amount and its discount. */
export const SETTLED_TOTAL = `iif(txn_type IN (${Type.TXN_TYPE_CASHIN}, ${Type.TXN_TYPE_CASHOUT}),
  ${orZero('txn_cash_amount')} + ${orZero('txn_discount_amount')}, ${TXN_TOTAL})`;

/** The sum of a figure over the lines of a transaction. */
export const lineSum = (figure: string): string =>
  `(SELECT total(${figure}) FROM kb_lineitems WHERE lineitem_txn_id = txn_id)`;

/** The tax of a line with its cess. */
export const LINE_TAX = `(${orZero('lineitem_tax_amount')} + ${orZero('lineitem_additional_cess')})`;

/** Other income mostly keeps its category where other transactions keep their party. */
export const INCOME_CATEGORY_ID = 'iif(txn_category_id > 0, txn_category_id, txn_name_id)';

export const orEmpty = (column: string): string => `ifnull(${column}, '')`;

/** The joins that `PREFIX`, `FULL_REF_NUMBER` and `party.full_name` need. */
export const JOIN_PREFIX = 'LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id';
export const JOIN_PARTY = 'LEFT JOIN kb_names AS party ON party.name_id = txn_name_id';

/** Old transactions carry their prefix as a text of their own. */
export const PREFIX = "coalesce(nullif(prefix_value, ''), txn_invoice_prefix, '')";

/** Empty without a number, even where there is a prefix. */
export const FULL_REF_NUMBER = `iif(txn_ref_number_char <> '', ${PREFIX} || txn_ref_number_char, '')`;

/** The columns with which the rows of a party begin, and those of its group. */
export const NAMED_PARTY = `name_id AS id, name_id AS nameId, ${orEmpty('full_name')} AS partyName`;
export const PARTY_GROUP = `${orZero('name_group_id')} AS groupId, ${orEmpty('party_group_name')} AS groupName`;
export const JOIN_PARTY_GROUP = 'LEFT JOIN kb_party_groups ON party_group_id = name_group_id';
