import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import Stack from '@mui/material/Stack';
import { DialogBody } from '@renderer/foundation/forms/dialogs';
import { FormActionBar } from '@renderer/foundation/forms/form-action-bar';
import { FormShell } from '@renderer/foundation/forms/forms';
import { ErrorState } from '@renderer/foundation/grid/error-state';
import { ALERT_DENSE_CLASS } from '@renderer/theme/tokens';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { DuplicatePhoneDialog } from '../duplicate-phone';
import { PartyFormFields } from './party-form-fields';
import { type PartyFormOptions, type PartyFormState, usePartyForm } from './use-party-form';

export interface PartyFormProps extends PartyFormOptions {
  /** "page" is a part of a page, "shell" a whole page, "dialog" the inside of one. */
  variant?: 'page' | 'shell' | 'dialog';
  /** The number that the party now has: one that was added for a reminder meanwhile must not be saved over. */
  storedPhone?: string | null;
  onCancel?: () => void;
  onDelete?: () => void;
}

/** The one form on which a party is added or edited. */
export function PartyForm({ partyId, initialName, onSaved, ...host }: PartyFormProps) {
  const { t } = useTranslation('parties');
  const form = usePartyForm({ partyId, initialName, onSaved });
  if (form.loadError) return <ErrorState message={form.loadError} onRetry={form.reload} />;
  if (!form.loaded) {
    return (
      <Box sx={{ display: 'flex', justifyContent: 'center', p: 6 }}>
        <CircularProgress aria-label={t('form.loading')} />
      </Box>
    );
  }
  return <LoadedForm key={partyId} form={form} {...host} />;
}

type LoadedFormProps = Omit<PartyFormProps, keyof PartyFormOptions> & { form: PartyFormState };

function LoadedForm({ form, variant = 'page', storedPhone, onCancel, onDelete }: LoadedFormProps) {
  const { t } = useTranslation(['parties', 'forms']);
  const isNew = form.mode === 'create';
  const cancel = onCancel && (() => form.confirmNavigation(onCancel));
  const [quick, setQuick] = useState(variant === 'dialog' && isNew);
  // The quick form hides the code, so an error in it opens the whole form.
  if (quick && form.errors.partyCode) setQuick(false);
  const takePhone = useEffectEvent(() => {
    const before = form.untouched.phoneNumber;
    form.prefill(({ phoneNumber }) => (phoneNumber === before ? { phoneNumber: storedPhone ?? '' } : {}));
  });
  const knownPhone = useRef(storedPhone);
  useEffect(() => {
    if (storedPhone === knownPhone.current) return;
    knownPhone.current = storedPhone;
    takePhone();
  }, [storedPhone]);
  const saveAndNew = { label: t('forms:shell.split.new'), shortcut: 'CTRL_N' };

  const alert = form.message && (
    <Alert severity="error" onClose={form.clearMessage} className={variant === 'shell' ? ALERT_DENSE_CLASS : undefined}>
      {form.message}
    </Alert>
  );
  const fields = <PartyFormFields form={form} quick={quick} />;
  const questions = (
    <>
      <DuplicatePhoneDialog question={form.phoneQuestion} onAnswer={form.answerPhoneQuestion} />
    </>
  );

  if (variant === 'dialog') {
    return (
      <DialogBody
        start={
          quick ? (
            <Button onClick={() => setQuick(false)}>{t('forms:shell.moreDetails')}</Button>
          ) : (
            !isNew &&
            onDelete && (
              <Button color="error" onClick={onDelete} disabled={form.saving}>
                {t('forms:shell.delete')}
              </Button>
            )
          )
        }
        cancelLabel={t('form.cancel')}
        secondaryAction={isNew ? { ...saveAndNew, onClick: form.saveAndNew, disabled: form.saving } : undefined}
        primaryAction={{ label: t('form.save'), onClick: form.save, loading: form.saving, shortcut: 'CTRL_S' }}
      >
        <Stack sx={{ gap: 2, pt: 1 }}>
          {alert}
          {fields}
        </Stack>
        {questions}
      </DialogBody>
    );
  }

  const actionBar = (
    <FormActionBar
      onDelete={isNew ? undefined : onDelete}
      onCancel={cancel}
      split={isNew ? [{ ...saveAndNew, id: 'new', run: form.saveAndNew }] : undefined}
      onSave={form.save}
      saving={form.saving}
      maySave={form.maySave}
    />
  );
  if (variant === 'shell') {
    return (
      <FormShell banner={alert} actionBar={actionBar} after={questions}>
        {fields}
      </FormShell>
    );
  }
  return (
    <Stack sx={{ gap: 2 }}>
      {alert}
      {fields}
      {actionBar}
      {questions}
    </Stack>
  );
}
