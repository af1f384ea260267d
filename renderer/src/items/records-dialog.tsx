import Delete from '@mui/icons-material/DeleteOutlined';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import type { GridValidRowModel } from '@mui/x-data-grid';
import { DialogBody, Modal, type ModalProps } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import type { Loaded } from '@renderer/foundation/requests/use-loaded';
import { type ReactNode, useCallback, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';

/** The frame of the dialogs that list what is recorded for one item. */
export function RecordsDialog({ icon, title, ...dialog }: ModalProps & { icon: ReactNode }) {
  const heading = (
    <Box component="span" sx={{ display: 'flex', alignItems: 'center', gap: 1 }}>
      {icon}
      {title}
    </Box>
  );
  return <Modal {...dialog} title={heading} size="wide" rawContent />;
}

interface RecordsBodyProps<Row extends GridValidRowModel> {
  loaded: Omit<Loaded<unknown>, 'value'> & { rows: readonly Row[] };
  idOf: (row: Row) => number;
  columns: readonly GridColumn<Row>[];
  emptyText: string;
  notice?: ReactNode;
  /** The fields of a new record. */
  children: ReactNode;
  form: { saving: boolean; message: string | null; clearMessage: () => void };
  /** `run` answers whether a record was saved. */
  add: { label: string; disabled: boolean; run: () => Promise<boolean> };
  /** Absent for a user without the right to it. Memoize it. */
  remove?: { label: string; failed: string; send: (id: number) => Promise<unknown> };
}

/** A row to add a record, and the records, each deleted without a question. Failures stand in one box at the top. */
export function RecordsBody<Row extends GridValidRowModel>(props: RecordsBodyProps<Row>) {
  const { loaded, idOf, columns, emptyText, notice, children, form, add, remove } = props;
  const { t } = useTranslation();
  const { reload } = loaded;
  const [deleteFailure, setDeleteFailure] = useState<string | null>(null);
  const { clearMessage } = form;
  const failure = form.message ?? deleteFailure;
  const clearFailure = () => {
    clearMessage();
    setDeleteFailure(null);
  };

  const entryRow = useRef<HTMLFormElement>(null);
  // The button that was pressed is now gone or disabled, and cannot keep the focus.
  const afterChange = useCallback(() => {
    entryRow.current?.querySelector('input')?.focus();
    return reload();
  }, [reload]);

  const allColumns = useMemo(() => {
    if (!remove) return columns;
    const deleteRow = async (row: Row) => {
      const failure = await remove.send(idOf(row)).then(
        (answer) => ipcFailure(answer, remove.failed),
        (error) => ipcErrorMessage(error, remove.failed),
      );
      clearMessage();
      setDeleteFailure(failure);
      if (!failure) await afterChange();
    };
    const button = actionsCol<Row>((row) => {
      // The rows move up at once: the rest of a double click would delete the next one.
      const onClick = (_: HTMLElement, clicks: number) => clicks < 2 && deleteRow(row);
      return <ActionIcon label={remove.label} icon={<Delete />} color="error" onClick={onClick} />;
    }, 90);
    return [
      ...columns,
      { ...button, headerName: t('columns.actions'), align: 'center', headerAlign: 'center' } as const,
    ];
  }, [columns, remove, idOf, afterChange, clearMessage, t]);

  return (
    <DialogBody submitOnEnter={false} cancelLabel={t('actions.close')}>
      <DialogFormBody>
        {failure && (
          <Alert severity="error" onClose={clearFailure}>
            {failure}
          </Alert>
        )}
        {notice}
        <Stack
          ref={entryRow}
          component="form"
          direction="row"
          sx={{ flexWrap: 'wrap', alignItems: 'start', gap: 1.5 }}
          onSubmit={async (event) => {
            event.preventDefault();
            clearFailure();
            if (await add.run()) await afterChange();
          }}
        >
          {children}
          <Button type="submit" variant="contained" disabled={add.disabled} loading={form.saving}>
            {add.label}
          </Button>
        </Stack>
        <Stack sx={{ height: 'clamp(200px, 100vh - 340px, 400px)' }}>
          <BusinessDataGrid
            columns={allColumns}
            rows={loaded.rows}
            getRowId={idOf}
            loading={loaded.loading}
            error={loaded.error}
            onRetry={reload}
            defaultPageSize={100}
            emptyTitle={emptyText}
            emptyDescription=""
          />
        </Stack>
      </DialogFormBody>
    </DialogBody>
  );
}
