import { withSingleBlanks } from '@shared/format/as-seen';

/**
 * What is copied from a chat, a workbook or a PDF file brings signs and blanks along that nobody sees: a name would be
 * another one with them, a tax number too long, and no scan would find a code. Texts of several lines keep theirs.
 */
export function takePastedSigns({ inputType, data, target }: InputEvent): boolean {
  const field = target as HTMLInputElement;
  if (inputType !== 'insertFromPaste' || !data || !field.matches('input:not([type="password"])')) return false;
  let text = withSingleBlanks(data);
  // A blank at an end counts only between two words.
  if (!/\S$/.test(field.value.slice(0, field.selectionStart!))) text = text.trimStart();
  if (!/^\S/.test(field.value.slice(field.selectionEnd!))) text = text.trimEnd();
  if (text === data) return false;
  // The browser's own way, so that it can be undone.
  document.execCommand('insertText', false, text);
  return true;
}
