import type { Payload } from '../schemas';

/** One listed company as the window sees it. */
export interface CompanyFileEntry {
  /** The display name, by which every request names the company. */
  name: string;
  path: string;
  /** It is the open company. */
  current: boolean;
  fileMissing: boolean;
  /** A sync company of the previous generation; it opens as a plain local file. */
  syncCompany: boolean;
  /** It was made from a backup, and may share its firm with the company itself: only its name tells the two apart. */
  isCopy?: boolean;
}

export interface CompanyFailure {
  success: false;
  message: string;
  canceled?: true;
  fileMissing?: true;
  /** Whose passcode the request must carry. */
  needsPasscode?: 'urp' | 'app';
}

export type CompanyReply<Success = object> = ({ success: true } & Success) | CompanyFailure;

export interface ListedCompany {
  name: string;
  path: string;
}

export interface OpenedCompany extends ListedCompany {
  alreadyOpen?: true;
  /** The program starts again with this company. */
  relaunching?: true;
}

export interface CompanyListReply {
  companies: CompanyFileEntry[];
  activePath: string | null;
  activeName: string | null;
}

export type NewCompany = Payload<'COMPANY_CREATE'>;

/** One company of the previous generation. */
export interface LegacyCompany {
  name: string;
  path: string;
  exists: boolean;
  /** The previous generation opens this one next. */
  current: boolean;
}

export type LegacyImportState = 'pending' | 'none' | 'copied' | 'skipped';

export interface LegacyImportStatus {
  /** Whether the window offers the copy. */
  offer: boolean;
  state: LegacyImportState | null;
  legacyDir: string | null;
  pointer: string | null;
  companies: LegacyCompany[];
}

export interface LegacyCopyReport {
  copied: { name: string; from: string; to: string; listedAs: string; current: boolean }[];
  missing: { name: string; path: string }[];
  failed: { name: string; path: string; message: string }[];
  currentName: string | null;
}

export interface CompanyOperations {
  COMPANY_LIST(): CompanyReply<CompanyListReply>;
  /** Another one after every write into the open company. */
  COMPANY_VERSION(): string;
  COMPANY_OPEN(request: Payload<'COMPANY_OPEN'>): CompanyReply<OpenedCompany>;
  COMPANY_OPEN_FILE(): CompanyReply<ListedCompany>;
  COMPANY_CREATE(request: NewCompany): CompanyReply<ListedCompany>;
  COMPANY_RESTORE_BACKUP(): CompanyReply<ListedCompany>;
  COMPANY_RENAME(request: Payload<'COMPANY_RENAME'>): CompanyReply;
  COMPANY_DELETE(request: Payload<'COMPANY_DELETE'>): CompanyReply<{ keptAt: string | null }>;
  COMPANY_V8_IMPORT_STATUS(): CompanyReply<LegacyImportStatus>;
  COMPANY_V8_IMPORT_COPY(request?: Payload<'COMPANY_V8_IMPORT_COPY'>): CompanyReply<LegacyCopyReport>;
  COMPANY_V8_IMPORT_DISMISS(): CompanyReply;
}
