import { readStoredJson, writeStored } from '@renderer/local-storage';
import { useCallback, useState } from 'react';

const STORAGE_KEY = 'borvik_nav_expanded_groups';

/** The name of a group as shown, and whether the user has it open. */
type ExpandedGroups = Readonly<Record<string, boolean>>;

const loadExpandedGroups = () => readStoredJson(STORAGE_KEY) as ExpandedGroups | null;
const saveExpandedGroups = (groups: ExpandedGroups) => writeStored(STORAGE_KEY, JSON.stringify(groups));

/** The open groups, remembered for the next start. The first screen's group opens unless the user has closed it. */
export function useExpandedGroups(groupOfFirstScreen?: string) {
  const [expanded, setExpanded] = useState<ExpandedGroups>(() => ({
    ...(groupOfFirstScreen && { [groupOfFirstScreen]: true }),
    ...loadExpandedGroups(),
  }));
  const toggle = useCallback(
    (group: string) => {
      const next = { ...expanded, [group]: !expanded[group] };
      setExpanded(next);
      saveExpandedGroups(next);
    },
    [expanded],
  );
  return { isExpanded: (group: string) => Boolean(expanded[group]), toggle };
}
