import { borvik } from '@renderer/bridge';
import type { UrpSession } from '@shared/ipc/operations/users';
import type { Payload } from '@shared/ipc/schemas';
import { useEffect, useMemo, useState } from 'react';
import { useAppLocked } from './lock-state';
import { useUrpSession } from './session';

/** A right on a permission resource. */
export type AccessCheck = Payload<'URP_CAN_ACCESS'>[number];

/** All four rights on a resource. */
export const checksOf = <Resource extends AccessCheck['resource']>(resource: Resource) =>
  ({
    view: { resource, action: 'view' },
    add: { resource, action: 'add' },
    modify: { resource, action: 'modify' },
    delete: { resource, action: 'delete' },
  }) as const;

interface Access<Name extends string> {
  ready: boolean;
  allowed: Readonly<Record<Name, boolean>>;
}

const keyOf = ({ resource, action }: AccessCheck) => `${resource}:${action}`;

type Rights = Readonly<Record<string, boolean>>;

const NO_RIGHTS: Rights = {};

/** What the core has answered for a user, for as long as he is signed in: a screen that opens again does not flicker. */
const known = new WeakMap<UrpSession, Map<string, Rights>>();

/** The core answers so many at once. */
const MOST_ASKED = 100;

/** Nothing when the core refused or failed. */
async function askRights(checks: AccessCheck[]): Promise<Rights | undefined> {
  const rights: Record<string, boolean> = {};
  for (let from = 0; from < checks.length; from += MOST_ASKED) {
    const reply = await borvik.db.URP_CAN_ACCESS(checks.slice(from, from + MOST_ASKED)).catch(() => undefined);
    if (!reply || !('data' in reply)) return undefined;
    Object.assign(rights, reply.data);
  }
  return rights;
}

/**
 * For what a screen can do without: read only if the user may see it, because the window tells him of every refusal.
 * While his rights are unknown the read itself says why: a failure is no empty list.
 */
export async function readIfAllowed<Value>(
  resource: AccessCheck['resource'],
  read: () => Promise<Value>,
): Promise<Value | undefined> {
  const rights = await askRights([{ resource, action: 'view' }]);
  return !rights || rights[`${resource}:view`] ? read() : undefined;
}

/** What the signed-in user may do; nothing until the core has answered, everything without user roles. */
export function useUrpAccess<Name extends string>(checks: Readonly<Record<Name, AccessCheck>>): Access<Name> {
  const { urpEnabled, user } = useUrpSession();
  const locked = useAppLocked();
  const question = JSON.stringify(Object.values(checks));
  const [last, setLast] = useState<{ user: UrpSession; question: string }>();
  // Asked, but not among the known answers: the request failed or was refused.
  const failed = last?.user === user && last?.question === question;
  const rights = (user && known.get(user)?.get(question)) ?? (failed ? NO_RIGHTS : undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: what the lock refused is asked again after unlocking
  useEffect(() => {
    if (!urpEnabled || !user || known.get(user)?.has(question)) return;
    let isCurrent = true;
    void askRights(JSON.parse(question)).then((answer) => {
      if (answer) known.set(user, new Map(known.get(user)).set(question, answer));
      if (isCurrent) setLast({ user, question });
    });
    return () => {
      isCurrent = false;
    };
  }, [urpEnabled, user, question, locked]);

  return useMemo(() => {
    const names = Object.keys(checks) as Name[];
    const allowed = names.map((name) => [name, !urpEnabled || rights?.[keyOf(checks[name])] === true] as const);
    return {
      ready: !urpEnabled || rights !== undefined,
      allowed: Object.fromEntries(allowed) as Record<Name, boolean>,
    };
  }, [urpEnabled, rights, checks]);
}
