import type { UrpSession } from '@shared/ipc/operations/users';
import { createContext, useContext } from 'react';

/** The signed-in user and the operations that the core allows them. */
export interface UrpSessionState {
  urpEnabled: boolean;
  user: UrpSession | null;
  logout(): Promise<void>;
  /** Asks the core again, after user roles were turned on or off or the user's own rights were changed. Answers him. */
  refresh(): Promise<UrpSession | null>;
  /** Whether the user may call an operation; yes as long as nothing else is known. */
  canCall(operation?: string): boolean;
}

export const UrpSessionContext = createContext<UrpSessionState>({
  urpEnabled: false,
  user: null,
  logout: async () => {},
  refresh: async () => null,
  canCall: () => true,
});

export const useUrpSession = (): UrpSessionState => useContext(UrpSessionContext);
