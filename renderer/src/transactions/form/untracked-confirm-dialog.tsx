/*
 * Asks whether to save although the listed items lack something to be chosen. It is open for as
 * long as items is given, and both buttons answer through onClose.
 */
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { useLast } from '@renderer/foundation/state/use-last';
import { useFormTexts } from '../form-texts';
import { AskedItems } from './asked-items';

interface UntrackedConfirmDialogProps {
  items?: readonly string[];
  /** Without a yes, the user wants to choose what is missing. */
  onClose: (goOn: boolean) => void;
}

export function UntrackedConfirmDialog({ items, onClose }: UntrackedConfirmDialogProps) {
  const t = useFormTexts();
  // Closing makes items undefined, so the message takes its names from useLast instead.
  const shown = useLast(items);
  return (
    <ConfirmDialog
      discards
      open={items !== undefined}
      title={t('untracked.title')}
      message={shown && <AskedItems about={t('untracked.message')} names={shown} question={t('untracked.question')} />}
      confirmLabel={t('untracked.save')}
      cancelLabel={t('untracked.choose')}
      onConfirm={() => onClose(true)}
      onCancel={() => onClose(false)}
    />
  );
}
