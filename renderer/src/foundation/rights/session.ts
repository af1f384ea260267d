import type { UrpSession } from '@shared/ipc/operations/users';
import { createContext, useContext } from 'react';

/** Who works at the window, and what the core will answer him. */
export interface UrpSessionState {
  urpEnabled: boolean;
  user: UrpSession | null;
  logout(): Promise<void>;
  /** Whether the user may call an operation; yes as long as nothing else is known. */
  canCall(operation?: string): boolean;
}

export const UrpSessionContext = createContext<UrpSessionState>({
  urpEnabled: false,
  user: null,
  logout: async () => {},
  canCall: () => true,
});

export const useUrpSession = (): UrpSessionState => useContext(UrpSessionContext);
