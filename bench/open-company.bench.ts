/*
 * Times opening and closing a big company file, then a backup of it while it is open, with a
 * monitor watching the delays of the event loop. The archive is deleted at the end.
 */
import { rmSync } from 'node:fs';
import { monitorEventLoopDelay } from 'node:perf_hooks';
import { createBackupArchive } from '@main/company-file/backup-archive';
import { initDataSource } from '@main/company-file/open-company';
import { bigCompanyFile } from './big-company';
import { best, milliseconds, type Report } from './report';

export default async function measureOpenCompany(report: Report): Promise<void> {
  const company = await bigCompanyFile();
  const open = async () => (await initDataSource(company, { setActive: false })).destroy();
  report('Open a company of 100,000 documents', await best(open), 500);

  const live = await initDataSource(company);
  const archive = `${company}.zip`;
  const pauses = monitorEventLoopDelay({ resolution: 1 });
  pauses.enable();
  report('Back it up while it is in use', await milliseconds(() => createBackupArchive(archive)));
  // The monitor counts in nanoseconds, so a max of 12,000,000 is reported as 12 milliseconds.
  report('The longest pause of the program meanwhile', pauses.max / 1e6);
  rmSync(archive);
  live.destroy();
}
