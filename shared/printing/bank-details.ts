import { TxnTypeConstant as T } from '../vocabulary/transaction-types';

/** The account that a firm's invoices ask to pay into. */
export interface PrintedBank {
  id: number;
  accountName: string;
  bankName: string;
  accountNumber: string;
  branchCode: string;
  accountHolderName: string;
  raastId: string;
}

type BankField = 'bankName' | 'accountNumber' | 'branchCode' | 'accountHolderName' | 'raastId';
type BankAccountTexts = { [Field in BankField]?: PrintedBank[Field] | null };

/** An IBAN that was typed as the account number or the branch code stands under `iban` alone. */
type BankIdentity = Record<Exclude<BankField, 'accountHolderName'> | 'accountTitle' | 'iban', string>;

const IBAN_SHAPE = /^[A-Z]{2}\d{2}[A-Z\d]{11,30}$/;

/** The documents that ask for money. */
const BANK_DETAIL_TXN_TYPES: readonly number[] = [
  T.TXN_TYPE_SALE,
  T.TXN_TYPE_SALE_ORDER,
  T.TXN_TYPE_ESTIMATE,
  T.TXN_TYPE_PURCHASE_RETURN,
];

const trimmed = (text: string | null | undefined): string => text?.trim() ?? '';

/** "Caption: value" for each value that is filled. */
const captioned = (rows: [caption: string, value: string | null | undefined][]): string[] =>
  rows.filter(([, value]) => trimmed(value)).map(([caption, value]) => `${caption}: ${trimmed(value)}`);

function normalizeIban(text: string | null | undefined): string | null {
  const plain = trimmed(text).replace(/[\s-]/g, '').toUpperCase();
  return IBAN_SHAPE.test(plain) ? plain : null;
}

const formatIban = (iban: string): string => iban.replace(/.{4}(?=.)/g, '$& ');

function bankIdentity(account: BankAccountTexts): BankIdentity {
  const inNumber = normalizeIban(account.accountNumber);
  const inBranch = inNumber ? null : normalizeIban(account.branchCode);
  return {
    accountTitle: trimmed(account.accountHolderName),
    bankName: trimmed(account.bankName),
    iban: inNumber ?? inBranch ?? '',
    accountNumber: inNumber ? '' : trimmed(account.accountNumber),
    branchCode: inBranch ? '' : trimmed(account.branchCode),
    raastId: trimmed(account.raastId),
  };
}

/** The lines on a document, with the values as they were typed. */
export function bankDetailLines(account: BankAccountTexts | null | undefined, txnType: number): string[] {
  if (!account || !BANK_DETAIL_TXN_TYPES.includes(txnType)) return [];
  return captioned([
    ['Bank Name', account.bankName],
    ['Bank Account No.', account.accountNumber],
    ['Branch Code', account.branchCode],
    ['Account Holder Name', account.accountHolderName],
  ]);
}

/** Null when the account has nothing to pay to. */
export function paymentQrText(account: BankAccountTexts): string | null {
  const { accountTitle, bankName, iban, raastId, accountNumber } = bankIdentity(account);
  const [payTo] = captioned([
    ['IBAN', iban],
    ['RAAST ID', raastId],
    ['Account No.', accountNumber],
  ]);
  const names = captioned([
    ['Account Title', accountTitle],
    ['Bank Name', bankName],
  ]);
  return payTo ? [...names, payTo].join('\n') : null;
}

export const paymentQrTextFor = (account: BankAccountTexts | null | undefined, txnType: number): string | null =>
  account && BANK_DETAIL_TXN_TYPES.includes(txnType) ? paymentQrText(account) : null;

const SHARED_FIELDS = ['accountTitle', 'bankName', 'iban', 'branchCode', 'accountNumber'] as const;

/** What a user sends to someone who shall pay into the account. */
export function bankShareText(
  account: BankAccountTexts,
  captions: Record<(typeof SHARED_FIELDS)[number], string>,
): string {
  const identity = bankIdentity(account);
  const shown = { ...identity, iban: formatIban(identity.iban) };
  return captioned(SHARED_FIELDS.map((field) => [captions[field], shown[field]])).join('\n');
}
