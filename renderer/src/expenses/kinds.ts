/*
 * Holds what sets expenses and other income apart, so that screens can take a kind and look up the
 * rest. One table maps each kind to its transaction type, routes, rights, setting and operation
 * names, and the hooks and link builders below it read from there. The kind is also part of the
 * text keys, so a further kind needs its texts as well as its entry in the table.
 */
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useSettingValue } from '@renderer/foundation/settings/snapshot';
import { invokeTxnDelete } from '@renderer/foundation/transactions/invoke-txn-delete';
import { duplicateLink } from '@renderer/foundation/transactions/row-links';
import { txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import type { ConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { texts } from '@renderer/texts/texts';
import { Queries } from '@shared/settings/keys';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { useTranslation } from 'react-i18next';

export type EntryKind = 'expense' | 'income';

/**
 * Only the checks on entries depend on the resource; those on items are the same for both kinds.
 * The literal types are kept so that the access hook can tell the checks apart.
 */
const accessChecksFor = (resource: 'EXPENSES' | 'OTHER_INCOME') =>
  ({
    add: { resource, action: 'add' },
    modify: { resource, action: 'modify' },
    delete: { resource, action: 'delete' },
    itemAdd: { resource: 'ITEM', action: 'add' },
    itemModify: { resource: 'ITEM', action: 'modify' },
    itemDelete: { resource: 'ITEM', action: 'delete' },
  }) as const;

/** Expenses and other income share their screens and differ by this table. Their texts stand under the kind's name. */
export const ENTRY_KINDS = {
  expense: {
    txnType: Type.TXN_TYPE_EXPENSE,
    routes: txnRoutes(Type.TXN_TYPE_EXPENSE),
    tabs: ['category', 'items', 'all'],
    checks: accessChecksFor('EXPENSES'),
    customName: Queries.SETTING_CUSTOM_NAME_FOR_EXPENSE,
    list: 'EXPENSE_GET_LIST',
    load: 'EXPENSE_GET_BY_ID',
    save: 'EXPENSE_SAVE',
    delete: 'EXPENSE_DELETE',
    items: 'EXPENSE_ITEM_GET_LIST',
    categoryOptions: 'EXPENSE_GET_CATEGORIES',
    categories: 'EXPENSE_CATEGORY_GET_LIST',
    saveCategory: 'EXPENSE_CATEGORY_SAVE',
    deleteCategory: 'EXPENSE_CATEGORY_DELETE',
    categoryInUse: ErrorCode.ERROR_EXPENSE_DELETE_FAILED,
    categoryDeleted: ErrorCode.ERROR_EXPENSE_DELETE_SUCCESS,
  },
  income: {
    txnType: Type.TXN_TYPE_OTHER_INCOME,
    routes: txnRoutes(Type.TXN_TYPE_OTHER_INCOME),
    tabs: ['category', 'all'],
    checks: accessChecksFor('OTHER_INCOME'),
    customName: Queries.SETTING_CUSTOM_NAME_FOR_INCOME,
    list: 'INCOME_GET_LIST',
    load: 'INCOME_GET_BY_ID',
    save: 'INCOME_SAVE',
    delete: 'INCOME_DELETE',
    items: 'INCOME_ITEM_GET_LIST',
    categoryOptions: 'INCOME_GET_CATEGORIES',
    categories: 'INCOME_CATEGORY_GET_LIST',
    saveCategory: 'INCOME_CATEGORY_SAVE',
    deleteCategory: 'INCOME_CATEGORY_DELETE',
    categoryInUse: ErrorCode.ERROR_INCOME_DELETE_FAILED,
    categoryDeleted: ErrorCode.ERROR_INCOME_DELETE_SUCCESS,
  },
} as const;

export const useExpenseTexts = () => useTranslation('expenses').t;

export const useKindRights = (kind: EntryKind) => useUrpAccess(ENTRY_KINDS[kind].checks);

/** What the company calls one entry of the kind, and their list. */
export function useKindNames(kind: EntryKind) {
  const t = useExpenseTexts();
  // A name of blanks only becomes empty and gives way to the standard text. A custom name such as
  // " Costs " is trimmed to "Costs" and serves for the single entry and for the list alike.
  const custom = useSettingValue(ENTRY_KINDS[kind].customName)?.trim();
  return { name: custom || t(`${kind}.name`), listName: custom || t(`${kind}.listName`) };
}

export const txnRoute = (kind: EntryKind, txnId: number): string => ENTRY_KINDS[kind].routes.edit(txnId);

/**
 * The assertion relies on both transaction types having a duplicate link; a kind without one would
 * return undefined here despite the declared type.
 */
export const duplicateRoute = (kind: EntryKind, txnId: number): string =>
  duplicateLink(ENTRY_KINDS[kind].txnType, txnId)!;

/**
 * Category 5 gives a path ending in "/new?categoryId=5", while 0 or none leaves the query out. The
 * form reads the parameter under this very name.
 */
export const newTxnRoute = (kind: EntryKind, categoryId?: number): string =>
  `${ENTRY_KINDS[kind].routes.list}/new${categoryId ? `?categoryId=${categoryId}` : ''}`;

/**
 * Takes its texts from the shared instance and not from the hook, so it can be called in event
 * handlers too. The namespace therefore stands in front of each key.
 */
export const entryDeletion = (kind: EntryKind, txnId: number): ConfirmedDelete => ({
  title: texts.t(`expenses:${kind}.delete`),
  message: texts.t(`expenses:${kind}.deleteQuestion`),
  send: (passcode) => invokeTxnDelete(ENTRY_KINDS[kind].delete, txnId, passcode),
  done: texts.t(`expenses:${kind}.deleted`),
  failed: texts.t('expenses:deleteFailed'),
});
