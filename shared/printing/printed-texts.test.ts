import { afterEach, describe, expect, it, vi } from 'vitest';
import { CurrencyHelper } from './amount-in-words';
import { bankDetailLines, bankShareText, paymentQrText } from './bank-details';
import { partyTaxPrint } from './party-tax';
import { type PaymentOfDocument, paymentModeText } from './payment-mode';
import { qrSvg, safeImageSrc } from './pictures';
import { withPrintContext } from './print-context';
import { itemDateText } from './print-text';
import { SAMPLE_PICTURE } from './testing/sample-documents';

afterEach(() => void vi.unstubAllEnvs());

it.each<[amount: number, symbol: string, mode: string, words: string, country?: string]>([
  [1250.5, 'rs.', '0', 'One Thousand Two Hundred Fifty Rupees and Fifty Paisa only'],
  [10_100_020, '₨', '2', 'One Crore One Lakh Twenty Rupees only'],
  [10_100_020, '$', '1', 'Ten Million One Hundred Thousand Twenty Dollars only'],
  [123e11, 'SAR', '0', 'One Hundred Twenty Three Kharab Riyals only'],
  [-0.5, 'AED', '0', 'Negative Zero Dirhams and Fifty Fils only'],
  [2.125, 'Rs.', '0', 'Two Rupees and Thirteen Paisa only'],
  [5.996, 'Rs.', '0', 'Six Rupees only'],
  [265.21, '₹', '0', 'Two Hundred Sixty Five Rupees and Twenty One Paisa only', 'IN'],
  [3.335, 'KWD', '0', 'Three Dinars and Three Hundred Thirty Five Fils only', 'KW'],
  [12.05, 'CFA', '0', 'Twelve CFA Francs and 05/100 only', 'SN'],
  [12.5, '$', '0', 'Twelve Pesos and Fifty Centavos only', 'mx'],
  [12.5, '¥', '0', 'Twelve Yen and 50/100 only', 'JP'],
  [12.5, '¥', '0', 'Twelve ¥ and 50/100 only'],
  [12.05, '', '0', 'Twelve decimal Zero Five only'],
  [0.0004, 'Rs.', '0', 'Zero'],
  [Number.NaN, 'Rs.', '0', ''],
])('spells %d in %s on scale %s as "%s"', (amount, symbol, mode, words, country = '') => {
  const settings = {
    'BORVIK.SETTINGUSERCOUNTRY': country,
    'BORVIK.CURRENCYSYMBOL': symbol,
    'BORVIK.AMOUNTINWORDFORMAT': mode,
    'BORVIK.AMOUNTDECIMALNUMBER': '3',
  };
  expect(withPrintContext({ settings }, () => CurrencyHelper.getAmountInWords(amount))).toBe(words);
});

it('prints the local day of a time stamp, not its day in UTC', () => {
  vi.stubEnv('TZ', 'Asia/Karachi');
  expect(itemDateText('2025-03-31T19:00:00.000Z', '1')).toBe('01/04/2025');
  expect(['2025-03-31T19:00:00.000Z', 'soon', undefined].map((iso) => itemDateText(iso, '2'))).toEqual([
    ...['04/2025', 'soon', ''],
  ]);
});

it('lets no other address than a picture of its own onto a page', () => {
  const head = 'data:image/png;base64,';
  const others = [
    head,
    `${head}AA" onload="x`,
    `${head}AA\n`,
    'data:image/svg+xml;base64,AA',
    'https://a.example/b.png',
  ];
  expect(others.filter(safeImageSrc)).toEqual([]);
  expect(safeImageSrc(SAMPLE_PICTURE)).toBe(SAMPLE_PICTURE);
  expect(qrSvg('x'.repeat(5000))).toBe('');
});

describe('a bank account', () => {
  const iban = 'PK36SCBL0000001123456702';
  const names = { accountHolderName: ' Noor ', bankName: 'Bank' };
  const captions = { accountTitle: 'T', bankName: 'B', iban: 'I', branchCode: 'C', accountNumber: 'N' };

  it.each([
    [
      { accountNumber: 'pk36-scbl 0000001123456702', raastId: '0300' },
      `IBAN: ${iban}`,
      '\nI: PK36 SCBL 0000 0011 2345 6702',
    ],
    [{ accountNumber: '77', branchCode: iban }, `IBAN: ${iban}`, '\nI: PK36 SCBL 0000 0011 2345 6702\nN: 77'],
    [{ accountNumber: '77', raastId: '0300' }, 'RAAST ID: 0300', '\nN: 77'],
    [{ accountNumber: 'PK361234567890' }, 'Account No.: PK361234567890', '\nN: PK361234567890'],
    [{ branchCode: '9' }, null, '\nC: 9'],
  ])('with %j is paid to by %j', (numbers, payTo, shared) => {
    const account = { ...names, ...numbers };
    expect(paymentQrText(account)).toBe(payTo && `Account Title: Noor\nBank Name: Bank\n${payTo}`);
    expect(bankShareText(account, captions)).toBe(`T: Noor\nB: Bank${shared}`);
  });

  it('stands only on documents that ask for money', () => {
    expect(bankDetailLines(names, 1)).toEqual(['Bank Name: Bank', 'Account Holder Name: Noor']);
    expect([2, 3, 30].flatMap((type) => bankDetailLines(names, type))).toEqual([]);
  });
});

it.each<[Partial<PaymentOfDocument>, string | null]>([
  [{ currentBalance: 1000 }, 'Credit'],
  [{ currentBalance: 400, paymentReference: ' R-7 ' }, 'Cash (R-7)'],
  [{ currentBalance: 400, adjustedAmount: 600 }, 'Credit'],
  [{ cashAmount: 5 }, 'Cash'],
  [{ txnType: 3, currentBalance: 0 }, 'Credit'],
  [{ cashAmount: 5, paymentTypeName: ' ' }, null],
  [{ txnType: 27, cashAmount: 5 }, null],
])('a document of 1,000 with %j was paid by %s', (payment, mode) => {
  expect(paymentModeText({ txnType: 1, totalAmount: 1000, paymentTypeName: 'Cash', ...payment })).toBe(mode);
});

it('prints the tax number of a party that the company’s kind of tax calls for', () => {
  const party = { tinOn: true, gstOn: false, tin: ' 12 ', gstin: ' ' };
  expect(partyTaxPrint({ ...party, country: 'AE-DU' })).toEqual({ label: 'TRN', value: '12' });
  expect(partyTaxPrint({ ...party, gstOn: true, gstin: '27A' })).toEqual({ label: 'STRN', value: '27A' });
  expect([partyTaxPrint({ ...party, gstOn: true }), partyTaxPrint({ ...party, tinOn: false })]).toEqual([null, null]);
});
