import InputBase from '@mui/material/InputBase';
import Paper from '@mui/material/Paper';
import { alpha, type Theme } from '@mui/material/styles';
import Table from '@mui/material/Table';
import TableCell from '@mui/material/TableCell';
import TableHead from '@mui/material/TableHead';
import TableRow from '@mui/material/TableRow';
import type { ImportRow } from '@shared/ipc/operations/imports';
import { type KeyboardEvent, useRef } from 'react';
import { IMPORT_KINDS } from './import-kinds';
import type { StepProps } from './use-sheet-import';

const CORRECTION_MAX = 1000;

/** Thousands of cells are drawn at once, so they are plain elements that the table styles. */
const cellStyles = (theme: Theme) => ({
  '& td': {
    ...theme.typography.body2,
    px: 1.5,
    py: 1,
    borderBottom: 1,
    borderColor: 'divider',
    verticalAlign: 'top',
    maxWidth: 320,
    whiteSpace: 'pre-wrap',
    overflowWrap: 'break-word' as const,
  },
  '& th': { px: 1.5, whiteSpace: 'nowrap' },
  '& td:nth-of-type(2)': { minWidth: 160 },
  '& td.wrong': { minWidth: 200, bgcolor: alpha(theme.palette.error.main, 0.08) },
  '& td small': { ...theme.typography.caption, display: 'block', color: 'error.main' },
  '& td[tabindex]': { cursor: 'text', '&:hover': { bgcolor: 'action.hover' } },
});

/** The checked rows with their problems, in the columns that the user has mapped. */
export function RowsTable({ work, rows }: StepProps & { rows: ImportRow[] }) {
  const { t, busy, checking, mapping, editing } = work;
  const { correctable } = IMPORT_KINDS[work.kind];
  const previewFields = work.file!.fields.map(({ field }) => field).filter((field) => mapping[field]);

  function cell(row: ImportRow, field: string) {
    const { rowNumber, values, errors } = row;
    const value = values[field] ?? '';
    const isOpen = editing?.rowNumber === rowNumber && editing.field === field;
    const open = () => !busy && !isOpen && work.change({ editing: { rowNumber, field } });
    const close = (text: string) => {
      work.change({ editing: undefined });
      if (text !== value) work.correct(row, field, text);
    };
    const opens = correctable && {
      tabIndex: 0,
      onClick: open,
      onKeyDown: ({ key }: KeyboardEvent) => key === 'Enter' && open(),
    };
    return (
      <td key={field} className={errors[field] && 'wrong'} {...opens}>
        {isOpen ? <CellEditor label={t(`field.${field}`)} value={value} onClose={close} /> : <bdi>{value}</bdi>}
        {errors[field] && <small>{t(`error.${errors[field]}`)}</small>}
      </td>
    );
  }

  return (
    <Paper variant="outlined" sx={{ overflow: 'auto', '&&': { flexShrink: 1 } }}>
      <Table
        stickyHeader
        size="small"
        aria-label={t(work.tab === 'valid' ? 'validTable' : 'errorTable')}
        aria-busy={busy || checking}
        sx={cellStyles}
      >
        <TableHead>
          <TableRow>
            <TableCell sx={{ width: 56 }}>{t('rowCol')}</TableCell>
            {previewFields.map((field) => (
              <TableCell key={field}>{t(`field.${field}`)}</TableCell>
            ))}
          </TableRow>
        </TableHead>
        <tbody>
          {rows.map((row) => (
            <tr key={row.rowNumber}>
              <td>{row.rowNumber}</td>
              {previewFields.map((field) => cell(row, field))}
            </tr>
          ))}
        </tbody>
      </Table>
    </Paper>
  );
}

/** Closes with the typed text, or after Escape with the one that it was opened with. */
function CellEditor({ label, value, onClose }: { label: string; value: string; onClose: (text: string) => void }) {
  const dropped = useRef(false);
  function leaveByKey(event: KeyboardEvent<HTMLElement>) {
    if ((event.key !== 'Enter' && event.key !== 'Escape') || event.nativeEvent.isComposing) return;
    event.stopPropagation();
    dropped.current = event.key === 'Escape';
    event.currentTarget.closest('td')?.focus();
  }
  return (
    <InputBase
      autoFocus
      fullWidth
      defaultValue={value}
      onFocus={({ target }) => target.select()}
      onBlur={({ target }) => onClose(dropped.current ? value : target.value)}
      onKeyDown={leaveByKey}
      inputProps={{ 'aria-label': label, maxLength: CORRECTION_MAX, size: 1, sx: { p: 0 } }}
      sx={{ font: 'inherit', borderBottom: 2, borderColor: 'primary.main' }}
    />
  );
}
