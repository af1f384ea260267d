/*
 * Feeds raw error messages to the functions that word file trouble, and checks that the advice is
 * there and the technical terms are gone.
 */
import { whyNotWritten } from '@main/company-file/backup-archive';
import { expect, test } from 'vitest';
import { fileWords, whyNotOpened } from './file-trouble';

// The row that already says "Close it there" has no advice of its own in `FILE_WORDS`: its text
// must come through as it is.
test.each([
  [whyNotOpened, 'unable to open database file', 'connect that and try again'],
  [whyNotOpened, 'Database migration failed: database disk image is malformed', 'Use a backup'],
  [whyNotOpened, 'attempt to write a readonly database', 'Copy the file into a folder of your own'],
  [fileWords, "EACCES: permission denied, unlink 'E:\\shop.vkf'", 'may not write'],
  [fileWords, '"shop.vkf" is open in another program. Close it there and try again.', 'Close it there'],
  [whyNotWritten, 'Failed to create a verified database snapshot: disk I/O error', 'Connect the drives'],
  [whyNotWritten, 'Failed to create a verified database snapshot: database disk image is malformed', 'start it again'],
])('%o says of "%s" what to do', (wordsFor, raw, advice) => {
  const words = wordsFor(new Error(raw));
  expect(words).toContain(advice);
  // Matches EBUSY whole and EACCES by its first five letters.
  expect(words).not.toMatch(/database|E[A-Z]{4}|I\/O/);
});
