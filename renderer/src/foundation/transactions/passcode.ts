import type { TxnPasscodeRefusal } from '@shared/ipc/answers';

const PASSCODE_LENGTH = 4;

function needsTxnPasscode(reply: unknown): reply is TxnPasscodeRefusal {
  const { ok, kind } = (reply ?? {}) as { ok?: unknown; kind?: unknown };
  return ok === false && kind === 'PASSCODE_REQUIRED';
}

export const isCompletePasscode = (text: string): boolean => [...text].length === PASSCODE_LENGTH;

export const fourChars = (text: string): string => [...text].slice(0, PASSCODE_LENGTH).join('');

/** The second argument of a delete; a save spreads it into its record. */
export const passcodeArg = (passcode?: string): { passcode: string } | undefined =>
  passcode ? { passcode } : undefined;

/** Sends a protected request; the first time without a passcode. */
export type ProtectedCall<Reply> = (passcode?: string) => Promise<Reply>;

/**
 * Sends the request again with what the user types, for as long as the core wants the passcode. `ask` is told why the
 * last one was refused. Answers the first other reply, or null when the user gives up.
 */
export async function runWithTxnPasscode<Reply>(
  call: ProtectedCall<Reply>,
  ask: (error: string | null) => Promise<string | null>,
): Promise<Exclude<Reply, TxnPasscodeRefusal> | null> {
  let reply = await call();
  let error: string | null = null;
  while (needsTxnPasscode(reply)) {
    const passcode = await ask(error);
    if (passcode === null) return null;
    reply = await call(passcode);
    if (needsTxnPasscode(reply)) error = reply.code || reply.message;
  }
  return reply as Exclude<Reply, TxnPasscodeRefusal>;
}
