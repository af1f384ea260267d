import { withPlainApostrophes } from '../format/as-seen';
import { withoutCopiedSigns } from '../format/invisible-signs';

/** Two parties may not have names of the same key. An empty key is no name. */
export const partyNameKey = (name: unknown): string =>
  withPlainApostrophes(withoutCopiedSigns(String(name ?? '')))
    .trim()
    .toLowerCase();
