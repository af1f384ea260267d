import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { ErrorState } from '@renderer/foundation/grid/error-state';
import { showToast } from '@renderer/foundation/page/toasts';
import { type NamedParty, partyNameOf } from '@renderer/foundation/parties/party-name';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLast } from '@renderer/foundation/state/use-last';
import { formatCurrency } from '@shared/format/currency';
import { reminderDay } from '@shared/payment-reminders/reminder-days';
import { type Ref, useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';

interface RemindedParty extends NamedParty {
  amount: number | null;
}

interface SetPaymentReminderDialogProps {
  /** Whose dates to set; none closes the dialog. */
  party: RemindedParty | null;
  onClose: () => void;
  onSaved?: () => void;
}

/** The day on which the user wants to collect from a party, and until when the daily summary leaves it out. */
export function SetPaymentReminderDialog({ party, onClose, onSaved }: SetPaymentReminderDialogProps) {
  const { t } = useTranslation('parties');
  const shown = useLast(party);
  return (
    <Modal open={party !== null} onClose={onClose} title={t('reminder.set.title')} size="form-s" rawContent>
      {shown && <ReminderForm party={shown} onClose={onClose} onSaved={onSaved} />}
    </Modal>
  );
}

interface Choice {
  ticked: boolean;
  /** Kept while the box is unticked. */
  day: string;
}

function choiceOf(stored: string | null | undefined): Choice {
  const day = reminderDay(stored);
  return { ticked: day !== null, day: day ?? '' };
}

function ReminderForm({ party, onClose, onSaved }: SetPaymentReminderDialogProps & { party: RemindedParty }) {
  const { t } = useTranslation('parties');
  const { nameId } = party;
  const form = useForm({
    initial: { remindOn: choiceOf(null), snooze: choiceOf(null) },
    stored: {
      id: nameId,
      load: async () => accepted(await borvik.db.PAYMENT_REMINDER_GET_STATUS(nameId)),
      toValues: (dates) => ({ remindOn: choiceOf(dates?.remindOnDate), snooze: choiceOf(dates?.ignoreTillDate) }),
      failed: t('reminder.set.loadFailed'),
    },
    onFailure: showToast.error,
  });
  const {
    values: { remindOn, snooze },
    loaded,
    change,
  } = form;
  const { busy: removing, run } = useAction();
  const busy = form.saving || removing;
  const firstBox = useRef<HTMLInputElement>(null);
  useEffect(() => {
    if (loaded) firstBox.current?.focus();
  }, [loaded]);

  const finish = (said: string) => {
    showToast.success(said);
    onSaved?.();
    onClose();
  };
  const chosenDay = ({ ticked, day }: Choice) => (ticked && day) || null;
  const save = () =>
    form.save(t('reminder.set.failed'), async ({ remindOn, snooze }) => {
      const dates = { remindOn: chosenDay(remindOn), ignoreTill: chosenDay(snooze) };
      accepted(await borvik.db.PAYMENT_REMINDER_SET({ nameId, ...dates }));
      finish(t('reminder.set.saved'));
    });
  const remove = () =>
    run(t('reminder.set.failed'), async () => {
      accepted(await borvik.db.PAYMENT_REMINDER_DELETE(nameId));
      finish(t('reminder.set.deleted'));
    });

  const canSave = loaded && [remindOn, snooze].every(({ ticked, day }) => !ticked || day);
  return (
    <DialogBody
      start={
        <Button color="error" onClick={remove} disabled={busy}>
          {t('reminder.set.delete')}
        </Button>
      }
      primaryAction={{
        label: t('reminder.set.done'),
        onClick: save,
        disabled: !canSave,
        disabledReason: loaded ? t('reminder.set.noDate') : undefined,
        loading: busy,
      }}
    >
      <DialogFormBody>
        <Box sx={{ display: 'flex', justifyContent: 'space-between', gap: 2 }}>
          <Typography sx={{ fontWeight: 'fontWeightBold', overflowWrap: 'anywhere' }}>{partyNameOf(party)}</Typography>
          <Typography variant="amount" noWrap sx={{ color: 'success.main', flexShrink: 0 }}>
            {formatCurrency(party.amount)}
          </Typography>
        </Box>
        {form.loadError && <ErrorState compact message={form.loadError} onRetry={form.reload} />}
        <DayChoice
          inputRef={firstBox}
          label={t('reminder.set.remindOn')}
          dateLabel={t('reminder.set.remindOnDate')}
          choice={remindOn}
          disabled={!loaded}
          onChange={(remindOn) => change({ remindOn })}
        />
        <DayChoice
          label={t('reminder.set.snooze')}
          dateLabel={t('reminder.set.snoozeDate')}
          choice={snooze}
          disabled={!loaded}
          onChange={(snooze) => change({ snooze })}
        />
        <Typography variant="secondary">
          {t(remindOn.ticked ? 'reminder.set.noteRemind' : 'reminder.set.noteDefault')}
        </Typography>
      </DialogFormBody>
    </DialogBody>
  );
}

interface DayChoiceProps {
  inputRef?: Ref<HTMLInputElement>;
  label: string;
  dateLabel: string;
  choice: Choice;
  disabled: boolean;
  onChange: (choice: Choice) => void;
}

function DayChoice({ inputRef, label, dateLabel, choice, disabled, onChange }: DayChoiceProps) {
  return (
    <Box sx={{ display: 'flex', alignItems: 'center', justifyContent: 'space-between', gap: 1 }}>
      <FormControlLabel
        label={label}
        control={
          <Checkbox
            slotProps={{ input: { ref: inputRef } }}
            checked={choice.ticked}
            disabled={disabled}
            onChange={({ target }) => onChange({ ...choice, ticked: target.checked })}
          />
        }
      />
      <Box sx={{ width: 170, flexShrink: 0 }}>
        <AppDateInput
          ariaLabel={dateLabel}
          fullWidth
          disabled={disabled || !choice.ticked}
          value={choice.day}
          onChange={(day) => onChange({ ...choice, day })}
        />
      </Box>
    </Box>
  );
}
