import { useUrpSession } from '@renderer/foundation/rights/session';
import { searchSettings } from '@renderer/foundation/settings/registry';
import {
  allSettingsLocations,
  type SettingsLocation,
  sameLocation,
  settingsSection,
} from '@renderer/foundation/settings/sections';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';

/** Time for a section that was just drawn to come to rest. */
const REVEAL_AFTER_MS = 120;
const FOCUSABLE = 'input:not([aria-hidden], [hidden]), textarea, button, [role="combobox"]';

const PLACES = allSettingsLocations();
const placeOf = (entry: SettingsLocation) => PLACES.findIndex((place) => sameLocation(place, entry));

function reveal(id: string, focus: boolean): void {
  const element = document.getElementById(id);
  if (!element) return;
  const control = element.matches(FOCUSABLE) ? element : (element.querySelector<HTMLElement>(FOCUSABLE) ?? element);
  if (focus) control.focus({ preventScroll: true });
  element.scrollIntoView({ behavior: 'smooth', block: 'center' });
}

export type OpenLocation = (location: SettingsLocation, replace?: boolean) => void;

/** The search over all settings: it leads to the page of a match, and to the match on that page. */
export function useSettingsSearch(current: SettingsLocation, openLocation: OpenLocation) {
  const { t } = useTranslation('settings');
  const [text, setText] = useState('');
  const { canCall } = useUrpSession();
  const find = (query: string) =>
    searchSettings(query, t)
      .filter(({ section }) => canCall(settingsSection(section)?.channel))
      .sort((a, b) => placeOf(a) - placeOf(b));
  const isHere = (entry: SettingsLocation) => sameLocation(entry, current);
  const matches = find(text);
  const idsHere = matches.filter(isHere).map(({ id }) => id);

  const [firstId] = idsHere;
  useEffect(() => {
    if (!firstId) return;
    const timer = setTimeout(() => reveal(firstId, false), REVEAL_AFTER_MS);
    return () => clearTimeout(timer);
  }, [firstId]);

  // The wait begins when the match's section is there, which on a slow computer is later than it would end.
  const [chosenId, setChosenId] = useState<string>();
  const focusId = idsHere.find((id) => id === chosenId);
  useEffect(() => {
    if (!focusId) return;
    const timer = setTimeout(() => {
      reveal(focusId, true);
      setChosenId(undefined);
    }, REVEAL_AFTER_MS);
    return () => clearTimeout(timer);
  }, [focusId]);

  return {
    text,
    /** Absent while nothing is searched for. */
    matches: text.trim() ? matches : undefined,
    /** Selects the row of each match here, or the match itself where it has none. */
    highlighted: idsHere.map((id) => `& .setting-row:has(#${id}), & #${id}:not(.setting-row *)`).join(', '),
    handleSearchChange(query: string): void {
      setText(query);
      setChosenId(undefined);
      const found = find(query);
      if (found[0] && !found.some(isHere)) openLocation(found[0], true);
    },
    focusFirstMatch(): void {
      const target = matches.find(isHere) ?? matches[0];
      if (!target) return;
      openLocation(target);
      setChosenId(target.id);
    },
  };
}

export type SettingsSearch = ReturnType<typeof useSettingsSearch>;
