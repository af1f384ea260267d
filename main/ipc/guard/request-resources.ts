import { getDataSource } from '@main/db/data-source';
import type { ResourceName } from '@shared/permissions/resources';
import { resourcesOfSettings } from '@shared/permissions/setting-resources';
import { resourceOfLinks, TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';
import { PRINT_CENTER_TXN_TYPES } from '@shared/printing/print-selection';
import { orderTypeOfCard } from '@shared/reports/order-cards';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/**
 * Works out the resources that a request touches from its still unchecked arguments. The request is refused when the
 * resolver answers none or raises.
 */
export type ResourceResolver = (args: readonly unknown[]) => readonly ResourceName[];

export const fieldOf = (value: unknown, name: string): unknown =>
  typeof value === 'object' && value !== null ? (value as Record<string, unknown>)[name] : undefined;

/** Accepts only a number or numeric text: the handler might read any other value differently than this check does. */
function resourceForTxnType(type: unknown): ResourceName[] {
  const resource = TXN_TYPE_URP_RESOURCE.get(typeof type === 'string' ? Number(type) : (type as number));
  return resource ? [resource] : [];
}

/** The type of a stored transaction; none without an open company or such a transaction. */
export function storedTxnType(txnId: unknown): number | undefined {
  const id = Number(txnId);
  const db = getDataSource();
  if (!Number.isFinite(id) || !db?.isInitialized) return undefined;
  return db.get<{ type: number }>('SELECT txn_type AS type FROM kb_transactions WHERE txn_id = ?', id)?.type;
}

/** The transaction whose id is the first argument, or a field of it. */
export const byStoredTxnType =
  (field?: string): ResourceResolver =>
  ([first]) =>
    resourceForTxnType(storedTxnType(field ? fieldOf(first, field) : first));

function ofLinks(txnId: unknown, action: 'view' | 'modify'): ResourceName[] {
  const resource = resourceOfLinks(storedTxnType(txnId) ?? 0, action);
  return resource ? [resource] : [];
}

export const shownLinks: ResourceResolver = ([txnId]) => ofLinks(txnId, 'view');

export const removedLinks: ResourceResolver = ([request]) => ofLinks(fieldOf(request, 'txnId'), 'modify');

export const byPayloadTxnType: ResourceResolver = ([filters]) => resourceForTxnType(fieldOf(filters, 'txnType'));

export const orderCard: ResourceResolver = ([card]) => resourceForTxnType(orderTypeOfCard(card));

/** A change of a stored transaction needs the right on what it was as well as on what it becomes. */
function txnResources(type: unknown, payload: unknown): readonly ResourceName[] {
  const becomes = resourceForTxnType(type);
  const txnId = fieldOf(payload, 'txnId');
  if (becomes.length === 0 || !txnId) return becomes;
  const was = resourceForTxnType(storedTxnType(txnId));
  return was.length === 0 ? [] : [...new Set([...becomes, ...was])];
}

export const savedAs =
  (type: number): ResourceResolver =>
  ([payload]) =>
    txnResources(type, payload);

/** Orders, estimates and challans are saved as sales are, and say so in their type. */
export const savedSale: ResourceResolver = ([payload]) =>
  txnResources(fieldOf(payload, 'txnType') ?? Type.TXN_TYPE_SALE, payload);

export const sentPrices: ResourceResolver = ([rate]) => {
  const sent = (field: string) => typeof rate === 'object' && rate !== null && field in rate;
  if (!sent('purchasePrice')) return ['ITEM_SALE_PRICE'];
  return sent('salePrice') ? ['ITEM_SALE_PRICE', 'ITEM_PURCHASE_PRICE'] : ['ITEM_PURCHASE_PRICE'];
};

/** The type that is asked for, or every type that can be printed. */
export const printedTypes: ResourceResolver = ([filters]) => {
  const type = Number(fieldOf(filters, 'txnType')) || 0;
  return type === 0 ? PRINT_CENTER_TXN_TYPES.flatMap(resourceForTxnType) : resourceForTxnType(type);
};

export const savedSettings: ResourceResolver = ([rows]) =>
  resourcesOfSettings(Array.isArray(rows) ? rows.map((row) => String(fieldOf(row, 'key'))) : []);
