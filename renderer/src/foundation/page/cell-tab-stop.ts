import { createContext } from 'react';

/**
 * The tab index for a control inside a grid cell. The whole grid is one Tab stop, so only the control in the focused
 * cell can be tabbed to. Outside a grid the control is an ordinary stop.
 */
export const CellTabStop = createContext(0);
