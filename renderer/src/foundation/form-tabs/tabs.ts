import type { FormCarry } from '@renderer/foundation/forms/form-exit';

export const MAX_FORM_TABS = 10;

export interface FormTab {
  /** Never used twice while the window is open. */
  uid: number;
  /** Counts how often the tab's form was started anew. */
  formKey: number;
  /** Opened with "+", so its form is always that of a new document. */
  added: boolean;
  label?: string;
  /** The saved transaction that is shown in place of the form. */
  preview?: { txnId: number; print?: boolean; copy?: number };
  carry?: FormCarry;
  /** How many forms in it, dialogs included, hold what is not saved. */
  unsaved: number;
}

export interface FormTabs {
  list: readonly FormTab[];
  active: number;
}

let nextUid = 1;

const newTab = (added: boolean): FormTab => ({ uid: nextUid++, formKey: 0, added, unsaved: 0 });

export function firstTab(): FormTabs {
  const tab = newTab(false);
  return { list: [tab], active: tab.uid };
}

export function withNewTab({ list }: FormTabs): FormTabs {
  const tab = newTab(true);
  return { list: [...list, tab], active: tab.uid };
}

/** When the active tab closes, its right neighbour becomes active, or else the last tab. */
export function withoutTab({ list, active }: FormTabs, uid: number): FormTabs {
  const rest = list.filter((tab) => tab.uid !== uid);
  const place = list.findIndex((tab) => tab.uid === uid);
  return { list: rest, active: active === uid ? (rest[place] ?? rest.at(-1))!.uid : active };
}

/** The next tab in a direction; after the last comes the first. */
export function stepTab({ list, active }: FormTabs, step: 1 | -1): FormTabs {
  const place = list.findIndex((tab) => tab.uid === active);
  return { list, active: list[(place + step + list.length) % list.length]!.uid };
}
