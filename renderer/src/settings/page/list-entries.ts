import type { UrpSessionState } from '@renderer/foundation/rights/session';
import { SETTINGS_SECTIONS, type SettingsLocation } from '@renderer/foundation/settings/sections';

interface ListEntry {
  location: SettingsLocation;
  labelKey: string;
  depth: 0 | 1;
  /** Its matches, during a search. */
  count?: number;
}

/** By the id of each section, and by that id, a slash and the id of each sub-page. */
function countMatchesByLocation(matches: readonly SettingsLocation[]): Map<string, number> {
  const counts = new Map<string, number>();
  for (const { section, sub } of matches)
    for (const key of sub ? [section, `${section}/${sub}`] : [section]) counts.set(key, (counts.get(key) ?? 0) + 1);
  return counts;
}

/** The sections that the user may see, with the sub-pages of the current one; during a search, whatever has matches. */
export function visibleSettingsEntries(
  current: SettingsLocation,
  canCall: UrpSessionState['canCall'],
  matches?: readonly SettingsLocation[],
): ListEntry[] {
  const counts = matches && countMatchesByLocation(matches);
  const countAt = (key: string) => counts && (counts.get(key) ?? 0);
  const sections = SETTINGS_SECTIONS.filter(({ channel }) => canCall(channel));
  return sections
    .flatMap(({ id, labelKey, defaultSub, subs = [] }): ListEntry[] => [
      { location: { section: id, sub: defaultSub }, labelKey, depth: 0, count: countAt(id) },
      ...(matches || current.section === id ? subs : []).map(
        (page): ListEntry => ({
          location: { section: id, sub: page.id },
          labelKey: page.labelKey,
          depth: 1,
          count: countAt(`${id}/${page.id}`),
        }),
      ),
    ])
    .filter(({ count }) => count !== 0);
}
