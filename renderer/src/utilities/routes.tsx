import { page, soon, soonWindow } from '@renderer/foundation/routes/pages';

export const utilityRoutes = [
  page('utilities/close-book', () => import('./close-book/close-book').then(({ CloseBook }) => <CloseBook />)),
  page('utilities/backup', () => import('./backup/backup-page').then(({ BackupPage }) => <BackupPage />)),
  page('utilities/restore', () =>
    import('./backup/restore-backup-page').then(({ RestoreBackupPage }) => <RestoreBackupPage />),
  ),
  page('utilities/import-database', () =>
    import('./backup/database-import-page').then(({ DatabaseImportPage }) => <DatabaseImportPage />),
  ),
  page('utilities/import-parties', soon),
  page('utilities/import-items', soon),
  page('utilities/barcode-generator', () =>
    import('./barcode-generator/barcode-generator-page').then(({ BarcodeGeneratorPage }) => <BarcodeGeneratorPage />),
  ),
  page('utilities/verify-data', () =>
    import('./verify-data/verify-data-page').then(({ VerifyDataPage }) => <VerifyDataPage />),
  ),
  page('utilities/diagnostics', soon),
];

/** Shown without the application frame and its gates. */
export const utilityWindowRoutes = [page('/debug/db', soonWindow), page('/debug/dump-db', soonWindow)];
