import { awaitPrint, type LeaveGuard } from '@renderer/foundation/page/leave-guards';
import { listLeftHref, WAY_BACK } from '@renderer/foundation/page/list-memory';
import { useNavigateFromHere } from '@renderer/foundation/page/use-navigate-from-here';
import { createContext, Fragment, type ReactNode, useContext } from 'react';
import { type NavigateFunction, useLocation } from 'react-router';

/** Values that a fresh form takes over, such as the date of the document just saved. */
export type FormCarry = Record<string, unknown>;

/** How a form leaves. */
export type FormExit =
  | { kind: 'new'; to: string; carry?: FormCarry }
  | { kind: 'list'; to: string }
  | { kind: 'preview'; to: string; txnId: number; print?: boolean; copy?: number; inPlace?: boolean }
  | { kind: 'back'; to: string; guard?: LeaveGuard };

/** What the form tabs give the form in each tab. */
export interface FormTabControls {
  hasOtherTabs(): boolean;
  resetSelf(carry?: FormCarry): void;
  closeSelf(confirm: boolean): void;
  showPreview(txnId: number, print?: boolean, copy?: number): void;
  setLabel(label?: string): void;
  /** Something in the tab would be lost with it, until the answer is called. */
  holdWork(): () => void;
}

export const FormTabContext = createContext<FormTabControls | null>(null);
/** The tab strip, given to the form of the active tab only. */
export const FormTabStripContext = createContext<ReactNode>(null);
/** Whether the tab was added with its "+" button. */
export const FormTabAddedContext = createContext(false);
export const FormCarryContext = createContext<FormCarry | null>(null);

export const useIsAddedFormTab = (): boolean => useContext(FormTabAddedContext);

/** The values carried into a new form, by its tab or by the navigation that opened it. */
export function useFormCarry(): FormCarry | null {
  const fromTab = useContext(FormCarryContext);
  const { state } = useLocation();
  return fromTab ?? (state as { formCarry?: FormCarry } | null)?.formCarry ?? null;
}

export function useFormExit(): (exit: FormExit) => void {
  const tab = useContext(FormTabContext);
  const navigate = useNavigateFromHere();
  return (exit) => leaveForm(exit, tab, navigate);
}

/** A form among several tabs leaves its tab; otherwise it goes to an address. */
export function leaveForm(exit: FormExit, tab: FormTabControls | null, navigate: NavigateFunction): void {
  if (exit.kind === 'new') {
    if (tab) tab.resetSelf(exit.carry);
    else navigate(exit.to, { replace: true, state: exit.carry && { formCarry: exit.carry } });
    return;
  }
  if (exit.kind === 'preview' && exit.print) awaitPrint();
  const go = () =>
    exit.kind === 'back'
      ? navigate(listLeftHref(exit.to), WAY_BACK)
      : navigate(exit.to, { replace: exit.kind === 'preview' && exit.inPlace });
  if (tab?.hasOtherTabs()) {
    if (exit.kind === 'preview') tab.showPreview(exit.txnId, exit.print, exit.copy);
    else tab.closeSelf(exit.kind === 'back');
  } else if (exit.kind === 'back' && exit.guard) exit.guard(go);
  else go();
}

/** Draws its content anew on every navigation, even to the same address, so that a new form starts empty. */
export function FreshOnNavigate({ children }: { children: ReactNode }) {
  return <Fragment key={useLocation().key}>{children}</Fragment>;
}
