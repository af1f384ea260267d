/** The browser undoes what was typed last, wherever that was. Outside the field with the focus nobody would see it. */
export const takeUnseenUndo = ({ inputType, target }: InputEvent): boolean =>
  inputType.startsWith('history') && target !== document.activeElement;
