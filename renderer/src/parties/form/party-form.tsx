import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import Stack from '@mui/material/Stack';
import { borvik } from '@renderer/bridge';
import { toYmd } from '@renderer/foundation/dates/day-keys';
import { ConfirmDialog, DialogBody } from '@renderer/foundation/forms/dialogs';
import { FormActionBar } from '@renderer/foundation/forms/form-action-bar';
import { FormShell } from '@renderer/foundation/forms/forms';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { ErrorState } from '@renderer/foundation/grid/error-state';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { ALERT_DENSE_CLASS } from '@renderer/theme/tokens';
import type { Party } from '@shared/ipc/operations/parties';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { readPartyExtras } from '../use-party-extras';
import { PartyFormFields } from './party-form-fields';
import { partyFormFromRecord } from './party-form-model';
import { newParty, type PartyFormStart, type SavedHow, usePartyForm } from './use-party-form';

export interface PartyFormProps {
  /** The party to edit; a new one without it. */
  partyId?: number;
  /** What a new party is called at first. */
  initialName?: string;
  /** "page" is a part of a page, "shell" a whole page, "dialog" the inside of one. */
  variant?: 'page' | 'shell' | 'dialog';
  onSaved: (party: Party, how: SavedHow) => void;
  onCancel?: () => void;
  onDelete?: () => void;
}

/** The one form on which a party is added or edited. */
export function PartyForm({ partyId, initialName, ...host }: PartyFormProps) {
  const [start] = useState(() => newParty(initialName));
  return partyId === undefined ? <Form start={start} {...host} /> : <StoredPartyForm partyId={partyId} {...host} />;
}

type Host = Omit<PartyFormProps, 'partyId' | 'initialName'>;

/** There is nothing to save before the party was read. */
function StoredPartyForm({ partyId, ...host }: Host & { partyId: number }) {
  const { t } = useTranslation('parties');
  const stored = useLoaded(
    async (): Promise<PartyFormStart> => {
      const [answer, extras] = await Promise.all([borvik.parties.getById(partyId), readPartyExtras()]);
      const party = accepted(answer);
      if (!party) throw new Error(t('form.errors.loadFailed'));
      return {
        partyId,
        values: partyFormFromRecord(party, extras?.[partyId], toYmd(new Date())),
        hasOpening: party.openingBalance !== undefined,
        hasExtras: extras !== undefined,
      };
    },
    t('form.errors.loadFailed'),
    partyId,
  );
  if (stored.error) return <ErrorState message={stored.error} onRetry={stored.reload} />;
  if (stored.value?.partyId !== partyId) {
    return (
      <Box sx={{ display: 'flex', justifyContent: 'center', p: 6 }}>
        <CircularProgress aria-label={t('form.loading')} />
      </Box>
    );
  }
  return <Form key={partyId} start={stored.value} {...host} />;
}

function Form({ start, variant = 'page', onSaved, onCancel, onDelete }: Host & { start: PartyFormStart }) {
  const { t } = useTranslation(['parties', 'forms']);
  const form = usePartyForm(start, onSaved);
  const isNew = form.mode === 'create';
  const unsaved = useUnsavedChanges(form.isChanged);
  const cancel = onCancel && (() => unsaved.leave(onCancel));
  const [quick, setQuick] = useState(variant === 'dialog' && isNew);
  // The code that is taken has to be seen to be changed.
  if (quick && form.errors.partyCode) setQuick(false);
  const saveAndNew = { label: t('forms:shell.split.new'), shortcut: 'CTRL_N' };

  const alert = form.message && (
    <Alert severity="error" onClose={form.clearMessage} className={variant === 'shell' ? ALERT_DENSE_CLASS : undefined}>
      {form.message}
    </Alert>
  );
  const fields = <PartyFormFields form={form} quick={quick} />;
  const questions = (
    <>
      <ConfirmDialog
        open={form.phoneQuestion !== undefined}
        title={t('form.duplicatePhoneTitle')}
        message={form.phoneQuestion}
        confirmLabel={t('form.saveAnyway')}
        cancelLabel={t('form.cancel')}
        onConfirm={() => form.answerPhoneQuestion(true)}
        onCancel={() => form.answerPhoneQuestion(false)}
      />
      {unsaved.question}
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
        onCancel={cancel}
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
