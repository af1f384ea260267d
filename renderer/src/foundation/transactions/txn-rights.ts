import { type AccessCheck, useUrpAccess } from '@renderer/foundation/rights/access';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { resourceOfLinks, TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';
import { useCallback } from 'react';
import { HISTORY_TYPES } from './row-types';

const TXN_ACTIONS = ['add', 'modify', 'delete'] as const;

const TXN_ACCESS_CHECKS: Record<string, AccessCheck> = Object.fromEntries(
  [...TXN_TYPE_URP_RESOURCE.values()].flatMap((resource) =>
    TXN_ACTIONS.map((action) => [`${resource}:${action}`, { resource, action }]),
  ),
);

export type TxnRight = (action: (typeof TXN_ACTIONS)[number], txnType: number) => boolean;

/** The core lets a salesman delete no transaction, whatever rights his role has. */
export function useIsSalesman(): boolean {
  const { urpEnabled, user } = useUrpSession();
  return urpEnabled && user?.roleId === SALESMAN_ROLE_ID;
}

/** A type of transaction that no permission covers is open to everyone. */
export function useTxnRight(): TxnRight {
  const { allowed } = useUrpAccess(TXN_ACCESS_CHECKS);
  const salesman = useIsSalesman();
  return useCallback(
    (action, txnType) =>
      !(salesman && action === 'delete') && allowed[`${TXN_TYPE_URP_RESOURCE.get(txnType)}:${action}`] !== false,
    [allowed, salesman],
  );
}

/** Whether the user is known to have no right to change a stored transaction: until the core has answered, he may. */
export function useIsReadOnly(txnType: number | undefined): boolean {
  const { ready, allowed } = useUrpAccess(TXN_ACCESS_CHECKS);
  const resource = TXN_TYPE_URP_RESOURCE.get(txnType ?? 0);
  return ready && resource !== undefined && !allowed[`${resource}:modify`];
}

/** By type of transaction. */
const UNLINK_CHECKS: Readonly<Record<number, AccessCheck>> = Object.fromEntries(
  HISTORY_TYPES.map((type) => [type, { resource: resourceOfLinks(type, 'modify')!, action: 'modify' }]),
);

/** Whose payment links the user may remove. */
export const useMayUnlink = (): Readonly<Record<number, boolean>> => useUrpAccess(UNLINK_CHECKS).allowed;
