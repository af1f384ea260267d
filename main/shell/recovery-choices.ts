/*
 * Gives the user ways to go on when a company is missing or damaged: show where its file lies, use
 * a backup, or open another company. The choices run through chooseWay, which asks, lets the user
 * pick a file where one is needed, and hands the work to openOrTell. That function brings up the
 * window, runs the work and turns a thrown error into a box. Each way ends in the path of a file
 * to open, or in undefined when the user went back or has read why it failed, so the caller can
 * ask again.
 */
import { existsSync } from 'node:fs';
import type { Question } from '@desktop/types';
import { userDataDir } from '@main/app-folders';
import { chooseBackupFile, chooseCompanyFile } from '@main/companies/choose-file';
import { listCompanies } from '@main/companies/company-list';
import { freeFileIn } from '@main/companies/file-names';
import { createFirstCompany } from '@main/companies/first-company';
import { followFrom, replaceMissing } from '@main/companies/moved-folder';
import { restoreBackupAsNewCompany } from '@main/companies/restore-as-company';
import { businessNamesDir, isAway } from '@main/company-file/company-folders';
import { inspectCompanyFile } from '@main/company-file/inspect-company';
import { restoreDatabaseAtomically } from '@main/company-file/restore';
import { getDataSource } from '@main/db/data-source';
import { fileWords } from '@main/db/file-trouble';
import { logger } from '@main/logger';
import { samePath } from '@main/support/files';
import type { BackupFile } from '@shared/ipc/operations/backup';
import dayjs from 'dayjs';
import { askAtStart, comeUp } from './questions-at-start';

export const COMPANY_NOT_FOUND = 'Borvik — Company Not Found';

/** What can be opened in place of a company, and how its file is come by; one that the user picks first is handed over. */
type Way = [label: string, open: (picked: string) => Promise<string>, pick?: () => Promise<string | undefined>];

/** Lets the user choose one; nothing when he goes back, or when it fails and he has read why. */
async function chooseWay(
  ways: Way[],
  question: Pick<Question, 'title' | 'message' | 'detail'>,
  label: string,
): Promise<{ path: string } | undefined> {
  // The answer's choice is an index into the options, which are listed in the order of the ways.
  // An answer without one means the first, as that is the one preselected.
  const { button, choice = 0 } = await askAtStart({
    kind: 'question',
    ...question,
    choice: { label, options: ways.map(([option]) => option), selected: 0 },
    buttons: ['Open', 'Back'],
    defaultButton: 0,
    cancelButton: 1,
  });
  if (button !== 0) return undefined;
  // A way without a picker gets one that never yields undefined, so only a file dialog that was
  // cancelled counts as going back below.
  const [, open, pick = async () => ''] = ways[choice]!;
  const picked = await pick();
  // The file is picked before openOrTell, so cancelling the dialog brings up neither the blank
  // window nor an error box.
  return picked === undefined ? undefined : openOrTell(question.title, () => open(picked));
}

async function openOrTell(title: string, open: () => Promise<string>): Promise<{ path: string } | undefined> {
  // Comes first because the work may take a while, as a restore does, and the user should see that
  // the program goes on.
  await comeUp();
  try {
    return { path: await open() };
  } catch (error) {
    logger.error(error);
    // Waiting for the answer matters: undefined goes back only after the message was read, so a
    // following question does not cover it.
    await askAtStart({
      kind: 'error',
      title,
      message: fileWords(error),
      buttons: ['OK'],
      defaultButton: 0,
      cancelButton: 0,
    });
    return undefined;
  }
}

/** Opens a missing company that lies in the data folder, and lets all others follow that folder as well. */
export const openFound = ({ path, former }: { path: string; former: string }) =>
  openOrTell(COMPANY_NOT_FOUND, async () => {
    // When this throws, the path is not returned and the user reads the reason instead.
    followFrom(userDataDir(), former);
    return path;
  });

/** Lets the user show where a missing company lies now. */
export async function chooseItsFile(missing: string): Promise<{ path: string } | undefined> {
  const path = await chooseCompanyFile('Open company file');
  if (!path) return undefined;
  return openOrTell(COMPANY_NOT_FOUND, async () => {
    // The file is inspected before anything is recorded. An objection is thrown as an error so
    // that openOrTell shows it, and replaceMissing is then not reached.
    const objection = inspectCompanyFile(path);
    if (objection) throw new Error(objection);
    replaceMissing(userDataDir(), missing, path);
    return path;
  });
}

/**
 * For an automatic backup with mayBeOf 'Shop' the label ends in 'automatic backup, may be of
 * Shop'. Each other kind is called a safety copy, and without mayBeOf the last part is dropped.
 */
export const backupLabel = ({ createdAt, kind, mayBeOf }: BackupFile): string =>
  [
    dayjs(createdAt).format('D MMM YYYY, HH:mm'),
    kind === 'automatic' ? 'automatic backup' : 'safety copy',
    ...(mayBeOf ? [`may be of ${mayBeOf}`] : []),
  ].join(', ');

/**
 * With three backups the options 0 to 2 restore them directly and option 3 asks for a file first.
 * With none, 'Another file…' is the only option left.
 */
export const chooseBackup = (backups: BackupFile[], companyFile: string) =>
  chooseWay(
    [
      ...backups.map((backup): Way => [backupLabel(backup), () => restore(backup.path, companyFile)]),
      ['Another file…', (file) => restore(file, companyFile), () => chooseBackupFile('Select a backup')],
    ],
    {
      title: 'Borvik — Use a Backup',
      message: 'Which backup should take the place of the company?',
      detail: ['What was entered after that time is not in it.', whatHappensTo(companyFile)].join(' '),
    },
    'Backup',
  );

/**
 * Tells the user beforehand what restore will do, so its test of isAway has to match the one
 * there.
 */
function whatHappensTo(companyFile: string): string {
  if (isAway(companyFile)) return 'It opens as a company of its own, and the missing one stays as it is.';
  return existsSync(companyFile) ? 'The damaged company is kept beside it.' : '';
}

async function restore(backup: string, companyFile: string): Promise<string> {
  // While the company's file is away, nothing is written in its place. The backup becomes a
  // company of its own, so the path returned differs from companyFile.
  if (isAway(companyFile)) {
    const restored = await restoreBackupAsNewCompany(backup);
    if (!restored.success) throw new Error(restored.message);
    return restored.path;
  }
  const { success, message } = await restoreDatabaseAtomically(backup, companyFile);
  // The start opens it, as any other company.
  getDataSource()?.destroy();
  // Checked only after the data source was closed, so that it is closed after a failed restore
  // too. The message then reaches the user through openOrTell.
  if (!success) throw new Error(message);
  return companyFile;
}

/** There is always one to open, so that nobody is locked out. */
export function chooseOtherCompany(instead: string) {
  // Leaves out companies whose file is missing and the one that is being replaced, as offering it
  // again would lead back to the same trouble.
  const others = listCompanies(userDataDir(), undefined).filter(
    ({ path, fileMissing }) => !fileMissing && !samePath(path, instead),
  );
  // An existing company needs no work, so its path is simply returned. When no other company is
  // left, the new one is option 0 and thus preselected.
  return chooseWay(
    [...others.map(({ name, path }): Way => [name, async () => path]), ['A new, empty company', createEmptyCompany]],
    {
      title: 'Borvik — Open Another Company',
      message: 'Which company should Borvik open?',
      detail: isAway(instead) ? 'At its next start Borvik looks for the missing one again.' : undefined,
    },
    'Company',
  );
}

async function createEmptyCompany(): Promise<string> {
  // Takes a name that is still free, so an existing 'My Company.vkf' is not overwritten.
  const path = freeFileIn(businessNamesDir(userDataDir()), 'My Company.vkf');
  await createFirstCompany(path);
  return path;
}
