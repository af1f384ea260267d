/*
 * Words the questions of the form tabs and carries out the answer. The caller holds the question
 * and clears it through onDone; the action that was held up travels inside the question as goOn
 * and runs only on confirmation. The notice about the tab limit has no such action, so both of its
 * answers merely close it.
 */
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { useTranslation } from 'react-i18next';
import { MAX_FORM_TABS } from './tabs';

/** What the user is asked before he loses what he typed, or told when no more tabs fit. */
export type Question = { kind: 'max' } | { kind: 'tab' | 'leave'; goOn: () => void };

interface TabQuestionProps {
  title: string;
  count: number;
  question: Question | undefined;
  onDone: () => void;
}

export function TabQuestion({ title, count, question, onDone }: TabQuestionProps) {
  const { t } = useTranslation('forms', { keyPrefix: 'tabs' });
  if (!question) return null;
  if (question.kind === 'max') {
    return (
      <ConfirmDialog
        open
        title={t('maxTitle')}
        message={t('maxMessage', { limit: MAX_FORM_TABS })}
        confirmLabel={t('ok')}
        onConfirm={onDone}
        onCancel={onDone}
      />
    );
  }
  const message =
    question.kind === 'tab' ? t('closeMessage', { title: title.toLowerCase() }) : t('leaveMessage', { count });
  return (
    <ConfirmDialog
      open
      title={t('closeTitle', { title })}
      message={message}
      confirmLabel={t('close')}
      discards
      onConfirm={() => {
        // The question is cleared before the action runs, so one that goOn raises in turn would
        // not be wiped out.
        onDone();
        question.goOn();
      }}
      onCancel={onDone}
    />
  );
}
