import LinkOff from '@mui/icons-material/LinkOff';
import Stack from '@mui/material/Stack';
import Table from '@mui/material/Table';
import TableBody from '@mui/material/TableBody';
import TableCell from '@mui/material/TableCell';
import TableHead from '@mui/material/TableHead';
import TableRow from '@mui/material/TableRow';
import Typography from '@mui/material/Typography';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { formatCurrency } from '@shared/format/currency';
import type { TxnLinkEntry, TxnLinkHistory } from '@shared/ipc/operations/links';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { useTranslation } from 'react-i18next';

/** The text for what was paid with the document itself. */
const CASH_AT_TXN_LABEL: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_SALE]: 'sale',
  [Type.TXN_TYPE_SALE_RETURN]: 'saleReturn',
  [Type.TXN_TYPE_PURCHASE]: 'purchase',
  [Type.TXN_TYPE_PURCHASE_RETURN]: 'purchaseReturn',
  [Type.TXN_TYPE_EXPENSE]: 'expense',
};

export const isPayment = (txnType: number): boolean =>
  txnType === Type.TXN_TYPE_CASHIN || txnType === Type.TXN_TYPE_CASHOUT;

interface LinkHistoryProps {
  history: TxnLinkHistory;
  working: boolean;
  onUnlink: (link: TxnLinkEntry) => void;
}

export function LinkHistory(props: LinkHistoryProps) {
  const { t } = useTranslation('sales', { keyPrefix: 'links.history' });
  const { txnType, cashAtTxn, links, totalAmount, currentBalance } = props.history;
  const cashLabel = cashAtTxn > 0 && CASH_AT_TXN_LABEL[txnType];
  return (
    <Stack spacing={2}>
      {cashLabel && <Typography>{`${t(`cashAt.${cashLabel}`)} : ${formatCurrency(cashAtTxn)}`}</Typography>}
      {links.length > 0 && <LinksTable {...props} />}
      {links.length === 0 && !cashLabel && <Typography color="textSecondary">{t('empty')}</Typography>}
      <Typography variant="subtitle2" component="p">
        {t(isPayment(txnType) ? 'unused' : 'due', {
          total: formatCurrency(totalAmount),
          open: formatCurrency(currentBalance),
        })}
      </Typography>
    </Stack>
  );
}

function LinksTable({ history, working, onUnlink }: LinkHistoryProps) {
  const { t } = useTranslation('sales', { keyPrefix: 'links' });
  const typeOf = ({ otherTxnType, closed }: TxnLinkEntry) => {
    const type = otherTxnType ? Type.getTxnTypeForUI(otherTxnType) : '—';
    return closed ? t('history.closedType', { type }) : type;
  };
  return (
    <Table>
      <TableHead>
        <TableRow>
          <TableCell>{t('history.date')}</TableCell>
          <TableCell>{t('history.ref')}</TableCell>
          <TableCell>{t('history.type')}</TableCell>
          <TableCell align="right">{t('history.amount')}</TableCell>
          <TableCell padding="checkbox" />
        </TableRow>
      </TableHead>
      <TableBody>
        {history.links.map((link) => (
          <TableRow key={link.linkId}>
            <TableCell>{formatDate(link.otherDate)}</TableCell>
            <TableCell>{link.otherRefNumber || '—'}</TableCell>
            <TableCell>{typeOf(link)}</TableCell>
            <TableCell align="right">{formatCurrency(link.amount)}</TableCell>
            <TableCell padding="checkbox">
              <ActionIcon
                label={t('unlink.named', { name: link.otherRefNumber || link.linkId })}
                tooltip={t('unlink.action')}
                icon={<LinkOff />}
                disabled={working}
                onClick={() => onUnlink(link)}
              />
            </TableCell>
          </TableRow>
        ))}
        <TableRow sx={{ '& td': { fontWeight: 'fontWeightBold' } }}>
          <TableCell colSpan={3} align="right">
            {t('history.total')}
          </TableCell>
          <TableCell align="right">{formatCurrency(history.totalLinked)}</TableCell>
          <TableCell />
        </TableRow>
      </TableBody>
    </Table>
  );
}
