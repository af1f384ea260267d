import { version } from '../package.json';

/** The version that backups, diagnostics and the Help menu show. */
export const getAppVersion = (): string => version.trim() || '0.0.0';
