import Checkbox from '@mui/material/Checkbox';
import LinearProgress from '@mui/material/LinearProgress';
import Table from '@mui/material/Table';
import TableBody from '@mui/material/TableBody';
import TableCell from '@mui/material/TableCell';
import TableContainer from '@mui/material/TableContainer';
import TableHead from '@mui/material/TableHead';
import TableRow from '@mui/material/TableRow';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { NumericTextField } from '@renderer/foundation/forms/numeric-fields';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { useGrowingLines } from '@renderer/foundation/lists/use-growing-lines';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { formatCurrency } from '@shared/format/currency';
import { ymd } from '@shared/format/days';
import type { LinkCandidate } from '@shared/ipc/operations/links';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  amountsOf,
  choiceOf,
  isOverLimit,
  linkedSum,
  type PickedLink,
  togglePick,
  wholeCents,
  withPicked,
} from './link-choice';

interface LinkPaymentDialogProps {
  open: boolean;
  txnType: number;
  nameId: number;
  /** The document that is being edited. */
  txnId?: number | null;
  /** What the document leaves open. */
  limit: number;
  value: readonly PickedLink[];
  onClose: () => void;
  onDone: (choice: PickedLink[]) => void;
}

/** Collects the links of a document; the save writes them. */
export function LinkPaymentDialog({ open, ...choice }: LinkPaymentDialogProps) {
  const { t } = useTranslation('sales');
  return (
    <Modal open={open} onClose={choice.onClose} title={t('links.pick.title')} size="wide" rawContent>
      <LinkChooser key={`${choice.txnType} ${choice.nameId} ${choice.txnId}`} {...choice} />
    </Modal>
  );
}

function LinkChooser({ txnType, nameId, txnId, limit, value, onDone }: Omit<LinkPaymentDialogProps, 'open'>) {
  const { t } = useTranslation(['sales', 'common']);
  const [amounts, setAmounts] = useState(() => amountsOf(value));
  const [untouched] = useState(amounts);
  useUnsavedChanges(amounts !== untouched);
  const candidates = useRows(
    async () => accepted(await borvik.db.TXN_LINK_CANDIDATES({ txnType, nameId, txnId: txnId ?? 0 })),
    '',
  );
  const rows = withPicked(candidates.rows, value);
  const { drawn, onScroll } = useGrowingLines(rows);
  const over = isOverLimit(amounts, limit);

  const content = () => {
    if (candidates.loading) return <LinearProgress />;
    if (rows.length === 0) return <Typography color="textSecondary">{t('links.pick.empty')}</Typography>;
    return (
      <TableContainer onScroll={onScroll} sx={{ maxHeight: '55vh' }}>
        <Table stickyHeader>
          <TableHead>
            <TableRow>
              <TableCell padding="checkbox" />
              {['date', 'type', 'ref', 'total', 'open', 'link'].map((column, index) => (
                <TableCell key={column} align={index > 2 ? 'right' : 'left'}>
                  {t(`links.pick.${column}`)}
                </TableCell>
              ))}
            </TableRow>
          </TableHead>
          <TableBody>
            {drawn.map((row) => (
              <CandidateRow
                key={row.txnId}
                row={row}
                amount={amounts[row.txnId]}
                onToggle={() => setAmounts(togglePick(amounts, row, limit))}
                onType={(text) => setAmounts({ ...amounts, [row.txnId]: text })}
              />
            ))}
          </TableBody>
        </Table>
      </TableContainer>
    );
  };

  return (
    <DialogBody
      start={
        <Typography variant="body2" color={over ? 'error' : 'textSecondary'} role="status">
          {t('links.pick.sum', { sum: formatCurrency(linkedSum(amounts)), limit: formatCurrency(limit) })}
        </Typography>
      }
      primaryAction={{
        label: t('common:actions.done'),
        shortcut: 'CTRL_S',
        disabled: over,
        onClick: () => onDone(choiceOf(rows, amounts)),
      }}
    >
      {content()}
    </DialogBody>
  );
}

interface CandidateRowProps {
  row: LinkCandidate;
  /** Absent while the row is not picked. */
  amount?: string;
  onToggle: () => void;
  onType: (text: string) => void;
}

function CandidateRow({ row, amount, onToggle, onType }: CandidateRowProps) {
  const { t } = useTranslation('sales');
  const picked = amount !== undefined;
  const type = TxnTypeConstant.getTxnTypeForUI(row.txnType);
  const name = `${type} ${row.refNumber}`.trim();
  return (
    <TableRow selected={picked}>
      <TableCell padding="checkbox">
        <Checkbox
          checked={picked}
          onChange={onToggle}
          slotProps={{ input: { 'aria-label': t('links.pick.linkNamed', { name }) } }}
        />
      </TableCell>
      <TableCell>{ymd(row.date)}</TableCell>
      <TableCell>{type}</TableCell>
      <TableCell>{row.refNumber}</TableCell>
      <TableCell align="right">{formatCurrency(row.total)}</TableCell>
      <TableCell align="right">{formatCurrency(row.open)}</TableCell>
      <TableCell align="right">
        <NumericTextField
          filter={{ ...NumericFilters.amount(), range: [0, wholeCents(row.open)] }}
          value={amount ?? ''}
          onChange={onType}
          disabled={!picked}
          sx={{ width: 140, '& input': { textAlign: 'end' } }}
          slotProps={{ htmlInput: { 'aria-label': t('links.pick.amountNamed', { name }) } }}
        />
      </TableCell>
    </TableRow>
  );
}
