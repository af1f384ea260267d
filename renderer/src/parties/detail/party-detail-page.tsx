/*
 * Lays out the page of a party that has been read: header, contact buttons, tab row, and the body
 * of the chosen tab. The caller owns the tab, and a change goes back to it through onTab. Only the
 * chosen tab is mounted, so state that must outlast a switch, such as the transactions filter, is
 * held here. The form and the row actions get reads.reload, so that a change made in one tab
 * reaches the others. The dialogs of deletion, contacts and rows are rendered outside the tabs and
 * do not depend on which one is shown.
 */
import Delete from '@mui/icons-material/DeleteOutlined';
import Edit from '@mui/icons-material/EditOutlined';
import Statement from '@mui/icons-material/ReceiptLongOutlined';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import { ErrorState } from '@renderer/foundation/grid/error-state';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { listReturnHref } from '@renderer/foundation/page/list-memory';
import type { PageActions } from '@renderer/foundation/page/page-header';
import { PageTabs } from '@renderer/foundation/page/page-tabs';
import { BalanceChip, DetailScreen, Panel } from '@renderer/foundation/page/screens';
import { useNavigateFromHere } from '@renderer/foundation/page/use-navigate-from-here';
import { partyNameOf } from '@renderer/foundation/parties/party-name';
import { partyStatementLink } from '@renderer/foundation/reports/report-links';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useUrpSession } from '@renderer/foundation/rights/session';
import type { Party } from '@shared/ipc/operations/parties';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { partyBalanceView } from '../balance';
import { PartyForm } from '../form/party-form';
import { useDeleteParty } from '../use-delete-party';
import { AddMenu } from './add-menu';
import { balanceLabel } from './balance-label';
import { ContactLine } from './contact-line';
import { DETAIL_CHECKS } from './detail-checks';
import { OutstandingTab } from './outstanding-tab';
import type { PartyReads } from './party-reads';
import { StatementTab } from './statement-tab';
import { NO_FILTER, TransactionsTab } from './transactions-tab';
import { useContactButtons } from './use-contact-buttons';
import { usePartyTxnActions } from './use-party-txn-actions';

/**
 * The order is that of the tabs on screen. The values also serve as the tab parameter in the
 * address and as translation keys, where transactions alone maps to a key of another name.
 */
export const TABS = ['transactions', 'profile', 'outstanding', 'statement'] as const;
export type DetailTab = (typeof TABS)[number];

interface PartyDetailPageProps {
  party: Party;
  /**
   * Its party read can carry an error while party is set: a later read failed, and the page shows
   * the error with a retry above the older data.
   */
  reads: PartyReads;
  /** Those that the user may see. */
  tabs: readonly DetailTab[];
  tab: DetailTab;
  onTab: (tab: DetailTab) => void;
}

/** One party: its balance, the ways to reach it, and all that was traded with it. */
export function PartyDetailPage({ party, reads, tabs, tab, onTab }: PartyDetailPageProps) {
  const { t } = useTranslation('parties');
  const navigate = useNavigateFromHere();
  const { allowed } = useUrpAccess(DETAIL_CHECKS);
  // Both rights are needed. With only one of them, neither the headline nor the net in the
  // outstanding tab appears.
  const showBalance = allowed.partyBalance && allowed.openingBalance;
  const { canCall } = useUrpSession();
  // Starts without a filter for each party, since the page is mounted anew when the id in the
  // address changes.
  const [filter, setFilter] = useState(NO_FILTER);
  // The message stays above the tabs until it is closed or a deletion is asked for again.
  const [deleteFailure, setDeleteFailure] = useState<string | null>(null);
  const deletion = useDeleteParty(() => navigate('/parties'), {
    onFailure: setDeleteFailure,
    cancelText: t('form.cancel'),
  });
  // A phone number saved from the reminder needs only the party to be read again, so the
  // transactions and the statement are left alone.
  const contacts = useContactButtons(party, allowed.reminder, reads.party.reload);
  // There is no separate edit screen: the header action and the row actions both lead to the
  // profile tab, by way of the caller's leave check.
  const editParty = () => onTab('profile');
  // Passes the full reload, because a change to a transaction can alter the balance and the
  // statement as well as the list.
  const rowActions = usePartyTxnActions(party, editParty, reads.reload);
  const title = partyNameOf(party);

  // The statement entry follows the tab list, which already reflects the right to that report, so
  // the tab and the action come and go together. Without the right, the entry is false.
  const actions: PageActions = [
    { id: 'edit', kind: 'secondary', label: t('detail.actions.editParty'), icon: <Edit />, onClick: editParty },
    tabs.includes('statement') && {
      id: 'statement',
      kind: 'secondary',
      label: t('detail.actions.openFullStatement'),
      icon: <Statement />,
      // The guards are asked first, since the profile tab may hold unsaved changes.
      onClick: () => requestLeave(() => navigate(partyStatementLink(party.nameId))),
    },
    {
      id: 'delete',
      label: t('detail.actions.deleteParty'),
      icon: <Delete />,
      disabled: deletion.busy || !canCall('parties:delete'),
      // Clears the message of an earlier attempt before asking, so that it does not stand beside
      // the new question.
      onClick() {
        setDeleteFailure(null);
        deletion.ask(party);
      },
    },
  ];
  // Only the tone pay turns the chip to the error colour; every other tone, whatever the balance,
  // shows as success.
  const headline = showBalance && (
    <BalanceChip
      label={balanceLabel(t, party.amount)}
      tone={partyBalanceView(party.amount).tone === 'pay' ? 'error' : 'success'}
    />
  );
  // A minimum width of 0 lets the tabs shrink below their natural width, so that a narrow window
  // does not push the contact line out of the row.
  const tabRow = (
    <Box sx={{ display: 'flex', alignItems: 'center', gap: 2 }}>
      <Box sx={{ minWidth: 0 }}>
        <PageTabs
          label={title}
          tabs={tabs.map((value) => ({
            value,
            label: t(`detail.tabs.${value === 'transactions' ? 'transactionsPlain' : value}`),
          }))}
          value={tab}
          onChange={onTab}
        />
      </Box>
      <ContactLine party={party} />
    </Box>
  );

  return (
    <DetailScreen
      header={{
        title,
        backTo: { label: t('list.title'), href: listReturnHref('/parties') },
        headline,
        actions,
        primaryAction: <AddMenu party={party} allowed={allowed} />,
      }}
      contacts={contacts.buttons}
      tabs={tabRow}
    >
      {reads.party.error && <ErrorState compact message={reads.party.error} onRetry={reads.reload} />}
      {deleteFailure && (
        <Alert severity="error" onClose={() => setDeleteFailure(null)}>
          {deleteFailure}
        </Alert>
      )}
      {tab === 'transactions' && (
        <TransactionsTab loaded={reads.transactions} actions={rowActions} filter={filter} onFilter={setFilter} />
      )}
      {tab === 'profile' && (
        <Panel sx={{ overflow: 'auto' }}>
          <PartyForm partyId={party.nameId} storedPhone={party.phoneNumber} onSaved={reads.reload} />
        </Panel>
      )}
      {tab === 'outstanding' && (
        <OutstandingTab party={party} loaded={reads.transactions} actions={rowActions} showNet={showBalance} />
      )}
      {tab === 'statement' && <StatementTab partyId={party.nameId} loaded={reads.statement} onOpen={rowActions.open} />}
      {deletion.question}
      {contacts.dialogs}
      {rowActions.dialogs}
    </DetailScreen>
  );
}
