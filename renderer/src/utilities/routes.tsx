import { page, soon, soonWindow } from '@renderer/foundation/routes/pages';

export const utilityRoutes = [
  page('utilities/close-book', soon),
  page('utilities/backup', soon),
  page('utilities/restore', soon),
  page('utilities/import-database', soon),
  page('utilities/import-parties', soon),
  page('utilities/import-items', soon),
  page('utilities/barcode-generator', () =>
    import('./barcode-generator/barcode-generator-page').then(({ BarcodeGeneratorPage }) => <BarcodeGeneratorPage />),
  ),
  page('utilities/verify-data', soon),
  page('utilities/diagnostics', soon),
];

/** Shown without the application frame and its gates. */
export const utilityWindowRoutes = [page('/debug/db', soonWindow), page('/debug/dump-db', soonWindow)];
