const OWN_ENTER = ['TEXTAREA', 'BUTTON', 'A', 'SELECT'];
const OWN_ENTER_ROLES = ['button', 'option', 'menuitem', 'tab', 'checkbox', 'switch'];

type Pressed = Pick<HTMLElement, 'tagName' | 'isContentEditable' | 'getAttribute'>;

/** Whether Enter, pressed on this element of a dialog, may submit the dialog. */
export function enterSubmits(element: Pressed | null): boolean {
  if (!element) return true;
  const role = element.getAttribute('role') ?? element.getAttribute('type') ?? '';
  // A section of a date field counts as an ordinary text field.
  if (role === 'spinbutton') return true;
  if (OWN_ENTER.includes(element.tagName) || element.isContentEditable) return false;
  if (OWN_ENTER_ROLES.includes(role)) return false;
  if (role === 'combobox' && element.tagName !== 'INPUT') return false;
  return element.getAttribute('aria-expanded') !== 'true';
}
