import { textWidth } from '@renderer/foundation/reports/text-width';
import { isIdType, type ReportFilterSpec } from './filter-spec';

export const FILTER_GAP = 8;
export const REQUIRED_WIDTH = 260;
/** Of a filter's control, where not even those fit that always stand in the row. */
export const LEAST_WIDTH = 100;
export const CHIP_MAX_WIDTH = 220;
/** With the button that takes the filter away. */
const CHIP_PADDING = 32;
const CLEAR_BUTTON_WIDTH = 36;
const COUNTING_CHIP_WIDTH = 44;
export const CHIPS_MIN_WIDTH = COUNTING_CHIP_WIDTH + CLEAR_BUTTON_WIDTH;

/** The widths that the row keeps for its fixed parts. */
export const ROW_PARTS = {
  periodRange: 230,
  periodAsOf: 170,
  more: 140,
  filterRows: 36,
  filterRowsOpen: 180,
  toggles: 72,
  chips: 140,
} as const;

export function filterWidth({ type, multiple }: ReportFilterSpec): number {
  if (type === 'party' || type === 'item') return 200;
  // It always shows its label and a long choice.
  if (type === 'orderType') return 220;
  if (multiple) return 180;
  return type === 'date' || isIdType(type) ? 170 : 160;
}

export function placeFilters(specs: readonly ReportFilterSpec[], requiredKeys: readonly string[]) {
  const free = specs.filter(({ key }) => !requiredKeys.includes(key));
  const textSpec = (name: string) => free.find(({ key, type }) => key === name && type === 'text');
  const search = textSpec('search');
  // The item's picker takes this filter's text, so it has no place of its own.
  const itemName = specs.some(({ type }) => type === 'item') ? textSpec('itemName') : undefined;
  return {
    required: specs.filter(({ key }) => requiredKeys.includes(key)),
    search,
    itemName,
    checkboxes: free.filter(({ type }) => type === 'checkbox'),
    optional: free.filter((spec) => spec !== search && spec !== itemName && spec.type !== 'checkbox'),
  };
}

const withGaps = (widths: readonly number[]) => widths.reduce((sum, width) => sum + (width && width + FILTER_GAP), 0);

interface RowContent {
  /** 0 before the row is measured. */
  width: number;
  /** The parts that always stand in the row; 0 for one that is not there. */
  fixed: readonly number[];
  optional: readonly number[];
  hasCheckboxes: boolean;
  hasToggles: boolean;
  hasChips: boolean;
}

/** How many optional filters stand in the row. */
export function fitFilterCount({ width, fixed, optional, hasCheckboxes, hasToggles, hasChips }: RowContent): number {
  if (width <= 0) return optional.length;
  const roomAfter = (count: number) => {
    const more = hasCheckboxes || count < optional.length ? ROW_PARTS.more : 0;
    return width - withGaps([...fixed, ...optional.slice(0, count), more]) - (hasToggles ? ROW_PARTS.toggles : 0);
  };
  let count = optional.length;
  while (count > 0 && roomAfter(count) < (hasChips ? ROW_PARTS.chips : 0)) count--;
  return count;
}

/** How many chips fit into the room that the rest of the row has left. */
export function fitChipCount(texts: readonly string[], room: number, measure = textWidth): number {
  let used = CLEAR_BUTTON_WIDTH;
  const firstOut = texts.findIndex((text, place) => {
    used += Math.min(CHIP_MAX_WIDTH, CHIP_PADDING + measure(text, 'label')) + FILTER_GAP;
    return used + (place < texts.length - 1 ? COUNTING_CHIP_WIDTH : 0) > room;
  });
  return firstOut < 0 ? texts.length : firstOut;
}
