import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import { PageTabs } from '@renderer/foundation/page/page-tabs';
import { ListScreen } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useTimeOn } from '@renderer/foundation/settings/time-of-day';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { useTxnRight } from '@renderer/foundation/transactions/txn-rights';
import { CHEQUE_BLOCK_MESSAGE } from '@shared/cheques/cheque-rules';
import type { ChequeRow } from '@shared/ipc/operations/cheques';
import { useMemo, useState } from 'react';
import { useNavigate } from 'react-router';
import { useCashTexts } from '../cash-texts';
import { TypeFilter } from '../kit/type-filter';
import { useChequeAccess } from '../rights';
import { chequeColumns } from './cheque-columns';
import { chequeReopenRequest, readCheques, updateCheque } from './cheque-requests';
import {
  type ChequeFilter,
  chequeOpenTarget,
  chequeTypeOptions,
  EMPTY_CHEQUE_FILTER,
  filterCheques,
  isOpenCheque,
  STATUS_TABS,
} from './cheque-rows';
import { TransferChequeModal } from './transfer-cheque-modal';

const idOf = ({ id }: ChequeRow) => id;

/** Every cheque received or paid, and where each closed one went. */
export function ChequeList() {
  const t = useCashTexts();
  const navigate = useNavigate();
  const symbol = useCurrencySymbol();
  const timeOn = useTimeOn();
  const loaded = useRows(readCheques, t('cheques.loadFailed'));
  const { rows, reload } = loaded;
  const [filter, setFilter] = useState(EMPTY_CHEQUE_FILTER);
  const narrow = (change: Partial<ChequeFilter>) => setFilter((filter) => ({ ...filter, ...change }));
  const shown = useMemo(() => filterCheques(rows, filter, timeOn), [rows, filter, timeOn]);
  const types = useMemo(() => chequeTypeOptions(rows, filter.types), [rows, filter.types]);

  const closing = useDialog<ChequeRow>();
  const reopening = useDialog<ChequeRow>();
  const { runFor } = useAction();
  const reopen = () => {
    const cheque = reopening.subject!;
    reopening.close();
    return runFor(cheque.id, t('cheques.updateFailed'), async () => {
      await updateCheque(chequeReopenRequest(cheque));
      await reload();
    });
  };

  const mayChange = useChequeAccess().allowed.modify;
  const columns = useMemo(() => {
    const chequeAction = (row: ChequeRow) => {
      if (!isOpenCheque(row)) reopening.show(row);
      else if (row.block) showToast.info(CHEQUE_BLOCK_MESSAGE[row.block]);
      else closing.show(row);
    };
    return chequeColumns(symbol, timeOn, mayChange ? chequeAction : undefined);
  }, [symbol, timeOn, mayChange, closing.show, reopening.show]);
  const title = t('cheques.title');
  const screen = useListScreen({ title, loaded, rows, shown, idOf, columns });

  const may = useTxnRight();
  const open = (row: ChequeRow) => {
    const target = chequeOpenTarget(row, may);
    if (target) navigate(target);
    else showToast.info(t('cheques.closedTxn'));
  };

  const tabs = STATUS_TABS.map((value) => ({ value, label: t(`cheques.tabs.${value}`) }));
  return (
    <ListScreen
      header={{
        ...screen.header,
        info: t('cheques.info'),
        tabs: <PageTabs label={title} tabs={tabs} value={filter.status} onChange={(status) => narrow({ status })} />,
      }}
      filters={
        <FilterToolbar
          search={filter.search}
          onSearchChange={(search) => narrow({ search })}
          searchPlaceholder={t('cheques.search')}
          hasActiveFilters={filter.search !== '' || filter.types.length > 0}
          onClearAll={() => narrow({ search: '', types: [] })}
        >
          <TypeFilter options={types} value={filter.types} onChange={(types) => narrow({ types })} />
        </FilterToolbar>
      }
    >
      <BusinessDataGrid
        {...screen.grid}
        gridId="cheques"
        defaultPageSize={100}
        onRowOpen={open}
        search={{ text: filter.search, onClear: () => narrow({ search: '' }) }}
        emptyTitle={t('cheques.empty')}
        emptyDescription={t('cheques.emptyHint')}
      />
      {closing.subject && (
        <TransferChequeModal open={closing.open} cheque={closing.subject} onClose={closing.close} onSaved={reload} />
      )}
      <ConfirmDialog
        open={reopening.open}
        title={t('cheques.reopenTitle')}
        message={t('cheques.reopenMessage')}
        confirmLabel={t('cheques.reopen')}
        onConfirm={reopen}
        onCancel={reopening.close}
      />
    </ListScreen>
  );
}
