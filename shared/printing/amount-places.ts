import { createUtilitySettings, UTILITY_SETTING_KEYS } from '../settings/utility-settings';
import type { InvoicePrintData } from './print-data';
import type { PrintSettings } from './print-settings';
import { printNumber } from './print-text';

/** The most decimals that an amount or a quantity can be stored with. */
const FINEST = 5;

function placesOf(figure: number | undefined, most = FINEST): number {
  const [, decimals = ''] = printNumber(figure).toFixed(most).split('.');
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
  const quantities = lineItems.flatMap((line) => [line.quantity, line.freeQuantity, line.count]);
  const today = createUtilitySettings(settings);
  const amountPlaces = Math.max(
    today.getAmountDecimal(),
    ...amounts.map((amount) => placesOf(amount)),
    ...finer.map((amount) => placesOf(amount, 2)),
  );
  const quantityPlaces = Math.max(today.getQuantityDecimal(), ...quantities.map((quantity) => placesOf(quantity)));
  return {
    ...settings,
    [UTILITY_SETTING_KEYS.amountDecimal]: String(amountPlaces),
    [UTILITY_SETTING_KEYS.quantityDecimal]: String(quantityPlaces),
  };
}
