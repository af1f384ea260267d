import { borvik } from '@renderer/bridge';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { useAppLocked } from '@renderer/foundation/rights/lock-state';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { onReminderNotificationClick, reminderNotificationRoute } from '@renderer/payment-reminders/reminder-clicks';
import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { chromePlatform } from './chrome/platform';
import { goBackOr, goForward, historyKeyFor } from './history';
import { useScanner } from './scanner';
import { useAppShortcuts } from './shortcuts/use-app-shortcuts';
import { useWindowKeys } from './shortcuts/window-keys';

/** Navigation by shortcuts, mouse buttons and notifications. All of it pauses while the application is locked. */
export function useWaysToPages(): void {
  useScanner();
  useAppShortcuts();
  useBackAndForward();
  useReminderClicks();
}

/** By the keyboard, and by the system's own commands such as a mouse's side buttons. */
function useBackAndForward() {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const locked = useAppLocked();

  useWindowKeys((event) => {
    if (event.repeat || event.defaultPrevented) return;
    const way = historyKeyFor(event, isTextEntry(), chromePlatform() === 'mac');
    if (!way) return;
    event.preventDefault();
    if (way === 'back') goBackOr(navigate, pathname);
    else goForward(navigate);
  });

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
