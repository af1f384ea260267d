import { borvik } from '@renderer/bridge';
import type { UrpSessionState } from '@renderer/foundation/rights/session';
import { SETTINGS_SECTIONS } from '@renderer/foundation/settings/sections';
import { REPORT_CHANNELS } from '@renderer/reports/filters/definitions';
import type { OperationName } from '@shared/ipc/catalogue';
import type { UrpSession } from '@shared/ipc/operations/users';
import { useCallback, useEffect, useState } from 'react';
import { NAV_CHANNELS } from '../navigation/nav-entries';

/** What screens offer by the operation. Other changes depend on what is changed, so they are asked as rights. */
const RECORD_CHANNELS: readonly OperationName[] = [
  'parties:update',
  'parties:delete',
  'PARTY_OPENING_BALANCE_DELETE',
  'PARTY_TO_PARTY_DELETE',
  'APP_LOCK_SET',
  'TXN_PASSCODE_RESET',
  'DATA_VERIFY_FIX',
  'PAYMENT_REMINDER_GET_LIST',
  'MESSAGING_SHARE_WHATSAPP',
];

const SECTION_CHANNELS = SETTINGS_SECTIONS.flatMap(({ channel }) => channel ?? []);

/** What the window hides from a user who may not call it. */
const ASKED_OPERATIONS = [
  ...new Set<string>([...NAV_CHANNELS, ...REPORT_CHANNELS, ...SECTION_CHANNELS, ...RECORD_CHANNELS]),
];

/**
 * Asks for each sign-in, and whenever the user was read anew, which operations he may call; what the core has not
 * refused counts as callable.
 */
export function useCallableOperations(user: UrpSession | null): UrpSessionState['canCall'] {
  const userId = user?.userId;
  const [answer, setAnswer] = useState<{ userId: number; callable: Record<string, boolean> }>();
  useEffect(() => {
    if (!user) return;
    const { userId } = user;
    let isCurrent = true;
    borvik.db.URP_CAN_CALL(ASKED_OPERATIONS).then(
      (reply) => {
        if ('data' in reply && isCurrent) setAnswer({ userId, callable: reply.data });
      },
      // The core still refuses what the user may not do.
      () => undefined,
    );
    return () => {
      isCurrent = false;
    };
  }, [user]);
  const callable = answer?.userId === userId ? answer?.callable : undefined;
  return useCallback((operation) => !operation || callable?.[operation] !== false, [callable]);
}
