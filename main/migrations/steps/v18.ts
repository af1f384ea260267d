import { step } from '../step';
import { CGST, GROUP, IGST, insertTaxCodes, RATE, SGST } from './tax-codes';

/** The tax rates of 3 %. */
export const V18Migration1752000000018 = step(18, (db) =>
  insertTaxCodes(db, [
    ['CGST@1.5%', 1.5, RATE, CGST],
    ['SGST@1.5%', 1.5, RATE, SGST],
    ['GST@3%', 3, GROUP, null],
    ['IGST@3%', 3, RATE, IGST],
  ]),
);
