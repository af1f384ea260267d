import { useUrpSession } from '@renderer/foundation/rights/session';
import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { isFeatureOn } from '@shared/settings/feature-switches';
import { getter } from '@shared/settings/stored-settings';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { buildReportCatalog, buildReportMenu, findMenuEntryByPath, type ReportMenuEnv } from './catalog';

export function useReportMenuEnv(): ReportMenuEnv {
  const settings = useSettingsSnapshot();
  const { user, canCall } = useUrpSession();
  const roleId = user?.roleId ?? null;
  return useMemo(
    () => ({
      feature: (name) => isFeatureOn(settings, name),
      setting: getter(settings),
      canCall,
      roleId,
    }),
    [settings, canCall, roleId],
  );
}

function useBuilt(build: typeof buildReportMenu) {
  const { t } = useTranslation();
  const env = useReportMenuEnv();
  return useMemo(() => build(env, t), [build, env, t]);
}

export const useReportMenu = () => useBuilt(buildReportMenu);
export const useReportCatalog = () => useBuilt(buildReportCatalog);

/** The entry of a report that the user may open now; a screen asks before it links to one. */
export const useReportMenuEntry = (path: string) => findMenuEntryByPath(useReportMenu(), path);
