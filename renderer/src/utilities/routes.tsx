import { page } from '@renderer/foundation/routes/pages';

export const utilityRoutes = [
  page('utilities/close-book', () => import('./close-book/close-book').then(({ CloseBook }) => <CloseBook />)),
  page('utilities/backup', () => import('./backup/backup-page').then(({ BackupPage }) => <BackupPage />)),
  page('utilities/restore', () =>
    import('./backup/restore-backup-page').then(({ RestoreBackupPage }) => <RestoreBackupPage />),
  ),
  page('utilities/import-database', () =>
    import('./backup/database-import-page').then(({ DatabaseImportPage }) => <DatabaseImportPage />),
  ),
  page('utilities/import-parties', () =>
    import('./import/import-page').then(({ ImportPartiesPage }) => <ImportPartiesPage />),
  ),
  page('utilities/import-items', () =>
    import('./import/import-page').then(({ ImportItemsPage }) => <ImportItemsPage />),
  ),
  page('utilities/barcode-generator', () =>
    import('./barcode-generator/barcode-generator-page').then(({ BarcodeGenerator }) => <BarcodeGenerator />),
  ),
  page('utilities/verify-data', () =>
    import('./verify-data/verify-data-page').then(({ VerifyDataPage }) => <VerifyDataPage />),
  ),
  page('utilities/diagnostics', () =>
    import('./diagnostics/diagnostics-page').then(({ DiagnosticsPage }) => <DiagnosticsPage />),
  ),
];

/** Shown without the application frame and its gates. */
export const utilityWindowRoutes = [
  page('/switch-company', () =>
    import('./companies/switch-company-page').then(({ SwitchCompanyPage }) => <SwitchCompanyPage />),
  ),
  page('/debug/db', () => import('./debug/db-debug-page').then(({ DbDebugPage }) => <DbDebugPage />)),
  page('/debug/dump-db', () => import('./debug/dump-db-page').then(({ DumpDbPage }) => <DumpDbPage />)),
];
