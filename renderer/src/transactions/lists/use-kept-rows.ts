import { borvik } from '@renderer/bridge';
import type { ListPeriod } from '@renderer/foundation/lists/list-periods';
import { readListPeriod } from '@renderer/foundation/lists/list-state';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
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

/** What each list showed last, to whom, and what the company's version was then. */
const lastSeen = new Map<string, { version: string; rows: readonly unknown[] }>();

/** The period that the address names, if it has both its ends. */
function useShownPeriod(defaultPeriod: ListPeriod): ListedPeriod | undefined {
  const { from, to } = readListPeriod(new URLSearchParams(useLocation().search), defaultPeriod);
  return isDateText(from) && isDateText(to) ? { fromDate: from, toDate: to } : undefined;
}

/** The rows of the period that a list opens with, for as long as it shows that period. */
function useOpeningRows<Rows>(defaultPeriod: ListPeriod, read: (period: ListedPeriod) => Promise<Rows>) {
  const shown = useShownPeriod(defaultPeriod);
  const [opening] = useState(shown);
  // Asked before the screen is drawn for the first time, so that the core works in the meantime.
  // A failure is told by the read of the whole list, which follows.
  const [answer] = useState(async () => (opening ? read(opening).catch(() => undefined) : undefined));
  const { value } = useLoaded(() => answer, '');
  const isStillShown = shown?.fromDate === opening?.fromDate && shown?.toDate === opening?.toDate;
  return { answer, rows: isStillShown ? value : undefined };
}

/**
 * Every document of a kind. Years of them take a second to read: until then the list shows those of its period, which
 * are read first. Whoever comes back finds what he saw, unless something has been written since.
 * `failure` is what a screen says about an action on a row; the next read takes it away.
 */
export function useKeptRows<Request extends keyof RowByRequest>(
  request: Request,
  failed: string,
  defaultPeriod = DEFAULT_PERIOD,
) {
  type Rows = readonly RowByRequest[Request][];
  const userId = useUrpSession().user?.userId;
  const read = async (period?: ListedPeriod) =>
    accepted(await borvik.db[request as keyof RowByRequest](period)) as unknown as Rows;
  // What one user was allowed to see is not shown to the next.
  const readVersion = async () => `${accepted(await borvik.db.COMPANY_VERSION())} ${userId}`;
  const keptRows = (version: string) => {
    const seen = lastSeen.get(request);
    return seen?.version === version ? (seen.rows as Rows) : undefined;
  };

  const opening = useOpeningRows(defaultPeriod, async (period) => keptRows(await readVersion()) ?? read(period));
  const readAll = async () => {
    await opening.answer;
    try {
      const version = await readVersion();
      const rows = keptRows(version) ?? (await read());
      lastSeen.set(request, { version, rows });
      return rows;
    } catch (error) {
      console.error(failed, error);
      throw error;
    }
  };
  const { value, loading, error, reload: readAgain } = useLoaded(readAll, failed, userId);

  const [failure, setFailure] = useState<string | null>(null);
  const reload = useCallback(() => {
    setFailure(null);
    return readAgain();
  }, [readAgain]);

  const meanwhile = loading ? opening.rows : undefined;
  return { value, rows: value ?? meanwhile ?? NONE, loading, error, reload, failure, setFailure };
}

export type KeptRows = ReturnType<typeof useKeptRows>;
