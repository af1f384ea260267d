/*
 * Asks a yes-or-no question through the shared confirm dialog, filling in translated wording and a
 * severity, while the open state, message and both callbacks pass through unchanged.
 */
import { ConfirmDialog, type ConfirmDialogProps } from '@renderer/foundation/forms/dialogs';
import { useTranslation } from 'react-i18next';

interface ConfirmModalProps extends Pick<ConfirmDialogProps, 'open' | 'title' | 'message'> {
  /**
   * An empty text counts as left out and gives the translated "yes".
   */
  confirmText?: string;
  cancelText?: string;
  /**
   * Chooses error over warning as the severity.
   */
  destructive?: boolean;
  onConfirm: () => void;
  onCancel: () => void;
}

/** The yes-or-no question before a change that cannot be undone. */
export function ConfirmModal({ title, confirmText, cancelText, destructive = false, ...dialog }: ConfirmModalProps) {
  const { t } = useTranslation();
  return (
    <ConfirmDialog
      {...dialog}
      title={title || t('confirm.title')}
      confirmLabel={confirmText || t('actions.yes')}
      cancelLabel={cancelText || t('actions.no')}
      severity={destructive ? 'error' : 'warning'}
    />
  );
}
