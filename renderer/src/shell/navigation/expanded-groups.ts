import { readStoredJson, writeStored } from '@renderer/local-storage';
import { useCallback, useState } from 'react';

const STORAGE_KEY = 'borvik_nav_expanded_groups';

/** The name of a group as shown, and whether the user has it open. */
type ExpandedGroups = Readonly<Record<string, boolean>>;

/** The open groups, remembered for the next start. The first screen's group opens unless the user has closed it. */
export function useExpandedGroups(groupOfFirstScreen?: string) {
  const [expanded, setExpanded] = useState<ExpandedGroups>(() => ({
    ...(groupOfFirstScreen && { [groupOfFirstScreen]: true }),
    ...(readStoredJson(STORAGE_KEY) as ExpandedGroups | null),
  }));
  const toggle = useCallback(
    (group: string) => {
      const next = { ...expanded, [group]: !expanded[group] };
      setExpanded(next);
      writeStored(STORAGE_KEY, JSON.stringify(next));
    },
    [expanded],
  );
  return { isExpanded: (group: string) => Boolean(expanded[group]), toggle };
}
