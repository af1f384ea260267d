import { TxnFormTabs } from '@renderer/foundation/form-tabs/txn-form-tabs';
import { txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { createContext, type ReactNode, useMemo, useState } from 'react';
import { useSearchParams } from 'react-router';

/** Which kind of order the tabs hold. */
export const OrderTypeContext = createContext<{ txnType: number; onTypeLoaded?: (txnType: number) => void }>({
  txnType: Type.TXN_TYPE_SALE_ORDER,
});

/** Sale and purchase orders have one form. The address says which they are, until an edited order says so itself. */
export function OrderFormTabs({ children }: { children: ReactNode }) {
  const [query] = useSearchParams();
  const [loadedType, onTypeLoaded] = useState<number>();
  const isPurchase = loadedType ? loadedType === Type.TXN_TYPE_PURCHASE_ORDER : query.get('type') === 'purchase';
  const txnType = isPurchase ? Type.TXN_TYPE_PURCHASE_ORDER : Type.TXN_TYPE_SALE_ORDER;
  const orderType = useMemo(() => ({ txnType, onTypeLoaded }), [txnType]);
  return (
    <OrderTypeContext value={orderType}>
      <TxnFormTabs
        title={isPurchase ? 'Purchase Order' : 'Sale Order'}
        listRoute={txnRoutes(txnType).list}
        listLabel={isPurchase ? 'purchase.orders' : 'sale.orders'}
      >
        {children}
      </TxnFormTabs>
    </OrderTypeContext>
  );
}
