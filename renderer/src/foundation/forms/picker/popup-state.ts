interface PickerPopupState {
  open: boolean;
  typedSinceOpen: boolean;
  /** The name that the dialog for a new party or item opens with; none while it is closed. */
  dialogName: string | null;
}

export const PICKER_POPUP_INITIAL: Readonly<PickerPopupState> = Object.freeze({
  open: false,
  typedSinceOpen: false,
  dialogName: null,
});

type PickerPopupEvent =
  | { type: 'open' | 'close' | 'closeDialog' }
  /** Any reason but "input" means that the field set its text itself. */
  | { type: 'input'; reason: string }
  | { type: 'openDialog'; name: string };

export function pickerPopupReducer(state: PickerPopupState, event: PickerPopupEvent): PickerPopupState {
  switch (event.type) {
    case 'open':
      return { ...state, open: true };
    case 'close':
      return { ...state, open: false, typedSinceOpen: false };
    case 'input':
      return event.reason === 'input' ? { ...state, typedSinceOpen: true } : state;
    case 'openDialog':
      return { open: false, typedSinceOpen: false, dialogName: event.name.trim() };
    case 'closeDialog':
      return { ...state, dialogName: null };
  }
}
