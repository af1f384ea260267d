import DialogContentText from '@mui/material/DialogContentText';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { ConfirmDialog, DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { accepted } from '@renderer/foundation/requests/failures';
import { bumpFirmsVersion } from '@renderer/foundation/settings/firms-version';
import type { CompanyFileEntry, ListedCompany } from '@shared/ipc/operations/companies';
import { useState } from 'react';
import { Message, useCompanyTexts } from './texts';
import type { PasscodePrompt } from './use-companies';

interface DialogProps {
  open: boolean;
  onClose: () => void;
}

const NO_COMPANY = { name: '', phone: '', email: '' };

/** The form lives outside the dialog, so that what was typed is still there when it is opened again. */
export function NewCompanyDialog({
  open,
  onClose,
  onCreated,
}: DialogProps & { onCreated: (company: ListedCompany) => void }) {
  const t = useCompanyTexts();
  const form = useForm({ initial: NO_COMPANY });
  const create = () =>
    form.save(t('createFailed'), async ({ name, phone, email }) => {
      const company = { name: name.trim(), phone: phone.trim() || undefined, email: email.trim() || undefined };
      const created = accepted(await borvik.db.COMPANY_CREATE(company));
      form.reset(NO_COMPANY);
      onClose();
      onCreated(created);
    });
  const close = () => {
    if (form.saving) return;
    form.clearMessage();
    onClose();
  };
  return (
    <Modal
      open={open}
      onClose={close}
      title={t('new')}
      size="form-s"
      primaryAction={{
        label: t(form.saving ? 'creating' : 'create'),
        onClick: create,
        disabled: form.saving || !form.values.name.trim(),
      }}
    >
      <DialogFormBody>
        <DialogContentText>{t('newText')}</DialogContentText>
        <TextField autoFocus required label={t('businessName')} {...form.field('name')} {...atMost(256)} />
        <TextField label={t('phone')} {...form.field('phone')} {...atMost(25)} />
        <TextField label={t('email')} {...form.field('email')} helperText={t('optional')} {...atMost(256)} />
        <Message severity="error" text={form.message} />
      </DialogFormBody>
    </Modal>
  );
}

type RenameProps = DialogProps & { oldName: string; onRenamed: (name: string) => void };

export function RenameCompanyDialog(props: RenameProps) {
  const t = useCompanyTexts();
  return (
    <Modal open={props.open} onClose={props.onClose} title={t('renameTitle')} size="form-s" rawContent>
      <RenameForm {...props} />
    </Modal>
  );
}

function RenameForm({ oldName, onRenamed, onClose }: RenameProps) {
  const t = useCompanyTexts();
  const form = useForm({ initial: { name: oldName } });
  const rename = () =>
    form.save(t('renameFailed'), async ({ name }) => {
      accepted(await borvik.db.COMPANY_RENAME({ oldName, newName: name.trim() }));
      // The corner of the window may show it.
      bumpFirmsVersion();
      onClose();
      onRenamed(name.trim());
    });
  return (
    <DialogBody primaryAction={{ label: t('rename'), onClick: rename, disabled: !form.values.name.trim() }}>
      <DialogFormBody>
        <DialogContentText>{t('renameText')}</DialogContentText>
        <TextField autoFocus label={t('displayName')} {...form.field('name')} {...atMost(256)} />
        <Message severity="error" text={form.message} />
      </DialogFormBody>
    </DialogBody>
  );
}

type DeleteProps = DialogProps & { onConfirm: (name: string, passcode?: string) => void };

export function DeleteCompanyDialog({
  open,
  onClose,
  company,
  onConfirm,
}: DeleteProps & { company: CompanyFileEntry }) {
  const t = useCompanyTexts();
  const action = company.fileMissing ? 'remove' : 'delete';
  return (
    <ConfirmDialog
      open={open}
      severity="error"
      title={t(`${action}Title`)}
      message={t(`${action}Text`, { name: company.name })}
      confirmLabel={t(action)}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        onConfirm(company.name);
      }}
    />
  );
}

export function PasscodeDialog({ open, onClose, prompt, onConfirm }: DeleteProps & { prompt: PasscodePrompt }) {
  const t = useCompanyTexts();
  // Each new prompt, also the one after a wrong passcode, starts with an empty field.
  const [typed, setTyped] = useState({ prompt, text: '' });
  const passcode = typed.prompt === prompt ? typed.text : '';
  return (
    <Modal
      open={open}
      onClose={onClose}
      title={t(`passcodeTitle.${prompt.kind}`)}
      size="form-s"
      primaryAction={{
        label: t('delete'),
        color: 'error',
        disabled: !passcode,
        onClick: () => onConfirm(prompt.name, passcode),
      }}
    >
      <DialogFormBody>
        <DialogContentText role="alert">{prompt.message}</DialogContentText>
        <TextField
          autoFocus
          type="password"
          autoComplete="off"
          label={t('passcode')}
          value={passcode}
          onChange={({ target }) => setTyped({ prompt, text: target.value })}
        />
      </DialogFormBody>
    </Modal>
  );
}
