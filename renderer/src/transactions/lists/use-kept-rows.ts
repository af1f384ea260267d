import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import type { OrderListRow, TxnListRow } from '@shared/ipc/operations/documents';
import type { PaymentListRow } from '@shared/ipc/operations/payments';
import { useCallback, useEffect, useState } from 'react';

export type InvoiceListRequest = `${'SALE' | 'PURCHASE'}${'' | '_RETURN'}_GET_LIST`;
export type OrderListRequest = `${'ORDERS' | 'ESTIMATES' | 'CHALLANS'}_GET_LIST`;
type RowByRequest = Record<InvoiceListRequest, TxnListRow> &
  Record<OrderListRequest, OrderListRow> &
  Record<`PAYMENT_${'RECEIVE' | 'MAKE'}_GET_LIST`, PaymentListRow>;

const NONE: readonly never[] = [];

/** What one user was allowed to see is not shown to the next. */
const lastSeen = new Map<string, { userId?: number; rows?: readonly unknown[] }>();

/**
 * Every document of a kind. Whoever comes back to the list sees it at once as it was, while it is read again.
 * `failure` is what a screen says about an action on a row; the next read takes it away.
 */
export function useKeptRows<Request extends keyof RowByRequest>(request: Request, failed: string) {
  type Rows = readonly RowByRequest[Request][];
  const userId = useUrpSession().user?.userId;
  const ask = () => borvik.db[request as keyof RowByRequest]();
  // Asked before the screen is drawn for the first time, which takes long enough for the core to do much of its work.
  const [early] = useState(() => [ask()]);
  const read = async () => accepted(await (early.pop() ?? ask())) as unknown as Rows;
  const { value, loading, error, reload: readAgain } = useLoaded(read, failed, userId);
  useEffect(() => {
    if (!loading) lastSeen.set(request, { userId, rows: value });
  }, [request, userId, loading, value]);

  const [failure, setFailure] = useState<string | null>(null);
  const reload = useCallback(() => {
    setFailure(null);
    return readAgain();
  }, [readAgain]);

  const seen = lastSeen.get(request);
  const kept = loading && seen?.userId === userId ? (seen?.rows as Rows | undefined) : undefined;
  return { rows: value ?? kept ?? NONE, loading, error, reload, failure, setFailure };
}

export type KeptRows = ReturnType<typeof useKeptRows>;
