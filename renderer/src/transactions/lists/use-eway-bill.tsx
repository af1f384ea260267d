import { showToast } from '@renderer/foundation/page/toasts';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useLast } from '@renderer/foundation/state/use-last';
import { EWayBillDialog } from '@renderer/printing/eway-bill/eway-bill-dialog';
import { createInvoicePrintLoader } from '@renderer/printing/print-data/loader';
import type { EwayBillInvoice } from '@shared/eway-bills/eway-bill';
import { ewayBillInvoiceOf } from '@shared/eway-bills/eway-bill-invoice';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';

const CHECKS = { export: { resource: 'E_WAY_BILL_GENERATION', action: 'view' } } as const;

async function ewayInvoiceFor(txnId: number): Promise<EwayBillInvoice | null> {
  try {
    return ewayBillInvoiceOf((await createInvoicePrintLoader()(txnId)).data);
  } catch (error) {
    console.error('Failed to load an invoice for its e-way bill', error);
    return null;
  }
}

/** The e-way bill of a listed invoice. The screen draws `dialog` once. */
export function useEwayBill() {
  const { t } = useTranslation('sales');
  const [invoice, setInvoice] = useState<EwayBillInvoice | null>(null);
  const shown = useLast(invoice);
  return {
    allowed: useUrpAccess(CHECKS).allowed.export,
    async open(txnId: number) {
      const loaded = await ewayInvoiceFor(txnId);
      if (loaded) setInvoice(loaded);
      else showToast.error(t('invoiceList.ewayFailed'));
    },
    dialog: <EWayBillDialog open={invoice !== null} invoice={shown} onClose={() => setInvoice(null)} />,
  };
}
