import type { DataReply } from '../answers';
import type { Payload } from '../schemas';

export type CloseBookRunRequest = Payload<'CLOSE_BOOK_RUN'>;

/** The new default number prefix of each kind of document; an empty one keeps the prefix that is in use. */
export type CloseBookPrefixes = NonNullable<CloseBookRunRequest['prefixes']>;

export type CloseBookResult =
  | { ok: true; backupPath?: string; closingDate: string; openingDate: string }
  /** Nothing was changed. `backupPath` is there when the copy had been made by then. */
  | { ok: false; step?: string; error: string; backupPath?: string };

/** The copy of the company that was taken before a close. */
export interface CloseBookBackup {
  path: string;
  fileName: string;
  closingDate: string;
  sizeBytes: number;
  createdAt: string;
}

export interface CloseBookOperations {
  CLOSE_BOOK_CAN_CLOSE(day: string): DataReply<boolean>;
  CLOSE_BOOK_RUN(request: CloseBookRunRequest): CloseBookResult;
  CLOSE_BOOK_BACKUPS_GET(): DataReply<CloseBookBackup[]>;
}
