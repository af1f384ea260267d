import { DISK_FULL } from '@main/support/disk-full';
import { errorText } from '@main/support/error-text';
import { WRITE_PROTECTED } from '@main/support/write-protected';

/** Tried in this order: the cause lies behind the words of the step that failed. */
const REASONS: readonly [pattern: RegExp, words: string][] = [
  [DISK_FULL, 'There is not enough room on the disk. Free some space on it and try again.'],
  [/newer version of Borvik/, 'This backup was saved by a newer version of Borvik. Update Borvik, then restore it.'],
  [/too old to open/, 'This backup is from a version of Borvik that is too old.'],
  [
    /database is locked|Another program|EBUSY/i,
    'Another program is using the company file. Close that program and try again.',
  ],
  [WRITE_PROTECTED, "Borvik may not write to the company's folder."],
  [/does not exist|ENOENT|ENODEV|ENXIO|EIO/, 'The backup could not be found. Check that its drive is connected.'],
  [
    /not a Borvik company|neither a Zip|not a valid SQLite|not contain any database|possible zip bomb|unsafe entry name/,
    'This file is not a backup of Borvik.',
  ],
  [
    /malformed|could not be read as|not a database|integrity|foreign key|checksum|damaged|backup archive|unpacking|extract/i,
    'This backup is damaged. Try an older one.',
  ],
  [/^/, 'Borvik could not open this backup.'],
];

/** Why a backup was not restored, in words that help its owner. The log has those of the program. */
export function whyNotRestored(error: unknown): string {
  const text = errorText(error);
  return REASONS.find(([pattern]) => pattern.test(text))![1];
}
