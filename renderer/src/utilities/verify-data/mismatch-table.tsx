import Table from '@mui/material/Table';
import TableBody from '@mui/material/TableBody';
import TableCell from '@mui/material/TableCell';
import TableContainer from '@mui/material/TableContainer';
import TableHead from '@mui/material/TableHead';
import TableRow from '@mui/material/TableRow';
import Typography from '@mui/material/Typography';
import { fmtNumber } from '@shared/format/plain-numbers';
import type { DataMismatch } from '@shared/ipc/operations/verify-data';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';

interface MismatchTableProps {
  title: string;
  unit: string;
  rows: readonly DataMismatch[];
}

const figureText = (value: number | null) => (value === null ? '—' : fmtNumber(value));

export const MismatchTable = memo(function MismatchTable({ title, unit, rows }: MismatchTableProps) {
  const { t } = useTranslation('utilities', { keyPrefix: 'verifyData' });
  if (rows.length === 0) return null;
  return (
    <div>
      <Typography variant="sectionTitle" component="h2" gutterBottom>
        {title} ({rows.length})
      </Typography>
      <TableContainer sx={{ maxHeight: 320 }}>
        <Table size="small" stickyHeader aria-label={title} sx={{ tableLayout: 'fixed' }}>
          <TableHead>
            <TableRow>
              <TableCell sx={{ width: '37%' }}>{t('name')}</TableCell>
              <TableCell align="right">{t('stored', { unit })}</TableCell>
              <TableCell align="right">{t('expected', { unit })}</TableCell>
              <TableCell align="right">{t('difference')}</TableCell>
            </TableRow>
          </TableHead>
          <TableBody>
            {rows.map(({ id, name, currentValue, expectedValue }) => (
              <TableRow key={id}>
                <TableCell sx={{ overflowWrap: 'anywhere' }}>{name}</TableCell>
                <TableCell align="right">{figureText(currentValue)}</TableCell>
                <TableCell align="right">{figureText(expectedValue)}</TableCell>
                <TableCell align="right">
                  {figureText(expectedValue === null ? null : expectedValue - currentValue!)}
                </TableCell>
              </TableRow>
            ))}
          </TableBody>
        </Table>
      </TableContainer>
    </div>
  );
});
