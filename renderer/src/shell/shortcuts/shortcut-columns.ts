import { getShortcuts, type ShortcutEntry } from '@shared/shortcuts';
import { APP_SHORTCUT_BINDINGS, type Availability, isBindingAvailable, type ShortcutTarget } from './bindings';
import { comboOf } from './catalogue';

export interface ShortcutRow {
  label: string;
  combo: string;
  /** What a click on the row opens. */
  target?: ShortcutTarget;
}

/** The shortcuts of one modifier that the user can run now. */
export const runnableRows = (modifier: 'Alt' | 'Shift', available: Availability): ShortcutRow[] =>
  getShortcuts().flatMap((entry) => {
    const combo = comboOf(entry);
    const binding = combo === `${modifier}+${entry.keyValue}` ? APP_SHORTCUT_BINDINGS[combo] : undefined;
    return binding && isBindingAvailable(binding, available)
      ? [{ label: entry.label, combo, target: binding.target }]
      : [];
  });

const ACTIVITY_KEYS = ['S', 'N', 'P', 'R', 'E', 'W', 'T', 'Tab'];

const isActivity = ({ ctrlKey, altKey, shiftKey, keyValue }: ShortcutEntry) =>
  ctrlKey && !altKey && ACTIVITY_KEYS.includes(keyValue) && (!shiftKey || keyValue === 'Tab');

/** The keys of an open form. Next and previous tab are on the Control key, on a Mac too. */
export const activityRows = (canMakeEwayBills: boolean, closeLabel: string): ShortcutRow[] =>
  getShortcuts()
    .filter((entry) => isActivity(entry) && (entry.keyValue !== 'E' || canMakeEwayBills))
    .map((entry) => ({
      label: entry.keyValue === 'W' ? closeLabel : entry.label,
      combo: entry.keyValue === 'Tab' ? comboOf(entry) : `Mod+${entry.keyValue}`,
    }));
