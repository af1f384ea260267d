/*
 * Provides the entries that row menus have in common and the grid column that shows the menus. A
 * list passes `useMenuColumn` a function from row to entries; entries that are `false` are
 * dropped, and the others become actions that navigate if `does` is an address and call it
 * otherwise.
 */
import DeleteOutlined from '@mui/icons-material/DeleteOutlined';
import EditOutlined from '@mui/icons-material/EditOutlined';
import PrintOutlined from '@mui/icons-material/PrintOutlined';
import VisibilityOutlined from '@mui/icons-material/VisibilityOutlined';
import type { GridValidRowModel } from '@mui/x-data-grid';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { type RowAction, RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { texts } from '@renderer/texts/texts';
import { type ReactNode, useLayoutEffect, useMemo, useRef } from 'react';
import { useNavigate } from 'react-router';

/** An entry of a row's menu: it leads to an address, or does something on the spot. */
interface MenuEntry {
  label: string;
  icon: ReactNode;
  does: string | (() => void);
  /** Why it cannot be chosen. */
  refusal?: string | false;
  /**
   * Colours the entry as an error and sets a divider before it.
   */
  deletes?: boolean;
}

export type RowMenu = readonly (MenuEntry | false)[];

export const editEntry = (label: string, does: MenuEntry['does'], refusal?: MenuEntry['refusal']): MenuEntry => ({
  label,
  icon: <EditOutlined />,
  does,
  refusal,
});

/**
 * `preview` is spread last, so a caller can replace the label and the target and still keep the
 * icon.
 */
export const printEntries = (txnId: number, preview?: Partial<MenuEntry>): MenuEntry[] => [
  { label: texts.t('actions.preview'), icon: <VisibilityOutlined />, does: txnPreviewRoute(txnId), ...preview },
  { label: texts.t('actions.print'), icon: <PrintOutlined />, does: txnPreviewRoute(txnId, 'print') },
];

export const deleteEntry = (label: string, ask: () => void): MenuEntry => ({
  label,
  icon: <DeleteOutlined />,
  does: ask,
  deletes: true,
});

/** The column of row menus. It stays the same column, and a menu is put together only when it opens. */
export function useMenuColumn<Row extends GridValidRowModel>(menuOf: (row: Row) => RowMenu): GridColumn<Row> {
  const navigate = useNavigate();
  // `entries` is the list after filtering, so the divider lands on the entry that really precedes
  // the deleting one: with edit, print and delete it is print. The label doubles as the key, so
  // labels must be unique within a menu.
  const actionsOf = (row: Row) =>
    menuOf(row)
      .filter((entry) => entry !== false)
      .map(
        ({ label, icon, does, refusal, deletes }, place, entries): RowAction => ({
          key: label,
          label,
          icon,
          onClick: typeof does === 'string' ? () => navigate(does) : does,
          disabled: Boolean(refusal),
          disabledReason: refusal || undefined,
          color: deletes ? 'error' : undefined,
          divider: entries[place + 1]?.deletes,
        }),
      );
  // Holds the function of the latest render, with its current rights, tab and texts.
  const present = useRef(actionsOf);
  // Has no dependency list on purpose: it must run after every render, or menus would act on old
  // values.
  useLayoutEffect(() => {
    present.current = actionsOf;
  });
  // Go through `present` here; calling `actionsOf` directly would keep the one from the first
  // render.
  return useMemo(() => actionsCol((row: Row) => <RowOptionsMenu actions={() => present.current(row)} />), []);
}
