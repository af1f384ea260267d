/*
 * Builds the columns of a loan's transaction grid, ending in a menu for each line. The menu asks
 * loanTxnOpenAction where a line is changed, and takes from the answer both the label of the open
 * entry and the reasons that block an entry. Rights can block entries further, while the opening
 * and deleting themselves are left to the two callbacks.
 */
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { menuColumn } from '@renderer/foundation/lists/row-options-menu';
import { dateColumn, moneyColumn } from '@renderer/transactions/lists/txn-columns';
import { cashText } from '../cash-texts';
import { textColumn } from '../kit/list-parts';
import type { Rights } from '../rights';
import { type LoanLine, loanTxnOpenAction } from './loan-rows';

const AMOUNT = { flex: 1, minWidth: 96 };

const text = (key: string) => cashText(`loanAccounts.detail.${key}`);

/** An entry that cannot be used stays in the menu and says why. */
const blockedBy = (reason: string | false) => (reason ? { disabled: true, disabledReason: text(reason) } : {});

interface LineActions {
  rights: Rights;
  onOpen: (line: LoanLine) => void;
  onDelete: (line: LoanLine) => void;
}

export const loanLineColumns = (symbol: string, { rights, onOpen, onDelete }: LineActions): GridColumn<LoanLine>[] => [
  textColumn('label', cashText('entry.type'), { minWidth: 110 }),
  dateColumn(cashText('entry.date'), 'txn_date'),
  textColumn('txn_desc', cashText('entry.description'), { minWidth: 60 }),
  moneyColumn('principal', text('principal'), symbol, AMOUNT),
  moneyColumn('interest_amount', text('interest'), symbol, AMOUNT),
  moneyColumn('total', cashText('loanAccounts.txn.total'), symbol, AMOUNT),
  moneyColumn('balance', cashText('entry.balance'), symbol, AMOUNT),
  menuColumn((line) => {
    const place = loanTxnOpenAction(line);
    // Either the text key 'carryForward' or false, so that it can head both chains below. The
    // first reason that holds is the one the user reads.
    const fixed = place === 'none' && 'carryForward';
    return [
      {
        key: 'open',
        label: text(place === 'account' ? 'editAccount' : 'open'),
        onClick: () => onOpen(line),
        ...blockedBy(fixed || (!rights.modify && 'noRight')),
      },
      {
        key: 'delete',
        label: cashText('common:actions.delete'),
        color: 'error',
        // A line that is changed with its account can be opened but not deleted here. It says
        // 'withAccount' even when the right to delete is missing too, because that is asked first.
        onClick: () => onDelete(line),
        ...blockedBy(fixed || (place === 'account' && 'withAccount') || (!rights.delete && 'noRight')),
      },
    ];
  }),
];
