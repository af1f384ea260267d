import type { OptionList, ReportFilterOptionState } from './filter-options';
import type { FilterValue, FilterValues, ReportFilterSpec } from './filter-spec';

/** The values and the lists of all filters of a report. */
export interface FilterState {
  values: FilterValues;
  lists: ReportFilterOptionState;
  onChange(patch: FilterValues): void;
}

export interface ControlProps {
  spec: ReportFilterSpec;
  label: string;
  value: FilterValue | undefined;
  list: OptionList;
  onChange(value: FilterValue | undefined): void;
  autoFocus?: boolean;
}
