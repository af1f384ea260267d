import { type FirmOption, pickFirm } from '@renderer/foundation/settings/firms';
import {
  BANK_NAME_EMPTY,
  BANK_NUMBER_EMPTY,
  BANK_TEXT_FIELDS,
  BANK_TEXT_LABELS,
  type BankTexts,
  trimmedBankTexts,
} from '@shared/cash-bank/bank-account-texts';
import { isDay, ymd } from '@shared/format/days';
import type { BankAccountInput, BankAccountRecord } from '@shared/ipc/operations/cash-bank';
import { BANK_TEXT_MAX } from '@shared/text-limits';
import { cashText } from '../cash-texts';
import { numberText } from '../kit/entry-values';
import { showFirmPicker } from '../kit/use-firm-choice';

export interface BankAccountValues extends BankTexts {
  openingBalance: string;
  openingDate: string;
  printOnInvoices: boolean;
  printFirmIds: number[];
}

/** The firms whose invoices the form decides about. None means that the firms could not be read. */
export function firmsInScope(firms: readonly FirmOption[]): number[] {
  const scope = showFirmPicker(firms) ? firms : [pickFirm(firms)];
  return scope.flatMap((firm) => firm?.firmId ?? []);
}

export function bankAccountValues(account?: BankAccountRecord, firms: readonly FirmOption[] = []): BankAccountValues {
  const scope = firmsInScope(firms);
  const printFirmIds = account?.printFirmIds.filter((id) => scope.length === 0 || scope.includes(id)) ?? [];
  return {
    ...trimmedBankTexts(account),
    openingBalance: numberText(account?.openingBalance),
    openingDate: ymd(account?.openingDate || new Date()),
    printOnInvoices: printFirmIds.length > 0,
    printFirmIds,
  };
}

/** A text for each field that keeps the account from being saved. */
export function bankAccountErrors(
  values: BankAccountValues,
  stored?: BankAccountRecord,
): Partial<Record<keyof BankAccountValues, string>> {
  const [texts, before] = [trimmedBankTexts(values), trimmedBankTexts(stored)];
  const long = BANK_TEXT_FIELDS.filter(
    (field) => texts[field].length > BANK_TEXT_MAX && texts[field] !== before[field],
  ).map((field) => [
    field,
    cashText('bankAccounts.form.tooLong', { field: BANK_TEXT_LABELS[field], max: BANK_TEXT_MAX }),
  ]);
  return {
    ...Object.fromEntries(long),
    ...(!texts.accountName && { accountName: BANK_NAME_EMPTY }),
    ...(!isDay(values.openingDate) && { openingDate: cashText('entry.invalidDate') }),
    ...(!Number.isFinite(Number(values.openingBalance)) && {
      openingBalance: cashText('bankAccounts.form.invalidBalance'),
    }),
    ...(values.printOnInvoices && !texts.accountNumber && { accountNumber: BANK_NUMBER_EMPTY }),
  };
}

/** While the firms are unknown the request says nothing about printing, and the core keeps what it has. */
export const bankAccountInput = (values: BankAccountValues, firms: readonly FirmOption[]): BankAccountInput => ({
  ...trimmedBankTexts(values),
  openingBalance: Number(values.openingBalance),
  openingDate: values.openingDate,
  ...(firms.length > 0 && { printOnInvoices: values.printOnInvoices }),
  ...(showFirmPicker(firms) && { printFirmIds: values.printFirmIds }),
});
