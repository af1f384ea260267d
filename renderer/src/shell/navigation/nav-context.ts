import { createContext } from 'react';

/** What every row of the navigation needs to know. */
export interface NavState {
  /** Icons alone. */
  compact: boolean;
  /** The entry of the current screen. */
  activeRoute?: string;
  mayAdd(route: string): boolean;
  go(route: string): void;
}

export const NavContext = createContext<NavState>({ compact: false, mayAdd: () => false, go: () => {} });
