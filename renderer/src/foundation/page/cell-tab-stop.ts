import { createContext } from 'react';

/**
 * The tab index for a control inside a grid cell. A grid is one stop of the Tab key and its arrows move inside it,
 * so only the control of the cell that the arrows have reached may be a stop. Outside a grid it is an ordinary one.
 */
export const CellTabStop = createContext(0);
