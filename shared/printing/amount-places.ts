import { createUtilitySettings, UTILITY_SETTING_KEYS } from '../settings/utility-settings';
import type { InvoicePrintData } from './print-data';
import type { PrintSettings } from './print-settings';
import { printNumber } from './print-text';

function placesOf(amount: number | undefined, most: number): number {
  const [, decimals = ''] = printNumber(amount).toFixed(most).split('.');
  return decimals.replace(/0+$/, '').length;
}

/**
 * The job's settings, with as many decimals as the document's own figures have: the company may show fewer today, and
 * rounded they would not add up. Prices and balances can be finer than any amount of the bill, and count to the cent.
 */
export function withPlacesOf(document: InvoicePrintData, settings: PrintSettings): PrintSettings {
  const { transaction: txn, party, lineItems } = document;
  const amounts = [
    ...[txn.totalAmount, txn.cashAmount, txn.balanceAmount, txn.taxAmount, txn.discountAmount, txn.roundOffAmount],
    ...(txn.additionalCharges ?? []).map(({ amount }) => amount),
    ...lineItems.flatMap((line) => [line.totalAmount, line.discountAmount, line.taxAmount, line.additionalCess]),
  ];
  const finer = [
    ...[txn.currentBalance, txn.adjustedAmount, txn.previousBalance, party.balance],
    ...lineItems.map(({ pricePerUnit }) => pricePerUnit),
  ];
  const places = Math.max(
    createUtilitySettings(settings).getAmountDecimal(),
    ...amounts.map((amount) => placesOf(amount, 5)),
    ...finer.map((amount) => placesOf(amount, 2)),
  );
  return { ...settings, [UTILITY_SETTING_KEYS.amountDecimal]: String(places) };
}
