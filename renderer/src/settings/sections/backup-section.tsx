import FolderOpenOutlined from '@mui/icons-material/FolderOpenOutlined';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { dataFileName } from '@renderer/foundation/settings/data-file-name';
import { Queries } from '@shared/settings/keys';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useSettingsModel } from '../model/use-settings';
import { useControlLabel } from '../rows/control-label';
import { SettingGroup } from '../rows/setting-group';
import { SettingRow } from '../rows/setting-row';
import { SwitchRows } from '../rows/switch-row';
import { TextRow } from '../rows/text-row';

const DEFAULT_DAYS = '7';
const DAYS = NumericFilters.whole(1, 999);
const REMINDER_DAYS = Queries.SETTING_BACKUP_REMINDER_DAYS;

async function loadDatabaseInfo() {
  try {
    return accepted(await borvik.db.DATABASE_GET_INFO());
  } catch (error) {
    console.error('Failed to load database info:', error);
    return undefined;
  }
}

export function BackupSection() {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  const navigate = useNavigate();
  const { handleChange } = useSettingsModel();
  const { value: file } = useLoaded(loadDatabaseInfo, '');
  const { run } = useAction();
  const mayBackUp = useUrpSession().canCall('BACKUP_CREATE');
  const openDataFolder = () =>
    run(t('page.backup.folderFailed'), async () => {
      accepted(await borvik.db.DATABASE_SHOW_IN_FOLDER());
    });

  return (
    <>
      <SettingGroup id="settings-database" title={labelOf('settings-database')}>
        <SettingRow
          label={dataFileName(file?.databasePath) || t('page.backup.loading')}
          help={file?.fileSize && t('page.backup.size', { size: file.fileSize })}
          controlWidth="auto"
        >
          <Button size="small" variant="outlined" startIcon={<FolderOpenOutlined />} onClick={openDataFolder}>
            {t('page.backup.openFolder')}
          </Button>
        </SettingRow>
        <SettingRow label={t('page.backup.restore')} help={t('page.backup.restoreHelp')} controlWidth="auto">
          <Button size="small" disabled={!mayBackUp} onClick={() => navigate('/utilities/backup')}>
            {t('page.backup.openRestore')}
          </Button>
        </SettingRow>
      </SettingGroup>
      <SettingGroup title={t('page.backup.startUp')}>
        <SwitchRows settings={['auto_launch', 'auto_backup_enabled']} />
        <TextRow
          id="settings-auto-backup-days"
          setting="auto_backup_duration_days"
          unset={DEFAULT_DAYS}
          filter={DAYS}
        />
        <TextRow
          id="settings-backup-reminder-days"
          setting={REMINDER_DAYS}
          unset={DEFAULT_DAYS}
          filter={DAYS}
          onBlur={({ target }) => target.value === '' && handleChange(REMINDER_DAYS, DEFAULT_DAYS)}
        />
      </SettingGroup>
    </>
  );
}
