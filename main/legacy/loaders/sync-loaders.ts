import { getRequiredDataSource, type Row, type SqliteConnection } from '@main/db/data-source';
import { TaxRatesRepository } from '@main/repositories/settings/tax-rates';
import { NameType } from '@shared/vocabulary/statuses';
import { ifOpen } from '../operations';

/** Whole small tables, read without waiting. A record holds its row's columns beside its own fields and getters. */

export type NameObject = ReturnType<typeof nameObject>;
export type PartyGroupObject = ReturnType<typeof partyGroupObject>;
export type CategoryObject = ReturnType<typeof categoryObject>;
export type LoanAccountObject = ReturnType<typeof loanAccountObject>;
export type PaymentTypeObject = ReturnType<typeof paymentTypeObject>;
export type TaxCodeObject = ReturnType<typeof taxCodeObject>;

export const requiredRawConnection = (): SqliteConnection => getRequiredDataSource().db;
export const optionalRawConnection = (): SqliteConnection | undefined => ifOpen()?.db;

const nullableString = (value: unknown): string | null => (value === null ? null : String(value));
const nullableNumber = (value: unknown): number | null => (value === null ? null : Number(value));

const rowsOf = (sql: string, ...values: unknown[]): Row[] => ifOpen()?.all(sql, ...values) ?? [];

const withColumns = <Members>(row: Row, members: Members): Row & Members => ({ ...row, ...members });

const byId = <Item>(items: Item[], idOf: (item: Item) => number) => new Map(items.map((item) => [idOf(item), item]));

function nameObject(row: Row) {
  const [id, fullName, groupId] = [Number(row.name_id), String(row.full_name ?? ''), nullableNumber(row.name_group_id)];
  return withColumns(row, {
    id,
    nameId: id,
    fullName,
    groupId,
    getId: () => id,
    getNameId: () => id,
    getFullName: () => fullName,
    getEmail: () => nullableString(row.email),
    getPhoneNumber: () => nullableString(row.phone_number),
    getAmount: () => nullableNumber(row.amount),
    getAddress: () => nullableString(row.address),
    getNameType: () => nullableNumber(row.name_type),
    getGroupId: () => groupId,
  });
}

function partyGroupObject(row: Row) {
  const [groupId, groupName] = [Number(row.party_group_id), String(row.party_group_name ?? '')];
  return withColumns(row, { groupId, groupName, getGroupId: () => groupId, getGroupName: () => groupName });
}

function categoryObject(row: Row) {
  const [categoryId, categoryName] = [Number(row.item_category_id), String(row.item_category_name ?? '')];
  return withColumns(row, {
    categoryId,
    categoryName,
    getCategoryId: () => categoryId,
    getCategoryName: () => categoryName,
  });
}

function loanAccountObject(row: Row) {
  const [accountId, firmId, accountName] = [
    Number(row.loan_account_id),
    Number(row.firm_id),
    String(row.loan_account_name),
  ];
  return withColumns(row, {
    accountId,
    firmId,
    accountName,
    getLoanAccountId: () => accountId,
    getLoanAccName: () => accountName,
    getFirmId: () => firmId,
  });
}

function paymentTypeObject(row: Row) {
  const [id, name] = [Number(row.paymentType_id), String(row.paymentType_name ?? '')];
  const balance = Number(row.paymentType_opening_balance);
  return withColumns(row, {
    id,
    name,
    balance,
    getId: () => id,
    getName: () => name,
    getCurrentBalance: () => balance,
  });
}

function taxCodeObject(row: Row, memberIds: number[]) {
  return {
    getTaxCodeId: () => Number(row.tax_code_id),
    getTaxCodeName: () => String(row.tax_code_name ?? ''),
    getTaxRate: () => nullableNumber(row.tax_rate),
    getTaxRateType: () => nullableNumber(row.tax_rate_type),
    getTaxType: () => nullableNumber(row.tax_code_type),
    getTaxCodeMap: () => memberIds,
  };
}

/** The query selects whole rows of `kb_names`. */
export const loadNamesOfTypeSync = (query: string, ...values: unknown[]): NameObject[] =>
  rowsOf(query, ...values).map(nameObject);

const namesOfType = (type: number) => (): NameObject[] =>
  loadNamesOfTypeSync('SELECT * FROM kb_names WHERE name_type = ? ORDER BY name_id', type);

export const LoadAllNamesSync = namesOfType(NameType.NAME_TYPE_PARTY);
export const LoadAllExpenseSync = namesOfType(NameType.NAME_TYPE_EXPENSE);
export const LoadAllIncomeSync = namesOfType(NameType.NAME_TYPE_INCOME);

export const loadAllPartyGroupsSync = (): Map<number, PartyGroupObject> =>
  byId(rowsOf('SELECT * FROM kb_party_groups ORDER BY party_group_id').map(partyGroupObject), (group) => group.groupId);

export const loadAllCategoriesSync = (): Map<number, CategoryObject> =>
  byId(
    rowsOf('SELECT * FROM kb_item_categories ORDER BY item_category_id').map(categoryObject),
    (category) => category.categoryId,
  );

export const loadAllLoanAccountsSync = (): Map<number, LoanAccountObject> =>
  byId(
    rowsOf('SELECT * FROM loan_accounts ORDER BY loan_account_id').map(loanAccountObject),
    (account) => account.accountId,
  );

/** A list cannot be indexed by place and by id at once: `byId` holds the same records. */
export function LoadAllPaymentTypeSync(): PaymentTypeObject[] & { byId: Map<number, PaymentTypeObject> } {
  const accounts = rowsOf('SELECT * FROM kb_paymentTypes ORDER BY paymentType_id').map(paymentTypeObject);
  return Object.assign(accounts, { byId: byId(accounts, (account) => account.id) });
}

/** By name, each in a list of its own. */
export function getListOfTaxSync(): Map<string, [TaxCodeObject]> {
  const db = getRequiredDataSource();
  const members = TaxRatesRepository.mappings(db);
  return new Map(
    db.all('SELECT * FROM kb_tax_code ORDER BY tax_code_id').map((row) => {
      const memberIds = members.filter(({ groupId }) => groupId === row.tax_code_id).map(({ codeId }) => codeId);
      const code = taxCodeObject(row, memberIds);
      return [code.getTaxCodeName(), [code]];
    }),
  );
}

export const getAllLoanAccounts = async (firmId?: number | null): Promise<Row[]> =>
  getRequiredDataSource().all('SELECT * FROM loan_accounts WHERE firm_id = ifnull(?, firm_id)', firmId || null);
