import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { borvik } from '@renderer/bridge';
import { PasscodeField } from '@renderer/foundation/forms/passcode-field';
import { useForm } from '@renderer/foundation/forms/use-form';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { switchText } from '../model/page-values';
import { useSettingsModel, useSwitch } from '../model/use-settings';
import { FormDialog } from '../rows/form-dialog';
import { SettingGroup, SettingNote } from '../rows/setting-group';
import { SwitchRow } from '../rows/switch-row';
import { useHasAppPasscode } from './app-lock-status';

const PROTECTION = 'passcode_enabled';
const ASK_ON_LAUNCH = 'app_lock_ask_on_launch';

/** The passcode that locks the whole window. Its switches are written by the lock, which guards them. */
export function PasscodeSettings() {
  const { t } = useTranslation('settings');
  const { get, setSettings } = useSettingsModel();
  const isProtected = useSwitch(PROTECTION);
  const { hasPasscode, reload } = useHasAppPasscode();
  const [dialog, setDialog] = useState<{ mode: 'set' | 'remove'; thenProtect?: boolean }>();
  const isFixed = !useUrpSession().canCall('APP_LOCK_SET');
  const { runFor } = useAction();

  const onAppLockSwitch = (key: string, on: boolean) =>
    runFor(key, t('passcode.switchFailed'), async () => {
      if (get().values[key] === switchText(on)) return;
      accepted(await borvik.db.APP_LOCK_SWITCHES_SET(key === PROTECTION ? { enabled: on } : { askOnLaunch: on }));
      setSettings({ [key]: switchText(on) });
    });

  async function onDone(): Promise<void> {
    setDialog(undefined);
    await reload();
    if (dialog?.thenProtect) await onAppLockSwitch(PROTECTION, true);
    if (dialog?.mode === 'remove') for (const key of [PROTECTION, ASK_ON_LAUNCH]) await onAppLockSwitch(key, false);
  }

  return (
    <SettingGroup id="settings-passcode">
      <SwitchRow
        setting={PROTECTION}
        label={t('passcode.protection')}
        disabled={isFixed}
        onChange={(on) =>
          on && !hasPasscode ? setDialog({ mode: 'set', thenProtect: true }) : onAppLockSwitch(PROTECTION, on)
        }
      />
      <SwitchRow
        setting={ASK_ON_LAUNCH}
        label={t('passcode.askOnLaunch')}
        disabled={isFixed || !isProtected}
        onChange={(on) => onAppLockSwitch(ASK_ON_LAUNCH, on)}
      />
      <Stack direction="row" sx={{ gap: 1, mt: 1, mb: 2 }}>
        <Button size="small" variant="outlined" disabled={isFixed} onClick={() => setDialog({ mode: 'set' })}>
          {t(hasPasscode ? 'passcode.change' : 'passcode.set')}
        </Button>
        {hasPasscode && (
          <Button size="small" color="error" disabled={isFixed} onClick={() => setDialog({ mode: 'remove' })}>
            {t('passcode.remove')}
          </Button>
        )}
      </Stack>
      <SettingNote>{t('passcode.note')}</SettingNote>
      {dialog && (
        <AppPasscodeDialog
          removes={dialog.mode === 'remove'}
          hasPasscode={hasPasscode}
          onDone={onDone}
          onClose={() => setDialog(undefined)}
        />
      )}
    </SettingGroup>
  );
}

interface AppPasscodeDialogProps {
  removes: boolean;
  hasPasscode: boolean;
  onDone: () => void;
  onClose: () => void;
}

function AppPasscodeDialog({ removes, hasPasscode, onDone, onClose }: AppPasscodeDialogProps) {
  const { t } = useTranslation('settings');
  const form = useForm({
    initial: { current: '', passcode: '', repeated: '' },
    validate: ({ passcode, repeated }) => (passcode === repeated ? null : t('passcode.mismatch')),
  });
  const save = () =>
    form.save(t(removes ? 'passcode.removeFailed' : 'passcode.setFailed'), async ({ current, passcode }) => {
      accepted(
        await (removes
          ? borvik.db.APP_LOCK_CLEAR({ current })
          : borvik.db.APP_LOCK_SET({ passcode, ...(current && { current }) })),
      );
      onDone();
    });
  const bound = (name: keyof typeof form.values) => ({
    value: form.values[name],
    onChange: (text: string) => form.change({ [name]: text }),
  });
  const setTitle = hasPasscode ? 'passcode.change' : 'passcode.set';

  return (
    <FormDialog
      title={t(removes ? 'passcode.remove' : setTitle)}
      form={form}
      saveLabel={t(removes ? 'common:actions.remove' : 'passcode.save')}
      onSave={save}
      onClose={onClose}
    >
      {hasPasscode && <PasscodeField {...bound('current')} autoFocus label={t('passcode.current')} />}
      {!removes && (
        <>
          <PasscodeField {...bound('passcode')} autoFocus={!hasPasscode} label={t('passcode.new')} />
          <PasscodeField {...bound('repeated')} label={t('passcode.repeat')} />
        </>
      )}
    </FormDialog>
  );
}
