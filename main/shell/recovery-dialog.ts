/*
 * Decides how startup goes on when a company file did not open, by turning an error summary into a
 * list of buttons and the text above them. The error's category settles which backups and which
 * moved file are looked up, and those findings shape both the text and the buttons. Each button
 * carries either a finished choice or a function that asks further, and the question comes back
 * until one of them yields a decision. Only a missing file at a hidden start that nobody awaits
 * skips the question: it is waited for and then retried.
 */
import { existsSync, statSync } from 'node:fs';
import { normalize } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { Question } from '@desktop/types';
import { userDataDir } from '@main/app-folders';
import { findInDataFolder } from '@main/companies/moved-folder';
import { listCompanyBackups } from '@main/company-file/company-backups';
import { listedCompanies } from '@main/company-file/company-folders';
import type { DbInitErrorSummary, RecoveryChoice } from '@main/company-file/startup-recovery';
import { logger } from '@main/logger';
import { startsHidden } from '@main/services/auto-launch';
import { samePath } from '@main/support/files';
import type { BackupFile } from '@shared/ipc/operations/backup';
import dayjs from 'dayjs';
import { askAtStart, comeUp } from './questions-at-start';
import {
  backupLabel,
  COMPANY_NOT_FOUND,
  chooseBackup,
  chooseItsFile,
  chooseOtherCompany,
  openFound,
} from './recovery-choices';
import { shellState } from './state';

/** With these a backup helps. A company that another program holds has newer books than any. */
const NEEDS_BACKUP = new Set<DbInitErrorSummary['category']>([
  'missing',
  'no-company',
  'integrity',
  'foreign-key',
  'migration',
  'unknown',
]);

const DRIVE_CHECK_MS = 3000;
/** The newest backups are named at once, the others when one is chosen. */
const BACKUPS_NAMED = 3;

/** After a start at login a drive may still be on its way, and nobody looks yet: the program waits for it quietly. */
async function waitForDrive(path: string): Promise<void> {
  // The signal is taken once, on entry, because noteCall aborts this controller and puts a new one
  // in its place; reading the state later would miss the abort. An abort also rejects the running
  // wait, which is swallowed so that the loop condition can end the loop.
  const { signal } = shellState.nextCall;
  do await wait(DRIVE_CHECK_MS, undefined, { signal }).catch(() => undefined);
  while (!existsSync(path) && !signal.aborted);
}

function describeBackups(backups: BackupFile[]): string[] {
  // With five backups this is 2, so three are named and "2 older" follows; with two it is -1 and
  // the extra line is left out.
  const older = backups.length - BACKUPS_NAMED;
  return [
    '',
    'You can go on with a backup of this company:',
    ...backups.slice(0, BACKUPS_NAMED).map((backup) => `• ${backupLabel(backup)}`),
    ...(older > 0 ? [`• ${older} older`] : []),
  ];
}

type FoundFile = ReturnType<typeof findInDataFolder>;

const describeFound = (path: string): string[] => [
  '',
  'A file of that name lies in the data folder of this computer, as after a move from another one:',
  `• ${normalize(path)}, last changed ${dayjs(statSync(path).mtime).format('D MMM YYYY, HH:mm')}`,
];

function describeProblem(
  summary: DbInitErrorSummary,
  found: FoundFile,
  backups: BackupFile[],
): Pick<Question, 'title' | 'message' | 'detail'> {
  const { category, dbPath, backupExists, backupPath } = summary;
  // The name comes from the list of companies, matched by path. A file that is not listed has no
  // name, and the message then does without one.
  const name = listedCompanies(userDataDir()).find(({ path }) => samePath(path, dbPath))?.name;
  const detail = [summary.message];
  if (found) detail.push(...describeFound(found.path));
  if (backups.length > 0) detail.push(...describeBackups(backups));
  detail.push('', `Database file: ${normalize(dbPath)}`);
  if (backupExists) detail.push(`A pre-upgrade backup is available at: ${backupPath}`);
  return category === 'missing'
    ? {
        title: COMPANY_NOT_FOUND,
        message: name ? `Borvik cannot find your company "${name}".` : 'Borvik cannot find your company.',
        detail: detail.join('\n'),
      }
    : {
        title: 'Borvik — Database Problem',
        message: 'Borvik could not open your company database.',
        detail: detail.join('\n'),
      };
}

/** Asks what to do about a company file that does not open. */
export async function showRecoveryDialog(summary: DbInitErrorSummary): Promise<RecoveryChoice> {
  const isMissing = summary.category === 'missing';
  // Returning 'retry' without a question leaves it to the caller to open the file again, whether
  // the wait ended because the file appeared or because the user called for the program.
  if (isMissing && startsHidden() && !shellState.isAwaited) {
    await waitForDrive(summary.dbPath);
    return 'retry';
  }
  const needsBackup = NEEDS_BACKUP.has(summary.category);
  // Both a category that needs no backup and a listing that failed and was logged end as an empty
  // list, so the question is still asked without backups.
  const backups = (needsBackup && (await listCompanyBackups(summary.dbPath).catch(logger.error))) || [];
  const found = isMissing ? findInDataFolder(userDataDir(), summary.dbPath) : undefined;
  // The order matters: the answer is an index into this list, the first entry is the default
  // button and the last one the cancel button. So 'Quit' has to stay last, and a found file makes
  // opening it the default in place of 'Retry'.
  const choices: [label: string, choice: RecoveryChoice | (() => Promise<RecoveryChoice | undefined>)][] = [];
  if (found) choices.push(['Open That File', () => openFound(found)]);
  choices.push(['Retry', 'retry']);
  if (isMissing) choices.push(['Find Its File', () => chooseItsFile(summary.dbPath)]);
  if (needsBackup) choices.push(['Use a Backup', () => chooseBackup(backups, summary.dbPath)]);
  if (summary.backupExists) choices.push(['Open Backup Folder', 'open-backup']);
  choices.push(['Open Another Company', () => chooseOtherCompany(summary.dbPath)], ['Quit', 'quit']);

  while (true) {
    const { button } = await askAtStart({
      kind: 'error',
      ...describeProblem(summary, found, backups),
      buttons: choices.map(([label]) => label),
      defaultButton: 0,
      cancelButton: choices.length - 1,
    });
    // An index that matches no entry counts as 'retry'.
    const choice = choices[button]?.[1] ?? 'retry';
    const decided = typeof choice === 'function' ? await choice() : choice;
    if (decided === 'retry') await comeUp();
    // A function that answers undefined has settled nothing, so the loop asks again with the same
    // findings.
    if (decided) return decided;
  }
}
