/*
 * Shows the lines behind a report row in a modal, as a grid that leads on to the page of a clicked
 * line. DetailsDialog supplies the modal and passes its props on to Details, which loads the lines
 * and fills the body. Once loaded, the same lines feed the grid, its totals and the footer
 * actions. A failed load puts an error state in the grid's place, and its Retry runs the load
 * again.
 */
import Box from '@mui/material/Box';
import { type GridValidRowModel, useGridApiRef } from '@mui/x-data-grid';
import { DialogBody, Modal, type ModalProps } from '@renderer/foundation/forms/dialogs';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { rowsAsShown } from '@renderer/foundation/grid/rows-as-shown';
import type { ReportTotals } from '@renderer/foundation/reports/summary-cards';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import type { ReactNode } from 'react';
import { useReportNavigate } from '../catalog/use-report-navigate';
import { ReportErrorState } from './report-states';

interface DetailsDialogProps<Line extends GridValidRowModel> extends Pick<ModalProps, 'open' | 'title' | 'maxWidth'> {
  onClose(): void;
  height: number;
  /** Asked each time the dialog opens, and on Retry. */
  load(): Promise<readonly Line[]>;
  gridId: string;
  columns: readonly GridColumn[];
  emptyTitle: string;
  /**
   * Called with one line or more; while there are no lines the grid gets no totals.
   */
  totalsOf?(lines: readonly Line[]): ReportTotals;
  linkOf(line: Line): string;
  /**
   * The buttons at the start of the footer. There are no lines while they load or after a failure. A document asks for
   * them as the user has sorted them.
   */
  actionsOf?(lines: readonly Line[], asShown: () => readonly Line[]): ReactNode;
}

/** The lines behind one row of a report. */
export function DetailsDialog<Line extends GridValidRowModel>(props: DetailsDialogProps<Line>) {
  const { open, title, maxWidth, onClose } = props;
  return (
    <Modal open={open} title={title} maxWidth={maxWidth} onClose={onClose} rawContent>
      <Details {...props} />
    </Modal>
  );
}

/**
 * Kept apart from DetailsDialog so that the loading hook and the grid handle belong to the modal's
 * content and not to the screen that holds the dialog.
 */
function Details<Line extends GridValidRowModel>(props: DetailsDialogProps<Line>) {
  const { height, load, gridId, columns, emptyTitle, totalsOf, linkOf, actionsOf } = props;
  const text = useReportText();
  const navigate = useReportNavigate();
  const { rows, loading, error, reload } = useRows(load, '');
  // Shared by the grid and by the callback given to actionsOf. The callback reads the grid when it
  // is called, so a document gets the sort order of that moment, not that of the last render.
  const grid = useGridApiRef();
  return (
    <DialogBody
      start={
        <Box sx={{ display: 'flex', flexWrap: 'wrap', gap: 1 }}>{actionsOf?.(rows, () => rowsAsShown(rows, grid))}</Box>
      }
      cancelLabel={text('Close')}
    >
      <Box sx={{ height, display: 'flex', flexDirection: 'column' }}>
        {error === null ? (
          <BusinessDataGrid
            apiRef={grid}
            gridId={gridId}
            columns={columns}
            rows={rows}
            loading={loading}
            totals={rows.length > 0 ? totalsOf?.(rows) : undefined}
            emptyTitle={emptyTitle}
            opensOnClick
            onRowOpen={(line) => navigate(linkOf(line))}
          />
        ) : (
          <ReportErrorState message={error} onRetry={reload} />
        )}
      </Box>
    </DialogBody>
  );
}
