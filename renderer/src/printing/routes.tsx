import { page } from '@renderer/foundation/routes/pages';

const preview = () => import('./preview/invoice-preview').then(({ InvoicePreview }) => <InvoicePreview />);

export const printingRoutes = [
  page('sale/invoices/:id/preview', preview),
  page('transactions/:id/preview', preview),
  page('print-center', () =>
    import('./print-center/print-center-page').then(({ PrintCenterPage }) => <PrintCenterPage />),
  ),
];
