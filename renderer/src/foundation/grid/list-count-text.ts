import { formatCount } from '@renderer/foundation/page/page-header';
import type { TFunction } from 'i18next';

export interface ListCount {
  /** The places of the first and last row of the page, from 1. */
  from: number;
  to: number;
  /** The rows that the screen's search and filters leave. */
  count: number;
  /** All rows of the list. */
  totalCount?: number;
  /** The screen shows its counts in its tabs. */
  countInTabs?: boolean;
}

/** What the pager says about the rows: "1–25 of 646", or "12 of 646 match". */
export function listCountText(t: TFunction, { from, to, count, totalCount, countInTabs = false }: ListCount): string {
  const filtered = totalCount !== undefined && totalCount !== count;
  const places = { from: formatCount(from), to: formatCount(to) };
  const shown = formatCount(count);
  if (countInTabs) {
    if (filtered) return t('common:list.matchOnly', { shown });
    return count === 0 ? '' : `${places.from}–${places.to}`;
  }
  if (filtered) {
    const total = formatCount(totalCount);
    const onOnePage = count === 0 || (from <= 1 && to >= count);
    return onOnePage
      ? t('common:list.matchAll', { shown, total })
      : t('common:list.matchPage', { ...places, shown, total });
  }
  return count === 0 ? t('common:list.none') : t('common:list.page', { ...places, count: shown });
}
