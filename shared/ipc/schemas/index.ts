import type { OperationName } from '../catalogue';
import type { ArgumentList } from './argument-list';

/** What each request may carry. */
export const IPC_PAYLOAD_SCHEMAS: Readonly<Partial<Record<OperationName, ArgumentList>>> = {};
