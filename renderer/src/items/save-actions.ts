import type { DialogAction } from '@renderer/foundation/forms/dialogs';
import { texts } from '@renderer/texts/texts';

/** The buttons of a dialog that adds or edits a small record, for its `DialogBody`; only adding has "Save & New". */
export function saveActions(
  save: (andNew: boolean) => void,
  { saving, editing = false }: { saving: boolean; editing?: boolean },
): { primaryAction: DialogAction; secondaryAction?: DialogAction } {
  return {
    primaryAction: { label: texts.t('actions.save'), onClick: () => save(false), loading: saving, shortcut: 'CTRL_S' },
    secondaryAction: editing
      ? undefined
      : { label: texts.t('items:form.saveNew'), onClick: () => save(true), disabled: saving, shortcut: 'CTRL_N' },
  };
}
