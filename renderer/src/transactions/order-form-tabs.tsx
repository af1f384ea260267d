import { TxnFormTabs } from '@renderer/foundation/form-tabs/txn-form-tabs';
import type { ReactNode } from 'react';
import { useSearchParams } from 'react-router';

/** Sale and purchase orders have one form; the address says which they are. */
export function OrderFormTabs({ children }: { children: ReactNode }) {
  const [query] = useSearchParams();
  const isPurchase = query.get('type') === 'purchase';
  return (
    <TxnFormTabs
      title={isPurchase ? 'Purchase Order' : 'Sale Order'}
      listRoute={`/orders?type=${isPurchase ? 'purchase' : 'sale'}`}
      listLabel={isPurchase ? 'purchase.orders' : 'sale.orders'}
    >
      {children}
    </TxnFormTabs>
  );
}
