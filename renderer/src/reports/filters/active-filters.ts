import { tr } from '@renderer/foundation/grid/report-texts';
import { uiDate } from '@renderer/foundation/reports/cell-texts';
import type { TFunction } from 'i18next';
import { optionListOf, type ReportFilterOptionState } from './filter-options';
import {
  type FilterValues,
  findOption,
  isChoiceType,
  isFilterActive,
  type OptionValue,
  pickedValues,
  type ReportFilterOption,
  type ReportFilterSpec,
  sameValue,
} from './filter-spec';

type Lookup = TFunction<'reports'>;

export interface ActiveReportFilter {
  key: string;
  /** One of the values of a filter that takes several. */
  item?: OptionValue;
  label: string;
  value: string;
}

export const filterLabel = (t: Lookup, { label, rawLabel }: ReportFilterSpec): string =>
  rawLabel ? label : tr(t, 'filterLabels', label);

/** Names from the company file are never looked up. A value that no choice offers is shown as "…". */
export function optionText(t: Lookup, spec: ReportFilterSpec, option: ReportFilterOption | undefined): string {
  if (!option) return '…';
  return isChoiceType(spec.type) && !spec.rawOptions ? tr(t, 'text', option.label) : option.label;
}

const filterDateText = (date: string): string => uiDate(date).replace(/^(\d{4})-(\d\d)$/, '$2/$1');

export function describeActiveFilters(
  t: Lookup,
  specs: readonly ReportFilterSpec[],
  values: FilterValues,
  state: ReportFilterOptionState,
): ActiveReportFilter[] {
  return specs.flatMap((spec) => {
    const { key, type } = spec;
    const value = values[key];
    if (!isFilterActive(spec, value)) return [];
    const entry = (text: string) => ({ key, label: filterLabel(t, spec), value: text });
    if (type === 'checkbox') return entry(tr(t, 'text', value ? 'Yes' : 'No'));
    if (type === 'date') return entry(filterDateText(String(value)));
    if (type === 'text') return entry(String(value).trim());
    const { options } = optionListOf(spec, state);
    return pickedValues(value).map((item) => ({
      ...entry(optionText(t, spec, findOption(options, item))),
      ...(spec.multiple && { item }),
    }));
  });
}

/** One line for each filter, with all its values. */
export function printedFilters(active: readonly ActiveReportFilter[]): { label: string; value: string }[] {
  const lines = new Map<string, { label: string; value: string }>();
  for (const { key, label, value } of active) {
    const before = lines.get(key);
    lines.set(key, { label, value: before ? `${before.value}, ${value}` : value });
  }
  return [...lines.values()];
}

export const defaultValues = (specs: readonly ReportFilterSpec[]): FilterValues =>
  Object.fromEntries(specs.map((spec) => [spec.key, spec.default]));

/** The patch that takes one active filter, or one of its values, away. */
export function withoutFilter(
  { key, item }: ActiveReportFilter,
  specs: readonly ReportFilterSpec[],
  values: FilterValues,
): FilterValues {
  if (item === undefined) return { [key]: defaultValues(specs)[key] };
  return { [key]: pickedValues(values[key]).filter((other) => !sameValue(other, item)) };
}
