import { createContext, useContext } from 'react';

/** The reports quick menu, which opens over any screen of the frame. */
interface ReportsMenuControls {
  open: boolean;
  openMenu(): void;
  closeMenu(): void;
  toggleMenu(): void;
}

export const ReportsMenuContext = createContext<ReportsMenuControls>({
  open: false,
  openMenu: () => {},
  closeMenu: () => {},
  toggleMenu: () => {},
});

export const useReportsMenu = (): ReportsMenuControls => useContext(ReportsMenuContext);
