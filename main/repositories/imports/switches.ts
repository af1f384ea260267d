import type { DataSource } from '@main/db/data-source';
import { resourcesOfSettings } from '@shared/permissions/setting-resources';
import { type FeatureName, featureKeys } from '@shared/settings/feature-switches';
import { gstSwitchPatch } from '@shared/settings/gst-switch';
import { Queries } from '@shared/settings/keys';
import { getSettingByKey, isSwitchedOn, writeSettings } from '../settings/settings-store';
import { isActionAllowed } from '../users/permission-check';

interface Switched {
  switchedOn: FeatureName[];
  /** What was imported for them is stored, and shows once somebody turns them on. */
  stillOff: FeatureName[];
}

export const isInIndia = (db: DataSource): boolean =>
  getSettingByKey(db, Queries.SETTING_USER_COUNTRY)?.toUpperCase() === 'IN';

/** Turns on what shows the imported fields, as far as the user may. */
export function switchOn(db: DataSource, features: Iterable<FeatureName>): Switched {
  const switched: Switched = { switchedOn: [], stillOff: [] };
  for (const feature of new Set(features)) {
    if (isSwitchedOn(db, feature)) continue;
    const isGst = feature === 'gst_enabled';
    const values = isGst ? gstSwitchPatch(true) : { [feature]: '1' };
    const keys = Object.keys(values).flatMap((name) => featureKeys(name as FeatureName));
    // Outside India the GST switch hides the tax numbers that the parties of a running company have.
    const may =
      (!isGst || isInIndia(db)) &&
      resourcesOfSettings(keys).every((resource) => isActionAllowed(db, resource, 'modify'));
    if (may)
      writeSettings(
        db,
        keys.map((key) => ({ key, value: '1' })),
      );
    switched[may ? 'switchedOn' : 'stillOff'].push(feature);
  }
  return switched;
}
