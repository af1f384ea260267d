import { asSeen } from '@shared/format/as-seen';
import { compareTexts } from '@shared/format/compare-texts';
import { NameType } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { DataLoader } from '../loaders/data-loader';
import type { NameObject } from '../loaders/sync-loaders';
import { Cached, inIdOrder } from './cached';
import { MemoryCleanup, SortHelper } from './helpers';
import { LoanAccountCache } from './loan-account-cache';
import { refreshFlags } from './refresh-flags';

type NameMap = Map<number, NameObject>;
type Sought = string | null | undefined;

const { NAME_TYPE_PARTY: PARTY, NAME_TYPE_EXPENSE: EXPENSE, NAME_TYPE_INCOME: INCOME } = NameType;

const asNameMap = (names: NameObject[]): NameMap => new Map(names.map((name) => [name.getNameId(), name]));

const cachedNames = (load: () => NameObject[]) => new Cached('nameCacheRefreshNeeded', () => asNameMap(load()));

const sortHelper = new SortHelper();

const sortedNames = (map: NameMap): string[] =>
  inIdOrder(map)
    .map((name) => name.getFullName())
    .sort(sortHelper.sort());

const isInGroup = (name: NameObject, groupId: number | string): boolean =>
  Number(name.getGroupId()) === Number(groupId);

let shared: NameCache | undefined;

/** The parties and the categories of expenses and incomes. Of several with one name, the oldest is found. */
export class NameCache {
  readonly #loader = new DataLoader();
  readonly #parties = cachedNames(this.#loader.LoadAllNames);
  readonly #expenses = cachedNames(this.#loader.LoadAllExpense);
  readonly #incomes = cachedNames(this.#loader.LoadAllIncome);

  constructor() {
    shared ??= this;
    shared.#heedFlag();
    // biome-ignore lint/correctness/noConstructorReturn: callers get the one cache by constructing it
    return shared;
  }

  /** One flag stands for all three maps. */
  #heedFlag(): void {
    if (refreshFlags.nameCacheRefreshNeeded) this.reloadNameCache();
  }

  #mapOf(nameType: unknown): NameMap {
    this.#heedFlag();
    return (nameType === EXPENSE ? this.#expenses : nameType === INCOME ? this.#incomes : this.#parties).value;
  }

  get nameCacheMap(): NameMap {
    return this.#mapOf(PARTY);
  }

  get expenseCacheMap(): NameMap {
    return this.#mapOf(EXPENSE);
  }

  get incomeCacheMap(): NameMap {
    return this.#mapOf(INCOME);
  }

  reloadNameCache(): void {
    for (const names of [this.#parties, this.#expenses, this.#incomes]) MemoryCleanup.cleanObject(names.markStale());
  }

  getExpenseCache(): void {
    this.#heedFlag();
    this.#expenses.markStale();
  }

  getIncomeCache(): void {
    this.#heedFlag();
    this.#incomes.markStale();
  }

  refreshNameCache(name: NameObject): void {
    this.#mapOf(name.getNameType()).set(name.getNameId(), name);
  }

  findNameObjectByNameInMap(map: NameMap | null | undefined, name: Sought): NameObject | null {
    const key = asSeen(name);
    return (key && map && inIdOrder(map).find((each) => asSeen(each.getFullName()) === key)) || null;
  }

  findNameModelByName(name: Sought): NameObject | null {
    return this.findNameObjectByNameInMap(this.nameCacheMap, name);
  }

  findExpenseModelByName(name: Sought): NameObject | null {
    return this.findNameObjectByNameInMap(this.expenseCacheMap, name);
  }

  findIncomeModelByName(name: Sought): NameObject | null {
    return this.findNameObjectByNameInMap(this.incomeCacheMap, name);
  }

  getNameObjectByName(name: Sought, nameType?: number, txnType?: number): NameObject | null {
    if (nameType === EXPENSE || txnType === Type.TXN_TYPE_EXPENSE) return this.findExpenseModelByName(name);
    if (nameType === INCOME || txnType === Type.TXN_TYPE_OTHER_INCOME) return this.findIncomeModelByName(name);
    return this.findNameModelByName(name);
  }

  getNameIdOnName(name: Sought): number {
    return this.findNameModelByName(name)?.getNameId() ?? 0;
  }

  getNameIdOnExpenseName(name: Sought): number {
    return this.findExpenseModelByName(name)?.getNameId() ?? 0;
  }

  getNameIdOnIncomeName(name: Sought): number {
    return this.findIncomeModelByName(name)?.getNameId() ?? 0;
  }

  nameExists(name: string, expense = false, income = false): boolean {
    return this.nameExistsWithDifferentNameId(name, 0, expense ? EXPENSE : income ? INCOME : PARTY);
  }

  nameExistsWithDifferentNameId(name: string, id: number | string, type?: number): boolean {
    const holder = this.getNameObjectByName(name, type);
    if (holder) return holder.getNameId() !== Number(id);
    return type === EXPENSE && this.loanExpenseCatExists(name.toLowerCase()) !== undefined;
  }

  loanExpenseCatExists(lowerCaseName: string): string | undefined {
    return new LoanAccountCache().getLoanAccAsExpenseCategories().find((name) => name.toLowerCase() === lowerCaseName);
  }

  findNameObjectByNameId(nameId: number | string): NameObject | null {
    const id = Number(nameId);
    return this.nameCacheMap.get(id) ?? this.expenseCacheMap.get(id) ?? this.incomeCacheMap.get(id) ?? null;
  }

  findNameByNameId(nameId: number | string): string {
    return this.findNameObjectByNameId(nameId)?.getFullName() ?? '';
  }

  findNameObjectArrayByPhoneInMap(map: NameMap | null | undefined, phone: Sought): NameObject[] {
    const sought = phone?.trim();
    return sought && map ? inIdOrder(map).filter((name) => name.getPhoneNumber()?.trim() === sought) : [];
  }

  findNameObjArrayByPhone(phone: Sought): NameObject[] {
    return this.findNameObjectArrayByPhoneInMap(this.nameCacheMap, phone);
  }

  getGroupItemList(groupId: number | string): NameMap {
    return asNameMap(inIdOrder(this.nameCacheMap).filter((name) => isInGroup(name, groupId)));
  }

  /** Despite its name: the parties that could still be moved into the group. */
  getListOfNamesObjectOfCurrentGroup(groupId: number | string): NameObject[] {
    return inIdOrder(this.nameCacheMap).filter((name) => !isInGroup(name, groupId));
  }

  /** In place. */
  sortAlphabetically<Named extends { fullName: string }>(list: Named[]): Named[] {
    return list.sort((one, other) => compareTexts(one.fullName.toLowerCase(), other.fullName.toLowerCase()));
  }

  getListOfNames(): string[] {
    return sortedNames(this.nameCacheMap);
  }

  getListOfExpense(): string[] {
    return sortedNames(this.expenseCacheMap);
  }

  getListOfIncome(): string[] {
    return sortedNames(this.incomeCacheMap);
  }

  getListOfNamesObject(): NameObject[] {
    return this.sortAlphabetically(inIdOrder(this.nameCacheMap));
  }

  getListOfExpenseObject(): NameObject[] {
    return this.sortAlphabetically(inIdOrder(this.expenseCacheMap));
  }

  getListOfIncomeObject(): NameObject[] {
    return this.sortAlphabetically(inIdOrder(this.incomeCacheMap));
  }

  getNamesOptions(): { value: number; label: string }[] {
    return inIdOrder(this.nameCacheMap).map((name) => ({ value: name.getNameId(), label: name.getFullName() }));
  }

  getSetDistinctPhoneNumberFromNamesObject(): Set<string> {
    return new Set(inIdOrder(this.nameCacheMap).flatMap((name) => name.getPhoneNumber() || []));
  }

  getEmailList(): string[] {
    return inIdOrder(this.nameCacheMap).flatMap((name) => name.getEmail() || []);
  }
}
