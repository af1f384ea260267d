import type { SettingReader } from '../../settings/stored-settings';
import type { InvoicePrintData } from '../print-data';
import type { V8ThermalText } from './v8-thermal-text';

/** One copy of a receipt while its sections write it. */
export interface ReceiptCopy {
  document: InvoicePrintData;
  get: SettingReader;
  txnType: number;
  /** What the state's share of a tax is called where the firm is. */
  stateTaxText: string;
  /** Theme 1 prints amounts as they were entered; theme 2 spreads the bill's discount and tax over the items. */
  theme: 1 | 2;
  /** The part of each line that the bill's discount takes. */
  discountShare: number;
  /** The tax on the whole bill, in percent. */
  billTax: number;
  printAmounts: boolean;
  out: V8ThermalText;
}
