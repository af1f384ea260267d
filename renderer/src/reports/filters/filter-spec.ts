import type { FeatureName } from '@shared/settings/feature-switches';

/** Filters whose value is the id of a record, picked from a list that the core answers. */
const ID_TYPES = [
  'firm',
  'party',
  'item',
  'itemCategory',
  'expenseCategory',
  'incomeCategory',
  'bank',
  'partyGroup',
  'user',
  'paymentType',
] as const;
export type IdFilterType = (typeof ID_TYPES)[number];

/** Filters over fixed choices, whose English labels go through the text lookup. */
const TRANSLATED_OPTION_TYPES = ['txnType', 'orderType', 'orderStatus', 'paymentStatus', 'select'] as const;

export type FilterType = IdFilterType | (typeof TRANSLATED_OPTION_TYPES)[number] | 'checkbox' | 'text' | 'date';

export const isIdType = (type: FilterType): type is IdFilterType => ID_TYPES.some((other) => other === type);
export const isChoiceType = (type: FilterType): boolean => TRANSLATED_OPTION_TYPES.some((other) => other === type);

export type OptionValue = string | number;
export type FilterValue = OptionValue | boolean | readonly OptionValue[];

/** By filter key. In a patch, a key without a value unsets its filter. */
export type FilterValues = Readonly<Record<string, FilterValue | undefined>>;

export interface ReportFilterOption {
  value: OptionValue;
  label: string;
  /** Shown beside the label and searched with it. */
  hint?: string;
}

/** The core refuses a longer one. */
export const LONGEST_FILTER_TEXT = 200;

export interface ReportFilterSpec {
  type: FilterType;
  /** Its name in the address and in the request. */
  key: string;
  label: string;
  /** The value while the address does not name the key. A filter with a default offers no "All". */
  default?: FilterValue;
  /** The only values that the filter takes. */
  options?: readonly ReportFilterOption[];
  multiple?: boolean;
  /** The feature switch without which the filter does not exist. */
  feature?: FeatureName;
  hideForSalesman?: boolean;
  /** A user who may not call the operation is offered only these values. */
  narrowUnless?: { channel: string; values: readonly OptionValue[] };
  /** The labels of the choices are the user's own words, and are not looked up. */
  rawOptions?: boolean;
  rawLabel?: boolean;
  /** A date filter picks a month instead of a day. */
  month?: boolean;
  /** Where the core takes less than `LONGEST_FILTER_TEXT`. */
  maxLength?: number;
}

/** What a screen changes in one of its filters. Its label is shown as it stands. */
export interface ReportFilterOverride extends Partial<Pick<ReportFilterSpec, 'label' | 'month' | 'options' | 'type'>> {
  hidden?: boolean;
}
export type FilterOverrides = Readonly<Record<string, ReportFilterOverride>>;

export const isUnsetFilterValue = (value: unknown): value is undefined | null | '' =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && value.length === 0);

/** Values compare as texts, since the address does not tell 1 from "1". */
export const sameValue = (one: unknown, other: unknown): boolean => String(one) === String(other);

export function pickedValues(value: FilterValue | undefined): readonly OptionValue[] {
  if (isUnsetFilterValue(value) || typeof value === 'boolean') return [];
  return typeof value === 'object' ? value : [value];
}

export const findOption = (options: readonly ReportFilterOption[], value: unknown) =>
  options.find((option) => sameValue(option.value, value));

/** Whether the user has moved the filter away from how the report opens. */
export function isFilterActive(spec: ReportFilterSpec, value: FilterValue | undefined): boolean {
  if (spec.type === 'checkbox') return Boolean(value) !== Boolean(spec.default);
  return !isUnsetFilterValue(value) && (spec.default === undefined || !sameValue(value, spec.default));
}
