import FilterList from '@mui/icons-material/FilterList';
import Badge from '@mui/material/Badge';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { heights } from '@renderer/theme/tokens';
import { type FocusEvent, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { type ActiveReportFilter, defaultValues, withoutFilter } from './active-filters';
import type { FilterState } from './control-props';
import { DropPanel } from './drop-panel';
import { ReportActiveFilters } from './filter-chips';
import { FilterControl } from './filter-control';
import type { ReportFilterSpec } from './filter-spec';
import { ItemNameOrItemControl } from './option-picker';
import {
  CHIPS_MIN_WIDTH,
  FILTER_GAP,
  filterWidth,
  fitFilterCount,
  placeFilters,
  REQUIRED_WIDTH,
  ROW_PARTS,
} from './row-layout';
import { RowSearch } from './row-search';

interface ReportFilterRowProps {
  specs: readonly ReportFilterSpec[];
  requiredKeys: readonly string[];
  filters: FilterState;
  active: readonly ActiveReportFilter[];
  /** A control of the screen's own, and the width to keep for it. */
  leading?: ReactNode;
  leadingWidth: number;
  period?: ReactNode;
  periodWidth: number;
  trailing?: ReactNode;
}

const LINE_SX = { display: 'flex', alignItems: 'center', gap: `${FILTER_GAP}px`, height: heights.bar } as const;

/** One line that never wraps: the filters that do not fit go into "More filters". */
export function ReportFilterRow({
  specs,
  requiredKeys,
  filters,
  active,
  leading,
  leadingWidth,
  period,
  periodWidth,
  trailing,
}: ReportFilterRowProps) {
  const [row, width] = useWidth();
  const [chips, chipsRoom] = useWidth();
  // The room kept for chips would push the box in which the user types out of the row.
  const [hasChips, typingWatch] = useHeldWhileTyping(active.length > 0);
  const [searchOpened, setSearchOpened] = useState(false);
  const { required, search, itemName, checkboxes, optional } = placeFilters(specs, requiredKeys);
  const searchText = String((search && filters.values[search.key]) ?? '');
  const searchWidth = searchOpened || searchText ? ROW_PARTS.filterRowsOpen : ROW_PARTS.filterRows;
  const count = fitFilterCount({
    width,
    fixed: [
      leading ? leadingWidth : 0,
      period ? periodWidth : 0,
      search ? searchWidth : 0,
      ...required.map(() => REQUIRED_WIDTH),
    ],
    optional: optional.map(filterWidth),
    hasCheckboxes: checkboxes.length > 0,
    hasToggles: Boolean(trailing),
    hasChips,
  });
  const overflow = [...optional.slice(count), ...checkboxes];
  const isActive = (spec: ReportFilterSpec) =>
    active.some(({ key }) => key === spec.key || (spec.type === 'item' && key === itemName?.key));

  const control = (spec: ReportFilterSpec, width: number | string) =>
    itemName && spec.type === 'item' ? (
      <ItemNameOrItemControl key={spec.key} nameSpec={itemName} itemSpec={spec} filters={filters} width={width} />
    ) : (
      <FilterControl key={spec.key} spec={spec} filters={filters} width={width} />
    );

  return (
    <Box ref={row} {...typingWatch} data-testid="report-filters" sx={{ ...LINE_SX, flexShrink: 0 }}>
      {leading}
      {required.map((spec) => control(spec, REQUIRED_WIDTH))}
      {period}
      {optional.slice(0, count).map((spec) => control(spec, filterWidth(spec)))}
      {search && (
        <RowSearch
          value={searchText}
          onChange={(text) => filters.onChange({ [search.key]: text })}
          opened={searchOpened}
          onOpened={setSearchOpened}
        />
      )}
      {overflow.length > 0 && (
        <MoreFilters activeCount={overflow.filter(isActive).length}>
          {overflow.map((spec) => control(spec, '100%'))}
        </MoreFilters>
      )}
      <Box
        ref={chips}
        sx={{ ...LINE_SX, flex: 1, minWidth: active.length > 0 ? CHIPS_MIN_WIDTH : 0, overflow: 'hidden' }}
      >
        {active.length > 0 && (
          <ReportActiveFilters
            active={active}
            room={chipsRoom}
            onRemove={(filter) => filters.onChange(withoutFilter(filter, specs, filters.values))}
            onClear={() => filters.onChange(defaultValues(specs))}
          />
        )}
      </Box>
      {trailing}
    </Box>
  );
}

function MoreFilters({ activeCount, children }: { activeCount: number; children: ReactNode }) {
  const label = useReportText()('More filters');
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  return (
    <>
      <Badge
        color="primary"
        badgeContent={activeCount}
        sx={{ flexShrink: 0, '& .MuiBadge-badge': { top: 6, right: 2 } }}
      >
        <Button
          size="small"
          startIcon={<FilterList />}
          aria-haspopup="dialog"
          onClick={(event) => setAnchor(event.currentTarget)}
        >
          {label}
        </Button>
      </Badge>
      <DropPanel keepMounted anchor={anchor} onClose={() => setAnchor(null)} name={label}>
        <Stack sx={{ width: 280, p: 1.5, gap: 1.5 }}>{children}</Stack>
      </DropPanel>
    </>
  );
}

const takesKeys = (target: unknown) => target instanceof Element && target.matches('input, [role="spinbutton"]');

function useHeldWhileTyping(value: boolean) {
  const [held, setHeld] = useState<boolean>();
  const watch = {
    onFocus: ({ target }: FocusEvent) => takesKeys(target) && setHeld(held ?? value),
    onBlur: ({ relatedTarget }: FocusEvent) => takesKeys(relatedTarget) || setHeld(undefined),
  };
  return [held ?? value, watch] as const;
}

function useWidth() {
  const element = useRef<HTMLElement>(null);
  const [width, setWidth] = useState(0);
  useLayoutEffect(() => {
    const row = element.current!;
    const measure = () => setWidth(row.clientWidth);
    measure();
    const size = new ResizeObserver(measure);
    size.observe(row);
    return () => size.disconnect();
  }, []);
  return [element, width] as const;
}
