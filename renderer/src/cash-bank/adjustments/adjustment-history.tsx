import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import { ThemeProvider } from '@mui/material/styles';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { menuColumn } from '@renderer/foundation/lists/row-options-menu';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { smallFields } from '@renderer/theme/default-sizes';
import { dateColumn } from '@renderer/transactions/lists/txn-columns';
import { formatCurrency } from '@shared/format/currency';
import { useMemo } from 'react';
import type { BankEntryDraft } from '../bank-entries/bank-entry';
import { MoneyTransferModal } from '../bank-entries/money-transfer-modal';
import { useCashTexts } from '../cash-texts';
import { currencyColumn, textColumn } from '../kit/list-parts';
import type { Rights } from '../rights';
import { AdjustmentDialog } from './adjustment-dialog';
import { adjustmentHistory, deleteAdjustmentRequest, type AdjustmentHistoryRow as Row } from './adjustment-requests';
import { type AdjustedAccount, type AdjustmentDraft, adjustmentLock } from './adjustment-rules';

interface AdjustmentHistoryProps {
  /** Draw it anew for another account: a row of one account must never be opened on another. */
  account: AdjustedAccount;
  name: string;
  rights: Rights;
  /** Counts the saves of the page; each has the rows read again. */
  saves: number;
}

export function AdjustmentHistory({ account, name, rights, saves }: AdjustmentHistoryProps) {
  const t = useCashTexts();
  const { rows, loading, error, reload } = useRows(
    () => adjustmentHistory(account),
    t('adjustmentPage.historyFailed'),
    saves,
  );
  const entry = useDialog<BankEntryDraft>();
  const adjustment = useDialog<AdjustmentDraft>();
  const { ask, dialogs } = useConfirmedDelete(reload);

  const columns = useMemo(() => {
    const askToDelete = ({ id, typeLabel, amount, date }: Row) =>
      ask({
        title: t('adjustmentPage.deleteTitle'),
        message: t('adjustmentPage.deleteMessage', {
          type: typeLabel.toLowerCase(),
          amount: formatCurrency(amount),
          date: formatDate(date),
        }),
        done: t('adjustmentPage.deleted'),
        ...deleteAdjustmentRequest(account, id),
      });
    return [
      dateColumn<Row>(t('entry.date')),
      textColumn<Row>('typeLabel', t('entry.type'), { flex: 1.4 }),
      currencyColumn<Row>('amount', t('entry.amount')),
      textColumn<Row>('description', t('adjustmentPage.remarks'), { valueFormatter: (text) => text || '—' }),
      menuColumn<Row>((row) => {
        const lock = adjustmentLock(account, row.type);
        const locked = lock ? { disabled: true, disabledReason: t(lock) } : {};
        const edit = () => (row.entry ? entry.show(row.entry) : adjustment.show(row));
        return [
          rights.modify && { key: 'edit', label: t('adjustmentPage.edit'), onClick: edit, ...locked },
          rights.delete && {
            key: 'delete',
            label: t('adjustmentPage.delete'),
            color: 'error',
            onClick: () => askToDelete(row),
            ...locked,
          },
        ];
      }),
    ];
  }, [t, account, rights, ask, entry.show, adjustment.show]);

  return (
    <ThemeProvider theme={smallFields}>
      {error && <Alert severity="error">{error}</Alert>}
      <Box sx={{ display: 'flex', height: 380 }}>
        <BusinessDataGrid
          aria-label={t('adjustmentPage.history', { name })}
          columns={columns}
          rows={error ? [] : rows}
          loading={loading}
          disableColumnSorting
          disableColumnMenu
          emptyTitle={t(error ? 'adjustmentPage.historyFailed' : 'adjustmentPage.historyEmpty', { name })}
          emptyDescription=""
        />
      </Box>
      <MoneyTransferModal open={entry.open} start={entry.subject} onClose={entry.close} onSaved={reload} />
      <AdjustmentDialog
        open={adjustment.open}
        account={account}
        editing={adjustment.subject}
        onClose={adjustment.close}
        onSaved={reload}
      />
      {dialogs}
    </ThemeProvider>
  );
}
