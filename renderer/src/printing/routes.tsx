import { page, soon } from '@renderer/foundation/routes/pages';

export const printingRoutes = [
  page('sale/invoices/:id/preview', soon),
  page('transactions/:id/preview', soon),
  page('print-center', soon),
];
