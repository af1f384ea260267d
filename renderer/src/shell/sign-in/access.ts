/*
 * Asks the core which of the given rights the signed-in user has and turns the reply into one
 * boolean for each name the caller chose. The reply is stored with the question it answers, so
 * after a change of user or checks everything is closed until the new reply is in.
 */
import type { Payload } from '@shared/ipc/schemas';
import { useEffect, useMemo, useState } from 'react';
import { borvik } from '../../bridge';
import { useUrpSession } from './session';

/** A right on a permission resource. */
export type AccessCheck = Payload<'URP_CAN_ACCESS'>[number];

interface Access<Name extends string> {
  ready: boolean;
  allowed: Readonly<Record<Name, boolean>>;
}

const keyOf = ({ resource, action }: AccessCheck) => `${resource}:${action}`;

/** What the signed-in user may do; nothing until the core has answered, everything without user roles. */
export function useUrpAccess<Name extends string>(checks: Readonly<Record<Name, AccessCheck>>): Access<Name> {
  const { urpEnabled, user } = useUrpSession();
  const [answer, setAnswer] = useState<{ question: string; rights: Record<string, boolean> }>();
  // As a string the question is compared by content: a caller may pass a new but equal `checks`
  // object on each render without causing another request.
  const question = JSON.stringify({ userId: user?.userId, checks: Object.values(checks) });

  useEffect(() => {
    if (!urpEnabled) return;
    let current = true;
    // A refusal or a failed request keeps an empty record, so the hook becomes ready with every
    // right denied instead of waiting for ever.
    const keep = (rights: Record<string, boolean> = {}) => {
      if (current) setAnswer({ question, rights });
    };
    borvik.db.URP_CAN_ACCESS(JSON.parse(question).checks).then(
      (reply) => keep('data' in reply ? reply.data : undefined),
      () => keep(),
    );
    return () => {
      current = false;
    };
  }, [urpEnabled, question]);

  const rights = answer?.question === question ? answer.rights : undefined;
  return useMemo(() => {
    const names = Object.keys(checks) as Name[];
    const allowed = names.map((name) => [name, !urpEnabled || rights?.[keyOf(checks[name])] === true] as const);
    return {
      ready: !urpEnabled || rights !== undefined,
      allowed: Object.fromEntries(allowed) as Record<Name, boolean>,
    };
  }, [urpEnabled, rights, checks]);
}
