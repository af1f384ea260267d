import type { PayloadIssue } from '@shared/ipc/answers';
import { IPC_PAYLOAD_SCHEMAS } from '@shared/ipc/schemas';
import { type ArgumentList, MAX_ARGS } from '@shared/ipc/schemas/argument-list';
import type { z } from 'zod';

type PayloadCheck = { ok: true } | { ok: false; issues: PayloadIssue[] };

const MAX_ISSUES = 10;
const PASSED: PayloadCheck = { ok: true };

const tooMany = (most: number): PayloadCheck => ({
  ok: false,
  issues: [{ path: '', message: `too many arguments (max ${most})` }],
});

/** Trailing undefined arguments do not count. */
function countOf(args: readonly unknown[]): number {
  let count = args.length;
  while (count > 0 && args[count - 1] === undefined) count--;
  return count;
}

/**
 * Whether the arguments of a request fit what its operation takes. It decides and changes nothing: the handler gets
 * the arguments as they were sent.
 */
export function validateChannelArgs(name: string, args: readonly unknown[]): PayloadCheck {
  const count = countOf(args);
  if (count > MAX_ARGS) return tooMany(MAX_ARGS);
  const schemas: Readonly<Record<string, ArgumentList | undefined>> = IPC_PAYLOAD_SCHEMAS;
  const schema = Object.hasOwn(schemas, name) ? schemas[name] : undefined;
  if (!schema) return PASSED;
  if (count > schema.most) return tooMany(schema.most);

  const issues = schema.positions.flatMap((rule, position) => issuesOf(rule, args[position], position));
  return issues.length > 0 ? { ok: false, issues: issues.slice(0, MAX_ISSUES) } : PASSED;
}

/** Issues reach the log, and payloads carry passcodes: no message may repeat what was sent. */
const withoutPayload = {
  error: ({ code }: z.core.$ZodRawIssue) => (code === 'unrecognized_keys' ? 'unexpected fields' : undefined),
};

function issuesOf(rule: z.ZodType, value: unknown, position: number): PayloadIssue[] {
  const { error } = rule.safeParse(value, withoutPayload);
  if (!error) return [];
  return error.issues.slice(0, MAX_ISSUES).map(({ code, path, message }) => {
    // An invalid key is user input too, so the path names the map and not the key.
    const steps = code === 'invalid_key' ? path.slice(0, -1) : path;
    return { path: [position, ...steps].join('.'), message };
  });
}
