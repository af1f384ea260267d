import { addPaid, addShop, BANK, CASH, CHEQUE, chequeOf, OTHER_BANK } from '@main/testing/money';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import type { BankAccountInput, BankEntryInput } from '@shared/ipc/operations/cash-bank';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { registerCashBankIpcHandlers } from '.';

beforeAll(registerCashBankIpcHandlers);
const company = openCompanyForTests();
beforeEach(() => addShop(company()));

const refused = (error: string) => ({ success: false, error });
const LONG = 'x'.repeat(31);

describe('a bank account', () => {
  const account = (fields: Partial<BankAccountInput>) => ({ accountName: 'New', openingBalance: 0, ...fields });

  it('is saved trimmed, listed by name, and keeps its opening date unless another is sent', async () => {
    const fields = { accountName: ' cash ', branchCode: 'abc1', openingBalance: -50, openingDate: '2024-02-03' };
    expect(await ask('BANK_ACCOUNT_SAVE', account(fields))).toEqual({ success: true, id: 5 });
    const saved = await ask('BANK_ACCOUNT_GET_BY_ID', 5);
    expect(saved).toMatchObject({ accountName: 'cash', branchCode: 'ABC1', bankName: '', currentBalance: -50 });
    expect(saved?.openingDate).toMatch(/^2024-02-03 \d\d:\d\d:\d\d$/);

    await ask('BANK_ACCOUNT_UPDATE', 5, account({ accountName: 'daily' }));
    const list = await ask('BANK_ACCOUNT_GET_LIST');
    expect(list.map(({ accountName }) => accountName)).toEqual(['City Bank', 'daily', 'Farm Bank']);
    expect(list[1]).toMatchObject({ openingDate: saved?.openingDate, branchCode: '', canDelete: true });
    expect(await ask('BANK_ACCOUNT_GET_BY_ID', CASH)).toBeNull();

    const stamp = '2024-02-03 00:00:01';
    company().run('UPDATE kb_paymentTypes SET paymentType_opening_date = ? WHERE paymentType_id = 5', stamp);
    await ask('BANK_ACCOUNT_UPDATE', 5, account({ openingDate: '2024-02-03' }));
    expect(await ask('BANK_ACCOUNT_GET_BY_ID', 5)).toMatchObject({ openingDate: stamp });
  });

  it.each<[Partial<BankAccountInput>, string]>([
    [{ accountName: ' ' }, 'Account Display Name Cannot Be Empty'],
    [{ printOnInvoices: true }, 'Account Number Cannot Be Empty'],
    [{ raastId: LONG, bankName: LONG }, 'Bank Name can be at most 30 characters.'],
    [{ accountName: 'Cheque' }, ErrorCode.ERROR_BANK_DISPLAY_NAME_EXIST],
    [{ openingDate: '2024-02-30' }, ErrorCode.ERROR_NEW_BANK_INFO_FAILED],
  ])('with %j is refused', async (fields, error) => {
    expect(await ask('BANK_ACCOUNT_SAVE', account(fields))).toEqual(refused(error));
    expect(await ask('BANK_ACCOUNT_GET_LIST')).toHaveLength(2);
  });

  it('may keep an over-long text that is stored, and only a bank can be changed', async () => {
    company().run('UPDATE kb_paymentTypes SET paymentType_bankName = ? WHERE paymentType_id = ?', LONG, BANK);
    expect(await ask('BANK_ACCOUNT_UPDATE', BANK, account({ bankName: LONG }))).toEqual({ success: true, id: BANK });
    expect(await ask('BANK_ACCOUNT_UPDATE', BANK, account({ bankName: `${LONG}y` }))).toMatchObject({ success: false });
    expect(await ask('BANK_ACCOUNT_UPDATE', CASH, account({}))).toEqual(refused(ErrorCode.ERROR_BANK_LOAD_FAILED));
  });

  it('is printed by the firms that chose it, and a firm prints one bank', async () => {
    company().run("INSERT INTO kb_firms (firm_id, firm_name) VALUES (2, 'Second')");
    const print = async (id: number, printOnInvoices?: boolean, printFirmIds?: number[]) => {
      const fields = { accountName: `Bank ${id}`, accountNumber: '1', printOnInvoices, printFirmIds };
      await ask('BANK_ACCOUNT_UPDATE', id, account(fields));
      return (await ask('BANK_ACCOUNT_GET_LIST')).map((bank) => bank.printFirmIds);
    };
    expect(await print(BANK, true, [2])).toEqual([[1], []]);
    company().run(
      "INSERT OR REPLACE INTO kb_settings (setting_key, setting_value) VALUES ('BORVIK.MULTIFIRMENABLED', '1')",
    );
    expect(await print(OTHER_BANK, true, [2])).toEqual([[1], [2]]);
    expect(await print(BANK)).toEqual([[1], [2]]);
    expect(await print(BANK, false)).toEqual([[], [2]]);
    expect(await print(BANK, true)).toEqual([[1, 2], []]);
    expect(await ask('BANK_ACCOUNT_DELETE', BANK)).toEqual({ success: true });
  });

  it.each<[string, () => unknown]>([
    ['a transaction', () => addPaid(company(), 27, 0, BANK)],
    [
      'a transfer to it',
      () => ask('BANK_TRANSFER_CREATE', { fromBankId: OTHER_BANK, toBankId: BANK, amount: 1, date: '2024-03-01' }),
    ],
    [
      'a cheque',
      () => {
        const chequeId = chequeOf(company(), addPaid(company(), 1, 5, CHEQUE));
        company().run('UPDATE kb_cheque_status SET transferred_To_Account = ? WHERE cheque_id = ?', BANK, chequeId);
      },
    ],
  ])('stays while %s names it', async (_what, use) => {
    await use();
    expect(await ask('BANK_ACCOUNT_DELETE', BANK)).toEqual(refused(ErrorCode.ERROR_BANK_USED_IN_TRANSACTION));
    expect(await ask('BANK_ACCOUNT_GET_BY_ID', BANK)).toMatchObject({ canDelete: false });
  });

  it('that is fixed or gone cannot be deleted', async () => {
    expect(await ask('BANK_ACCOUNT_DELETE', CHEQUE)).toEqual(
      refused('The Cash and Cheque accounts cannot be deleted.'),
    );
    expect(await ask('BANK_ACCOUNT_DELETE', 99)).toEqual(refused('Account not found.'));
  });
});

describe('a bank entry', () => {
  const entry = { bankId: BANK, type: 17, amount: 100, date: '2024-03-05T10:20' } as const;
  const update = (fields: Partial<BankEntryInput>, id = 1) =>
    ask('BANK_ADJUSTMENT_UPDATE', { ...entry, id, ...fields });
  const pictures = () => company().all('SELECT image_id FROM kb_images');
  const [PNG, JPEG] = ['data:image/png;base64,iVBORw==', 'data:image/jpeg;base64,/9j/'];

  it('may turn from an increase into a reduction and move to another bank, but keeps its kind', async () => {
    await ask('BANK_ADJUSTMENT_SAVE', entry);
    expect(await update({ type: 18, bankId: OTHER_BANK, description: ' fee ' })).toEqual({ success: true, id: 1 });
    expect(await ask('BANK_TRANSACTIONS_GET_LIST', OTHER_BANK)).toMatchObject([
      { date: '2024-03-05', name: 'fee', cashAmount: -100 },
    ]);
    expect(await update({ type: 14 })).toEqual(
      refused('A bank adjustment entry can only switch between increase and reduce balance'),
    );
    await ask('BANK_ADJUSTMENT_SAVE', { ...entry, type: 14 });
    expect(await update({ type: 15 }, 2)).toEqual(refused('A cash to bank transfer stays a cash to bank transfer'));
    expect(await update({}, 99)).toEqual(refused('This entry no longer exists'));
  });

  it.each([
    [{ toBankId: BANK }, 'Both accounts cannot be same'],
    [{ toBankId: CHEQUE }, ErrorCode.ERROR_BANK_ADJ_INVALID_ACCOUNT],
    [{ fromBankId: CASH }, ErrorCode.ERROR_BANK_ADJ_INVALID_ACCOUNT],
    [{ date: '2024-02-30' }, ErrorCode.ERROR_NEW_BANK_ADJUSTMENT_FAILED],
  ])('with %j is refused and leaves no picture', async (fields, error) => {
    const transfer = { ...entry, fromBankId: BANK, toBankId: OTHER_BANK, image: PNG, ...fields };
    expect(await ask('BANK_TRANSFER_CREATE', transfer)).toEqual(refused(error));
    expect(pictures()).toEqual([]);
  });

  it('keeps, replaces and drops its picture, and takes it along when it is deleted', async () => {
    await ask('BANK_ADJUSTMENT_SAVE', { ...entry, image: PNG });
    for (const [image, shown] of [
      [undefined, PNG],
      [JPEG, JPEG],
      ['', null],
      [PNG, PNG],
    ]) {
      await update({ image });
      expect(await ask('BANK_ADJUSTMENT_GET_IMAGE', 1)).toBe(shown);
      expect(pictures()).toHaveLength(shown ? 1 : 0);
    }
    expect(await ask('BANK_ADJUSTMENT_DELETE', 1)).toEqual({ success: true, id: 1 });
    expect(pictures()).toEqual([]);
    expect(await ask('BANK_ADJUSTMENT_DELETE', 1)).toEqual(refused(ErrorCode.ERROR_BANK_ADJ_DELETE_FAILED));
  });
});
