import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { shareOnWhatsApp } from '@renderer/messaging/share-on-whatsapp';
import type { BankAccountRecord } from '@shared/ipc/operations/cash-bank';
import { bankShareText } from '@shared/printing/bank-details';
import { cashText } from '../cash-texts';

const DETAILS = ['bankName', 'accountNumber', 'branchCode', 'raastId', 'accountHolderName'] as const;

/** The account's details in one line. */
export function bankDetailsText(account: BankAccountRecord): string {
  const details = DETAILS.filter((field) => account[field]).map(
    (field) => `${cashText(`bankAccounts.form.${field}`)}: ${account[field]}`,
  );
  if (account.printFirmIds.length > 0) details.unshift(cashText('bankAccounts.printing'));
  return details.join(' · ') || cashText('bankAccounts.detail.noDetails');
}

export async function shareBankDetails(account: BankAccountRecord, way: 'whatsApp' | 'email'): Promise<void> {
  const text = (key: string) => cashText(`bankAccounts.share.${key}`, { name: account.accountName });
  const body = bankShareText(account, {
    accountTitle: text('accountTitle'),
    bankName: text('bankName'),
    iban: text('iban'),
    branchCode: text('branchCode'),
    accountNumber: text('accountNumber'),
  });
  if (!body.trim()) throw new Error(text('nothing'));
  if (way === 'whatsApp') await shareOnWhatsApp(null, body);
  else accepted(await borvik.db.BANK_DETAILS_EMAIL_OPEN({ subject: text('subject'), body }));
}
