import { borvik } from '@renderer/bridge';
import type { UrpSessionState } from '@renderer/foundation/rights/session';
import { SETTINGS_SECTIONS } from '@renderer/foundation/settings/sections';
import { REPORT_CHANNELS } from '@renderer/reports/filters/definitions';
import type { OperationName } from '@shared/ipc/catalogue';
import { useCallback, useEffect, useState } from 'react';
import { NAV_CHANNELS } from '../navigation/nav-entries';

/** What screens offer by the operation. Other changes depend on what is changed, so they are asked as rights. */
const RECORD_CHANNELS: readonly OperationName[] = [
  'parties:update',
  'parties:delete',
  'PARTY_OPENING_BALANCE_DELETE',
  'PARTY_TO_PARTY_DELETE',
  'APP_LOCK_SET',
  'DATA_VERIFY_FIX',
  'PAYMENT_REMINDER_GET_LIST',
  'MESSAGING_SHARE_WHATSAPP',
];

const SECTION_CHANNELS = SETTINGS_SECTIONS.flatMap(({ channel }) => channel ?? []);

/** What the window hides from a user who may not call it. */
const ASKED_OPERATIONS = [
  ...new Set<string>([...NAV_CHANNELS, ...REPORT_CHANNELS, ...SECTION_CHANNELS, ...RECORD_CHANNELS]),
];

/** Asks once for each sign-in which operations the user may call; what the core has not refused counts as callable. */
export function useCallableOperations(userId: number | undefined): UrpSessionState['canCall'] {
  const [answer, setAnswer] = useState<{ userId: number; callable: Record<string, boolean> }>();
  useEffect(() => {
    setAnswer(undefined);
    if (userId === undefined) return;
    borvik.db.URP_CAN_CALL(ASKED_OPERATIONS).then(
      (reply) => {
        if ('data' in reply) setAnswer({ userId, callable: reply.data });
      },
      // The core still refuses what the user may not do.
      () => undefined,
    );
  }, [userId]);
  const callable = answer?.userId === userId ? answer?.callable : undefined;
  return useCallback((operation) => !operation || callable?.[operation] !== false, [callable]);
}
