import { borvik } from '@renderer/bridge';
import type { ListPeriod } from '@renderer/foundation/lists/list-periods';
import { readListPeriod } from '@renderer/foundation/lists/list-state';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { todayYmd } from '@shared/format/days';
import { isDateText } from '@shared/format/stored-days';
import type { ListedPeriod, OrderListRow, TxnListRow } from '@shared/ipc/operations/documents';
import type { PaymentListRow } from '@shared/ipc/operations/payments';
import { useCallback, useState } from 'react';
import { useLocation } from 'react-router';
import { DEFAULT_PERIOD } from './use-txn-list';

export type InvoiceListRequest = `${'SALE' | 'PURCHASE'}${'' | '_RETURN'}_GET_LIST`;
type OrderListRequest = `${'ORDERS' | 'ESTIMATES' | 'CHALLANS'}_GET_LIST`;
type RowByRequest = Record<InvoiceListRequest, TxnListRow> &
  Record<OrderListRequest, OrderListRow> &
  Record<`PAYMENT_${'RECEIVE' | 'MAKE'}_GET_LIST`, PaymentListRow>;

const NONE: readonly never[] = [];

/** What each list showed last, to whom and on which day, and what the company's version was then. */
const lastSeen = new Map<string, { version: string; rows: readonly unknown[] }>();

/** The period that the address names, if it has both its ends. */
function useShownPeriod(defaultPeriod: ListPeriod): ListedPeriod | undefined {
  const { from, to } = readListPeriod(new URLSearchParams(useLocation().search), defaultPeriod);
  return isDateText(from) && isDateText(to) ? { fromDate: from, toDate: to } : undefined;
}

/**
 * Every document of a kind. Years of them take a second to read: until then the list shows those of its period, which
 * are read first. Whoever comes back on the same day finds what he saw, unless something has been written since.
 * `failure` is what a screen says about an action on a row; the next read takes it away.
 */
export function useKeptRows<Request extends keyof RowByRequest>(
  request: Request,
  failed: string,
  defaultPeriod = DEFAULT_PERIOD,
) {
  type Rows = readonly RowByRequest[Request][];
  const userId = useUrpSession().user?.userId;
  const shown = useShownPeriod(defaultPeriod);
  const [opening, setOpening] = useState<ListedPeriod & { rows: Rows }>();
  const read = async (period?: ListedPeriod) =>
    accepted(await borvik.db[request as keyof RowByRequest](period)) as unknown as Rows;
  const readAll = async () => {
    try {
      // What one user was allowed to see is not shown to the next, and what was due yesterday is overdue.
      const version = `${accepted(await borvik.db.COMPANY_VERSION())} ${userId} ${todayYmd()}`;
      const seen = lastSeen.get(request);
      if (seen?.version === version) return seen.rows as Rows;
      if (shown && !value) setOpening({ ...shown, rows: await read(shown) });
      const rows = await read();
      lastSeen.set(request, { version, rows });
      return rows;
    } catch (error) {
      console.error(failed, error);
      throw error;
    }
  };
  const { value, loading, error, reload: readAgain } = useLoaded(readAll, failed, userId);
  const isStillShown = shown?.fromDate === opening?.fromDate && shown?.toDate === opening?.toDate;

  const [failure, setFailure] = useState<string | null>(null);
  const reload = useCallback(() => {
    setFailure(null);
    return readAgain();
  }, [readAgain]);

  const meanwhile = loading && isStillShown ? opening?.rows : undefined;
  return { value, rows: value ?? meanwhile ?? NONE, loading, error, reload, failure, setFailure };
}

export type KeptRows = ReturnType<typeof useKeptRows>;
