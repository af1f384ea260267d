import { SETTINGS_SECTIONS, type SettingsLocation } from '@renderer/foundation/settings/sections';

interface ListEntry {
  location: SettingsLocation;
  labelKey: string;
  depth: 0 | 1;
  /** Its matches, during a search. */
  count?: number;
}

/** The sections, with the sub-pages of the current one; during a search, whatever has matches. */
export function visibleSettingsEntries(current: SettingsLocation, matches?: readonly SettingsLocation[]): ListEntry[] {
  return SETTINGS_SECTIONS.flatMap(({ id, labelKey, defaultSub, subs = [] }): ListEntry[] => {
    const inSection = matches?.filter(({ section }) => section === id);
    return [
      { location: { section: id, sub: defaultSub }, labelKey, depth: 0, count: inSection?.length },
      ...(matches || current.section === id ? subs : []).map(
        (page): ListEntry => ({
          location: { section: id, sub: page.id },
          labelKey: page.labelKey,
          depth: 1,
          count: inSection?.filter(({ sub }) => sub === page.id).length,
        }),
      ),
    ];
  }).filter(({ count }) => count !== 0);
}
