import Table from '@mui/material/Table';
import TableBody from '@mui/material/TableBody';
import TableCell from '@mui/material/TableCell';
import TableHead from '@mui/material/TableHead';
import TableRow from '@mui/material/TableRow';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { AmountTextField } from '@renderer/foundation/forms/numeric-fields';
import { formatCurrency } from '@shared/format/currency';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useTranslation } from 'react-i18next';
import type { Allocations, OpenInvoice } from './link-amounts';

interface AllocationTableProps {
  invoices: readonly OpenInvoice[];
  allocations: Allocations;
  onType: (invoiceId: number, text: string) => void;
}

export function AllocationTable({ invoices, allocations, onType }: AllocationTableProps) {
  const { t } = useTranslation(['common', 'payments']);
  return (
    <Table>
      <TableHead>
        <TableRow>
          <TableCell>{t('payments:detail.columns.type')}</TableCell>
          <TableCell>{t('columns.refNumber')}</TableCell>
          <TableCell>{t('columns.date')}</TableCell>
          <TableCell align="right">{t('columns.balance')}</TableCell>
          <TableCell align="right">{t('payments:linkModal.allocated')}</TableCell>
        </TableRow>
      </TableHead>
      <TableBody>
        {invoices.map(({ id, txnType, refNumber, date, balanceAmount }) => (
          <TableRow key={id}>
            <TableCell>{TxnTypeConstant.getTxnTypeForUI(txnType)}</TableCell>
            <TableCell>{refNumber || id}</TableCell>
            <TableCell>{formatDate(date)}</TableCell>
            <TableCell align="right">{formatCurrency(balanceAmount)}</TableCell>
            <TableCell align="right">
              <AmountTextField
                value={allocations[id] ?? ''}
                onChange={(text) => onType(id, text)}
                sx={{ width: 140, my: 0.5, '& input': { textAlign: 'right' } }}
                slotProps={{
                  htmlInput: { 'aria-label': t('payments:linkModal.allocatedTo', { ref: refNumber || id }) },
                }}
              />
            </TableCell>
          </TableRow>
        ))}
      </TableBody>
    </Table>
  );
}
