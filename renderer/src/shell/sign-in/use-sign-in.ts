import { ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import type { RemoteOperation } from '@shared/ipc/operations';
import type { UrpSession } from '@shared/ipc/operations/users';
import { useState } from 'react';
import { flushSync } from 'react-dom';

type Attempt = () => ReturnType<RemoteOperation<'URP_LOGIN'>>;

/** Runs one attempt at a time and keeps the words of the last one that failed. */
export function useSignIn(fallback: string, onSignedIn: (user: UrpSession) => void) {
  const [error, setError] = useState('');
  const [running, setRunning] = useState(false);

  /** Returns true only if the core refused: false after a sign-in, and false if the request itself failed. */
  const signIn = async (attempt: Attempt): Promise<boolean> => {
    setError('');
    setRunning(true);
    const end = (message: string) =>
      flushSync(() => {
        setError(message);
        setRunning(false);
      });
    try {
      const reply = await attempt();
      if ('user' in reply) {
        onSignedIn(reply.user);
        return false;
      }
      end(ipcFailure(reply, fallback) ?? fallback);
      return true;
    } catch (error) {
      end(ipcErrorMessage(error, fallback));
      return false;
    }
  };
  return { error, setError, running, signIn };
}
