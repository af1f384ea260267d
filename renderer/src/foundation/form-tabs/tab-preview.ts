import { type ComponentType, createContext } from 'react';

export interface TabPreviewProps {
  txnId: number;
  autoPrint?: boolean;
  /** 1 to 3 marks the document as that copy. */
  copy?: number;
  onClose: () => void;
}

/** What shows a saved document in the tab of its form. The frame provides it, since printing lies above the forms. */
export const TabPreviewContext = createContext<ComponentType<TabPreviewProps>>(() => null);
