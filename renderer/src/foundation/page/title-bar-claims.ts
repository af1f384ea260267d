import { createStore } from '@renderer/foundation/state/store';
import { MenuType } from '@shared/ipc/menu-type';
import { useLayoutEffect, useSyncExternalStore } from 'react';

/** Who draws the top of the window: the application frame, or the thin title strip in one of its tones. */
export type TitleBarOwner = { kind: 'shell' } | { kind: 'strip'; tone: TitleBarTone; menu?: MenuType };
type TitleBarTone = 'canvas' | 'dark';

const NO_CLAIM: TitleBarOwner = { kind: 'strip', tone: 'canvas' };

/** The last one is on top. */
const claims = createStore<readonly TitleBarOwner[]>([]);

/** Puts a claim on top and answers its release. */
export function claimTitleBar(owner: TitleBarOwner): () => void {
  // Another claim may be of the same owner.
  const claim = { ...owner };
  claims.set([...claims.get(), claim]);
  return () => claims.set(claims.get().filter((other) => other !== claim));
}

export const currentTitleBarOwner = (): TitleBarOwner => claims.get().at(-1) ?? NO_CLAIM;
export const useTitleBarOwner = (): TitleBarOwner => useSyncExternalStore(claims.watch, currentTitleBarOwner);
export const hasTitleBarClaim = (): boolean => claims.get().length > 0;
export const hasShellClaim = (): boolean => claims.get().some(({ kind }) => kind === 'shell');

/** Holds one claim while the screen is shown and `when` is true. A strip may name its menu. */
export function useClaimTitleBar(
  kind: TitleBarOwner['kind'],
  tone: TitleBarTone = 'canvas',
  when = true,
  menu?: MenuType,
): void {
  useLayoutEffect(() => {
    if (when) return claimTitleBar(kind === 'shell' ? { kind } : { kind, tone, menu });
  }, [kind, tone, when, menu]);
}

/** The application menu that goes with the top of the window. */
export function appMenuFor(owner: TitleBarOwner, claimed: boolean): MenuType {
  if (owner.kind === 'shell') return MenuType.DEFAULT_MENU;
  if (owner.menu) return owner.menu;
  return owner.tone === 'dark' || !claimed ? MenuType.LOGIN_MENU : MenuType.HELP_MENU;
}
