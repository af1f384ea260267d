import { type FormKind, TxnFormTabs } from '@renderer/foundation/form-tabs/txn-form-tabs';
import { FreshOnNavigate } from '@renderer/foundation/forms/form-exit';
import { FeatureGate } from '@renderer/foundation/settings/feature-gate';
import { Fragment, type ReactElement } from 'react';
import { Navigate, type RouteObject } from 'react-router';

type Load = () => Promise<ReactElement>;
export type Wrapper = (screen: ReactElement) => ReactElement;

const loads = new Set<Load>();

/**
 * An address and its screen, whose code is read when the address is first opened.
 * The wrappers stand around the screen in the order given, from the outside in.
 */
export function page(path: string, load: Load, ...wrappers: Wrapper[]): RouteObject {
  loads.add(load);
  const lazy = async () => {
    const screen = wrappers.reduceRight((inner, wrap) => wrap(inner), await load());
    // Two addresses that show the same screen do not share its state.
    return { element: <Fragment key={path}>{screen}</Fragment> };
  };
  // At start-up the frame is shown while its first screen's code is still loading.
  const shared = { lazy, hydrateFallbackElement: <></> };
  return path === '' ? { index: true, ...shared } : { path, ...shared };
}

export const nothingElseToDo = () => new Promise((resolve) => requestIdleCallback(resolve));

/** Reads the code of every screen bit by bit, so that each opens at once when the user comes to it. */
export async function readScreensAhead(): Promise<void> {
  for (const load of loads) {
    await nothingElseToDo();
    await load();
  }
}

/** Draws the screen anew on every navigation. */
export const fresh: Wrapper = (screen) => <FreshOnNavigate>{screen}</FreshOnNavigate>;

/** Shows the screen while its module is switched on. */
export const gate =
  (feature: string, name: string): Wrapper =>
  (screen) => (
    <FeatureGate feature={feature} name={name}>
      {screen}
    </FeatureGate>
  );

/** Keeps several forms of the kind open as tabs; the last one that closes leads to the list. */
export const tabs =
  (kind: FormKind): Wrapper =>
  (form) => <TxnFormTabs {...kind}>{form}</TxnFormTabs>;

/** An address that stands for another one. */
export const redirect = (path: string, to: string): RouteObject => ({ path, element: <Navigate to={to} replace /> });
