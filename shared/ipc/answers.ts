/** The answer of the newer operations. */
export type HandlerResult<Data = unknown, Extra = unknown> = HandlerSuccess<Data> | (HandlerFailure & Partial<Extra>);

export interface HandlerSuccess<Data = unknown> {
  ok: true;
  data?: Data;
}

export type FailureKind = 'VALIDATION' | 'NOT_FOUND' | 'CONFLICT' | 'DB_FAILURE' | 'PASSCODE_REQUIRED';

export interface HandlerFailure {
  ok: false;
  kind: FailureKind;
  message: string;
  cause?: string;
}

/** The answer of many reads: the data, or the text of what went wrong. */
export interface DataReply<Data> {
  data?: Data;
  error?: string;
}

/** The answer of the operations on parties, groups and categories; `field` names the input that has to change. */
export type SuccessReply<Answer = unknown> =
  ({ success: true; message: string } & Answer) | { success: false; error: string; field?: string };

export type RefusalCode =
  'APP_LOCKED' | 'PERMISSION_DENIED' | 'NO_COMPANY_FILE' | 'BUSY_CLOSING_BOOK' | 'INVALID_PAYLOAD';

export interface PayloadIssue {
  path: string;
  message: string;
}

/** What a request gets in place of its answer when the guard turns it away. */
export interface IpcGuardRefusal {
  error: RefusalCode;
  code: RefusalCode;
  channel: string;
  message: string;
  issues?: PayloadIssue[];
}

export interface TxnPasscodeRefusal extends HandlerFailure {
  kind: 'PASSCODE_REQUIRED';
  code: string;
  retryAfterS?: number;
}

export interface NotImplementedReply {
  error: 'NOT_IMPLEMENTED';
  channel: string;
  message: string;
}

/** The answer of an operation whose outside service is not connected. */
export interface NotConfiguredReply {
  success: false;
  error: 'NOT_CONFIGURED';
  message: string;
}

/** Pushed to the window whose request was refused. */
export interface IpcErrorNotice {
  code: RefusalCode;
  channel: string;
  message: string;
}

export interface SettingsChangedPayload {
  keys: string[];
  firms: boolean;
  /** True when the receiving window alone caused the change. */
  selfOnly: boolean;
}

export interface MenuActionPayload {
  action:
    | 'shortcut'
    | 'shortcuts'
    | 'settings'
    | 'reload'
    | 'leave'
    | 'windowFullScreen'
    | 'navigateBack'
    | 'navigateForward';
  arg?: string | boolean;
}

export interface PaymentReminderOpenPayload {
  partyId: number | null;
  wasHidden: boolean;
}
