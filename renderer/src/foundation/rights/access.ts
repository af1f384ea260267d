import { borvik } from '@renderer/bridge';
import type { UrpSession } from '@shared/ipc/operations/users';
import type { Payload } from '@shared/ipc/schemas';
import { useEffect, useMemo, useReducer } from 'react';
import { useUrpSession } from './session';

/** A right on a permission resource. */
export type AccessCheck = Payload<'URP_CAN_ACCESS'>[number];

interface Access<Name extends string> {
  ready: boolean;
  allowed: Readonly<Record<Name, boolean>>;
}

const keyOf = ({ resource, action }: AccessCheck) => `${resource}:${action}`;

type Rights = Readonly<Record<string, boolean>>;

/** What the core has answered for a user, for as long as he is signed in: a screen that opens again does not flicker. */
const known = new WeakMap<UrpSession, Map<string, Rights>>();

/** What the signed-in user may do; nothing until the core has answered, everything without user roles. */
export function useUrpAccess<Name extends string>(checks: Readonly<Record<Name, AccessCheck>>): Access<Name> {
  const { urpEnabled, user } = useUrpSession();
  const [, drawAgain] = useReducer((answers: number) => answers + 1, 0);
  const question = JSON.stringify(Object.values(checks));
  const rights = user ? known.get(user)?.get(question) : undefined;

  useEffect(() => {
    if (!urpEnabled || !user || known.get(user)?.has(question)) return;
    borvik.db.URP_CAN_ACCESS(JSON.parse(question)).then(
      (reply) => {
        if (!('data' in reply)) return;
        known.set(user, new Map(known.get(user)).set(question, reply.data));
        drawAgain();
      },
      // Nothing is allowed; the next screen asks again.
      () => undefined,
    );
  }, [urpEnabled, user, question]);

  return useMemo(() => {
    const names = Object.keys(checks) as Name[];
    const allowed = names.map((name) => [name, !urpEnabled || rights?.[keyOf(checks[name])] === true] as const);
    return {
      ready: !urpEnabled || rights !== undefined,
      allowed: Object.fromEntries(allowed) as Record<Name, boolean>,
    };
  }, [urpEnabled, rights, checks]);
}
