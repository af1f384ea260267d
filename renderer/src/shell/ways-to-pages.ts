import { borvik } from '@renderer/bridge';
import { readItemCodes } from '@renderer/foundation/input/scans/item-codes';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { useAppLocked } from '@renderer/foundation/rights/lock-state';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { onReminderNotificationClick, reminderNotificationRoute } from '@renderer/payment-reminders/reminder-clicks';
import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { goBackOr, goForward } from './history';
import { useAppShortcuts } from './shortcuts/use-app-shortcuts';

/** Navigation by shortcuts, mouse buttons and notifications. All of it pauses while the application is locked. */
export function useWaysToPages(): void {
  const { pathname } = useLocation();
  // biome-ignore lint/correctness/useExhaustiveDependencies: items may have changed on the screen that was left
  useEffect(() => void readItemCodes(), [pathname]);
  useAppShortcuts();
  useBackAndForward();
  useReminderClicks();
}

/** By the system's own commands, such as a mouse's side buttons. */
function useBackAndForward() {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const locked = useAppLocked();

  useEffect(() => {
    if (locked) return;
    return borvik.app.onMenuAction(({ action }) => {
      if (action === 'navigateBack') goBackOr(navigate, pathname);
      if (action === 'navigateForward') goForward(navigate);
    });
  }, [locked, navigate, pathname]);
}

/** A click that comes while the application is locked waits until it is unlocked. */
function useReminderClicks() {
  const navigate = useNavigate();
  const locked = useAppLocked();
  useEffect(() => {
    if (locked) return;
    return onReminderNotificationClick((click) => {
      const route = reminderNotificationRoute(click, featureOn('payment_reminder_enabled'));
      requestLeave(() => navigate(route));
    });
  }, [locked, navigate]);
}
