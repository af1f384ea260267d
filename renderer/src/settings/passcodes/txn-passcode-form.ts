import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { isCompletePasscode } from '@renderer/foundation/transactions/passcode';
import { texts } from '@renderer/texts/texts';

export type TxnPasscodeMode = 'set' | 'change' | 'clear' | 'reset';

export const EMPTY_PASSCODES = { current: '', passcode: '', repeated: '', loginPasscode: '' };
type Passcodes = typeof EMPTY_PASSCODES;

/** The key of the first problem's text. */
export function txnPasscodeFormError(mode: TxnPasscodeMode, typed: Passcodes, resetAsks: boolean): string | null {
  if (mode === 'reset') return resetAsks && !typed.loginPasscode ? 'page.txnPasscode.answerNeeded' : null;
  if (mode !== 'set' && !isCompletePasscode(typed.current)) return 'page.txnPasscode.currentNeeded';
  if (mode === 'clear') return null;
  if (!isCompletePasscode(typed.passcode)) return 'common:txnPasscode.codes.TXN_PASSCODE_FORMAT';
  return typed.passcode === typed.repeated ? null : 'common:txnPasscode.codes.TXN_PASSCODE_MISMATCH';
}

/** Raises with the reason when the core refuses. */
export async function sendTxnPasscode(mode: TxnPasscodeMode, { current, passcode, loginPasscode }: Passcodes) {
  const answer = await {
    set: () => borvik.db.TXN_PASSCODE_SET({ passcode }),
    change: () => borvik.db.TXN_PASSCODE_SET({ passcode, current }),
    clear: () => borvik.db.TXN_PASSCODE_CLEAR({ current }),
    reset: () => borvik.db.TXN_PASSCODE_RESET(loginPasscode ? { loginPasscode } : {}),
  }[mode]();
  if ('code' in answer && answer.code?.startsWith('TXN_PASSCODE_'))
    throw new Error(texts.t(`txnPasscode.codes.${answer.code}`));
  accepted(answer);
}
