import Avatar from '@mui/material/Avatar';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { useForm } from '@renderer/foundation/forms/use-form';
import { GENERIC_FAILURE } from '@renderer/foundation/requests/failures';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useMayChangeFirm } from '../model/page-right';
import { FormDialog } from '../rows/form-dialog';
import { SettingNote } from '../rows/setting-group';
import { FirmPictureButton } from './picture-button';
import { storePicture } from './store-picture';

interface UpdateLogoModalProps {
  firmId: number;
  currentLogo: string | null;
  onClose: () => void;
}

export function UpdateLogoModal({ firmId, currentLogo, onClose }: UpdateLogoModalProps) {
  const { t } = useTranslation('settings');
  const form = useForm({ initial: { logo: currentLogo } });
  const { logo } = form.values;
  const [isTooBig, setTooBig] = useState(false);
  const mayChange = useMayChangeFirm();
  const save = () =>
    form.save(GENERIC_FAILURE, async (values) => {
      // A logo that could not be read looks like none, and must not be removed by that.
      if (form.dirty) await storePicture(firmId, 'logo', values.logo);
      onClose();
    });

  return (
    <FormDialog
      title={t('logo.title')}
      form={form}
      saveLabel={t(form.saving ? 'common:actions.saving' : 'logo.save')}
      saveDisabled={!mayChange}
      onSave={save}
      onClose={onClose}
    >
      <Stack sx={{ alignItems: 'center', gap: 2 }}>
        <Avatar
          src={logo ?? undefined}
          alt={t('firmImages.logo.preview')}
          slotProps={{ img: { sx: { objectFit: 'contain' } } }}
          sx={{
            width: 120,
            height: 120,
            border: 1,
            borderColor: 'divider',
            color: 'text.secondary',
            bgcolor: logo ? 'common.white' : 'action.hover',
          }}
        >
          {t('logo.none')}
        </Avatar>
        <Stack direction="row" sx={{ gap: 1 }}>
          <FirmPictureButton
            label={t('logo.upload')}
            accept="image/*"
            onPicture={(picture) => form.change({ logo: picture })}
            onTooBig={() => setTooBig(true)}
          />
          {logo && (
            <Button size="small" color="error" onClick={() => form.change({ logo: null })}>
              {t('common:actions.remove')}
            </Button>
          )}
        </Stack>
        <SettingNote>{t('logo.formats')}</SettingNote>
      </Stack>
      <Modal
        plain
        open={isTooBig}
        size="form-s"
        cancelLabel={false}
        onClose={() => setTooBig(false)}
        primaryAction={{ label: t('common:actions.close'), autoFocus: true, onClick: () => setTooBig(false) }}
      >
        {t('logo.tooBig')}
      </Modal>
    </FormDialog>
  );
}
