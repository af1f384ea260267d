import { settingControlId } from './control-ids';
import { searchWords } from './search-words';
import { DEFAULT_SETTINGS_LOCATION, type SettingsLocation, settingsPath } from './sections';

/** A control or block of the settings page that the search finds. */
interface SettingsRegistryEntry extends SettingsLocation {
  /** The id of its element. */
  id: string;
  /** The setting, when it is a switch. */
  key?: string;
  labelKey: string;
  keywords: readonly string[];
}

export const SETTINGS_REGISTRY: readonly SettingsRegistryEntry[] = Object.entries(searchWords).flatMap(
  ([place, controls]) => {
    const [section = '', sub] = place.split('/');
    return Object.entries<string>(controls).map(([name, words]) => ({
      ...(name.startsWith('settings-') ? { id: name } : { id: settingControlId(name), key: name }),
      section,
      sub,
      labelKey: `settings:page.labels.${name}`,
      keywords: words.split(', '),
    }));
  },
);

const registryEntryForKey = (key: string): SettingsRegistryEntry | undefined =>
  SETTINGS_REGISTRY.find((entry) => entry.key === key);

export const locationOf = ({ section, sub }: SettingsRegistryEntry): SettingsLocation => ({ section, sub });

/** The page on which a setting is edited. */
export function settingsHrefForKey(key: string): string {
  const entry = registryEntryForKey(key);
  return settingsPath(entry ? locationOf(entry) : DEFAULT_SETTINGS_LOCATION);
}

/** The controls whose label or search words contain the text, as it stands. */
export function searchSettings(query: string, label: (labelKey: string) => string): SettingsRegistryEntry[] {
  const text = query.toLowerCase().trim();
  if (!text) return [];
  return SETTINGS_REGISTRY.filter(({ labelKey, keywords }) =>
    [label(labelKey), ...keywords].some((words) => words.toLowerCase().includes(text)),
  );
}
