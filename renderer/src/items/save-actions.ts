import type { DialogAction } from '@renderer/foundation/forms/dialogs';
import { texts } from '@renderer/texts/texts';

interface SaveState {
  saving: boolean;
  /** Leaves out "Save & New", as when a stored record is edited. */
  single?: boolean;
  /** False until the record to edit has arrived. */
  loaded?: boolean;
}

/** The buttons of a dialog that adds or edits a record, for its `DialogBody`. */
export function saveActions(
  save: (andNew: boolean) => unknown,
  { saving, single = false, loaded = true }: SaveState,
): { primaryAction: DialogAction; secondaryAction?: DialogAction } {
  return {
    primaryAction: {
      label: texts.t('actions.save'),
      onClick: () => save(false),
      disabled: !loaded,
      loading: saving,
      shortcut: 'CTRL_S',
    },
    secondaryAction: single
      ? undefined
      : { label: texts.t('items:form.saveNew'), onClick: () => save(true), disabled: saving, shortcut: 'CTRL_N' },
  };
}
