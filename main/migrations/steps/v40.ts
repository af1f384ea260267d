/*
 * Adds message settings for transaction types 27 and 28, gives six types a transport field, and
 * puts a line break into stored headers. The rows are keyed by type and field number, and field 11
 * is the header that the loop at the end rewrites.
 */
import { exec, insertRows } from '../helpers';
import { step } from '../step';

const TRANSPORT_TYPES = [1, 2, 21, 23, 24, 28];

/**
 * Greeting and title are kept apart because the loop needs them joined in two ways. Types 27 and
 * 28 are absent, as their headers are inserted with the line break already in place.
 */
const headers = [
  [1, 'Thanks for your purchase with us!!', 'Purchase Details:'],
  [2, 'We have made a purchase with you.', 'Purchase Details:'],
  [3, 'Thanks for making a payment to us!!', 'Payment Details:'],
  [4, 'We have made a payment to you.', 'Payment Details:'],
  [21, 'We have made a credit note to you.', 'Return Details:'],
  [23, 'We have created a debit note to you.', 'Return Details:'],
  [24, 'Thanks for placing order with us.', 'Order Details:'],
] as const;

/** The messages of estimates and purchase orders, and headers on two lines. */
export const V40Migration1752000000040 = step(40, (db) => {
  insertRows(
    db,
    'kb_txn_message_config',
    ['txn_type', 'txn_field_id', 'txn_field_name', 'txn_field_value'],
    [
      [27, 1, 'Date', '0'],
      [27, 2, 'Estimate No.', '0'],
      [27, 3, 'Description', '0'],
      [27, 4, 'Amount', '1'],
      [27, 8, 'Item Details', '0'],
      [27, 11, 'Header', 'Thanks for your query!!\nEstimate Details:'],
      [27, 12, 'Footer', ''],
      [28, 1, 'Date', '0'],
      [28, 2, 'Order No.', '0'],
      [28, 3, 'Description', '0'],
      [28, 4, 'Amount', '1'],
      [28, 5, 'Paid', '1'],
      [28, 6, 'Balance', '1'],
      [28, 7, 'Total Balance', '1'],
      [28, 8, 'Item Details', '0'],
      [28, 9, 'Payment mode', '0'],
      [28, 13, 'Due Date', '0'],
      [28, 11, 'Header', 'We have placed an order with you.\nOrder Details:'],
      [28, 12, 'Footer', ''],
      ...TRANSPORT_TYPES.map((type) => [type, 14, 'Transportation Detail', '0']),
    ],
  );
  // Looks for the two parts run together, as in "...with us!!Purchase Details:", and puts a
  // newline between them. A header the user has reworded does not contain that text and stays as
  // it is, and so does one that already has the break.
  for (const [type, greeting, title] of headers) {
    exec(
      db,
      `update kb_txn_message_config set txn_field_value = replace(txn_field_value, ?, ?)
      where txn_type = ? and txn_field_id = 11`,
      `${greeting}${title}`,
      `${greeting}\n${title}`,
      type,
    );
  }
});
