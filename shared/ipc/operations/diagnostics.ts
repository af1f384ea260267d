import type { DataReply } from '../answers';

/** The health of the installation. It goes to support, so it holds no business record. */
export interface Diagnostics {
  generatedAt: string;
  appVersion: string;
  browserVersion: string | null;
  nodeVersion: string;
  platform: string;
  osRelease: string;
  databasePath: string;
  databaseSizeBytes: number;
  databaseVersion: number;
  /** "ok", or the first problem found. */
  integrity: string;
  freeDiskBytes: number | null;
  counts: { parties: number; items: number; transactions: number; users: number };
  closeBookBackups: number;
}

export type SupportBundleResult =
  { success: true; message: string; path: string } | { success: false; message: string };

export interface DiagnosticsOperations {
  DIAGNOSTICS_GET(): DataReply<Diagnostics>;
  SUPPORT_BUNDLE_CREATE(): SupportBundleResult;
}
