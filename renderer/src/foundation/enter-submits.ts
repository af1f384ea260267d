const OWN_ENTER = 'textarea, button, a, select';
const OWN_ENTER_ROLES = ['button', 'option', 'menuitem', 'tab', 'checkbox', 'switch'];

/** Whether Enter, pressed on this element of a dialog, may submit the dialog. */
export function enterSubmits(element: HTMLElement | null): boolean {
  if (!element) return true;
  if (element.matches(OWN_ENTER) || element.isContentEditable) return false;
  const role = element.getAttribute('role') ?? '';
  if (OWN_ENTER_ROLES.includes(role)) return false;
  if (role === 'combobox' && !element.matches('input')) return false;
  return element.getAttribute('aria-expanded') !== 'true';
}
