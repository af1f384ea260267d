import { createContext } from 'react';

/** What every row needs to know. It stays the same from screen to screen, so that only the rows that change are drawn. */
interface NavState {
  /** Icons alone. */
  compact: boolean;
  /** The reports' entry is then marked, though the screen is another one. */
  reportsMenuOpen: boolean;
  /** The routes that a "+" may open for this user. */
  mayOpen: Readonly<Record<string, boolean>>;
  go(route: string): void;
}

export const NavContext = createContext<NavState>({
  compact: false,
  reportsMenuOpen: false,
  mayOpen: {},
  go: () => {},
});
