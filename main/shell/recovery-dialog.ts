import type { DbInitErrorSummary, RecoveryChoice } from '@main/company-file/startup-recovery';
import { getDesktop } from '@main/desktop';

/** Asks what to do about a company file that does not open. */
export async function showRecoveryDialog(summary: DbInitErrorSummary): Promise<RecoveryChoice> {
  const choices: [label: string, choice: RecoveryChoice][] = [['Retry', 'retry']];
  if (summary.backupExists) choices.push(['Open Backup Folder', 'open-backup']);
  choices.push(['Quit', 'quit']);

  const detail = [summary.message, '', `Database file: ${summary.dbPath}`];
  if (summary.backupExists) detail.push(`A pre-upgrade backup is available at: ${summary.backupPath}`);
  detail.push(
    '',
    'The application will not open with an unavailable database. Retry after fixing the issue, or quit and contact support with the log file in applicationLogs.log.',
  );

  const { button } = await getDesktop().ask({
    kind: 'error',
    title: 'Borvik — Database Problem',
    message: 'Borvik could not open your company database.',
    detail: detail.join('\n'),
    buttons: choices.map(([label]) => label),
    defaultButton: 0,
    cancelButton: choices.length - 1,
  });
  return choices[button]?.[1] ?? 'retry';
}
