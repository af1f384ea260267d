import { type FormKind, TxnFormTabs } from '@renderer/foundation/form-tabs/txn-form-tabs';
import { FreshOnNavigate } from '@renderer/foundation/forms/form-exit';
import { FeatureGate } from '@renderer/foundation/settings/feature-gate';
import type { FeatureName } from '@shared/settings/feature-switches';
import { type ComponentType, createElement, Fragment, type ReactElement } from 'react';
import { Navigate, type RouteObject } from 'react-router';

export type Wrapper = (screen: ReactElement) => ReactElement;
type ScreenIn<File> = { [Name in keyof File]: File[Name] extends ComponentType ? Name : never }[keyof File];

const files = new Set<() => Promise<object>>();

/**
 * An address and its screen: the component of that name, or what the function draws, out of a file that is read when
 * the address is first opened. The wrappers stand around the screen in the order given, from the outside in.
 */
export function page<File extends object>(
  path: string,
  readFile: () => Promise<File>,
  shown: ScreenIn<File> | ((file: File) => ReactElement),
  ...wrappers: Wrapper[]
): RouteObject {
  files.add(readFile);
  const lazy = async () => {
    // Escape, pressed while the program starts, stops whatever the browser is loading.
    const file = await readFile().catch(readFile);
    const screen = typeof shown === 'function' ? shown(file) : createElement(file[shown] as ComponentType);
    // Two addresses that show the same screen do not share its state.
    return { element: <Fragment key={path}>{wrappers.reduceRight((inner, wrap) => wrap(inner), screen)}</Fragment> };
  };
  // At start-up the frame is shown while its first screen's code is still loading.
  const shared = { lazy, hydrateFallbackElement: <></> };
  return path === '' ? { index: true, ...shared } : { path, ...shared };
}

export const nothingElseToDo = () => new Promise((resolve) => requestIdleCallback(resolve));

/** Reads the code of every screen bit by bit, so that each opens at once when the user comes to it. */
export async function readScreensAhead(): Promise<void> {
  for (const readFile of files) {
    await nothingElseToDo();
    await readFile();
  }
}

/** Draws the screen anew on every navigation. */
export const fresh: Wrapper = (screen) => <FreshOnNavigate>{screen}</FreshOnNavigate>;

/** Shows the screen while its module is switched on. */
export const gate =
  (feature: FeatureName, name: string): Wrapper =>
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
