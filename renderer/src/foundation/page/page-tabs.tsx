import Tab from '@mui/material/Tab';
import Tabs from '@mui/material/Tabs';
import { formatCount } from './page-header';

interface PageTab<Value extends string> {
  value: Value;
  label: string;
  /** Stands after the label in brackets. */
  count?: number;
}

interface PageTabsProps<Value extends string> {
  label: string;
  tabs: readonly PageTab<Value>[];
  value: Value;
  onChange: (value: Value) => void;
  /** For a strip that is drawn anew with each view: its chosen tab takes the focus back. */
  autoFocus?: boolean;
}

/** The views of a page, for the tabs of its header or the row above its body. */
export function PageTabs<Value extends string>({
  label,
  tabs,
  value: chosen,
  onChange,
  autoFocus,
}: PageTabsProps<Value>) {
  return (
    <Tabs value={chosen} onChange={(_event, picked) => onChange(picked)} variant="scrollable" aria-label={label}>
      {tabs.map(({ value, label, count }) => (
        <Tab
          key={value}
          value={value}
          autoFocus={autoFocus && value === chosen}
          label={count === undefined ? label : `${label} (${formatCount(count)})`}
        />
      ))}
    </Tabs>
  );
}
