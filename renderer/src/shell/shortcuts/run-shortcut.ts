import { borvik } from '@renderer/bridge';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { isIndia } from '@renderer/foundation/settings/business-country';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { useReportsMenu } from '@renderer/reports/reports-menu';
import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import type { Availability, ShortcutTarget } from './bindings';

/** Uses the settings and rights in force at the moment of the check. */
export function useAvailability(): Availability {
  const { canCall } = useUrpSession();
  return { featureOn, canCall, isIndia };
}

/** Opens what a shortcut stands for, by key and by click alike. */
export function useRunShortcut(): (target: ShortcutTarget) => void {
  const navigate = useNavigate();
  const { openMenu } = useReportsMenu();
  return useCallback(
    (target) => {
      if (target.kind === 'calculator') void borvik.app.openCalculator();
      else if (target.kind === 'reports-menu') openMenu();
      else requestLeave(() => navigate(target.route));
    },
    [navigate, openMenu],
  );
}
