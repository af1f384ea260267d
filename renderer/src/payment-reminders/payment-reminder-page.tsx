import Alert from '@mui/material/Alert';
import { borvik } from '@renderer/bridge';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import { ListScreen, ListSummary } from '@renderer/foundation/page/screens';
import { useAddressRequest } from '@renderer/foundation/page/use-address-request';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { AddPartyPhoneDialog } from '@renderer/messaging/add-party-phone-dialog';
import { sumOf } from '@shared/format/lenient-numbers';
import type { PaymentReminderParty } from '@shared/payment-reminders/reminder-days';
import { useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { reminderColumns } from './reminder-columns';
import { filterReminderRows, rowForPartyParam } from './reminder-rows';
import { type ReminderRecipient, SendReminderDialog } from './send-reminder-dialog';
import { SetPaymentReminderDialog } from './set-payment-reminder-dialog';

const LIST: ListStateConfig = { gridId: 'payment_reminders', defaultPageSize: 100 };

const idOf = ({ nameId }: PaymentReminderParty) => nameId;

/** Every party that owes money: the user sends it a reminder, or sets a day to be reminded of it. */
export function PaymentReminderPage() {
  const { t } = useTranslation(['parties', 'common']);
  const list = useListState(LIST);
  const symbol = useCurrencySymbol();
  const loaded = useRows(async () => accepted(await borvik.db.PAYMENT_REMINDER_GET_LIST()), t('reminder.loadFailed'));
  const { rows, loading, error, reload } = loaded;
  const shown = useMemo(() => filterReminderRows(rows, list.search), [rows, list.search]);

  const [notice, setNotice] = useState<string | null>(null);
  const [recipient, setRecipient] = useState<ReminderRecipient | null>(null);
  const [withoutPhone, setWithoutPhone] = useState<PaymentReminderParty | null>(null);
  const [reminded, setReminded] = useState<PaymentReminderParty | null>(null);

  const sendTo = useCallback((party: PaymentReminderParty) => {
    const phone = party.phoneNumber.trim();
    if (phone) setRecipient({ party, phone });
    else setWithoutPhone(party);
  }, []);

  const columns = useMemo(
    () => reminderColumns(t, symbol, { onSend: sendTo, onSetReminder: setReminded }),
    [t, symbol, sendTo],
  );
  const screen = useListScreen({ title: t('reminder.title'), list, loaded, rows, shown, idOf, columns });

  const canSave = useUrpSession().canCall('parties:update');
  const { busy, run } = useAction();
  const addPhone = (phone: string) =>
    run(t('detail.reminder.phoneFailed'), async () => {
      const party = withoutPhone!;
      if (canSave) {
        accepted(await borvik.parties.update(party.nameId, { phoneNumber: phone }));
        void reload();
      }
      setWithoutPhone(null);
      setRecipient({ party, phone });
    });

  useAddressRequest('partyId', !loading && !error, (wantedId) => {
    const party = rowForPartyParam(rows, wantedId);
    setNotice(party ? null : t('reminder.notReceivable'));
    if (party) sendTo(party);
  });

  return (
    <ListScreen
      header={{ ...screen.header, info: t('reminder.subtitle'), backTo: { label: t('list.title'), href: '/parties' } }}
      filters={<FilterToolbar {...screen.toolbar} searchPlaceholder={t('reminder.search')} />}
      above={
        notice && (
          <Alert severity="info" onClose={() => setNotice(null)}>
            {notice}
          </Alert>
        )
      }
    >
      <BusinessDataGrid
        {...screen.grid}
        onRowOpen={sendTo}
        emptyTitle={t('reminder.empty')}
        emptyDescription=""
        summary={
          <ListSummary
            items={[
              {
                id: 'total',
                label: t('common:list.total'),
                amount: sumOf(screen.seen, ({ amount }) => amount),
                color: 'tokens.positive',
              },
            ]}
          />
        }
      />
      <SendReminderDialog recipient={recipient} onClose={() => setRecipient(null)} />
      <AddPartyPhoneDialog
        party={withoutPhone}
        canSave={canSave}
        busy={busy}
        onCancel={() => setWithoutPhone(null)}
        onSubmit={addPhone}
      />
      <SetPaymentReminderDialog party={reminded} onClose={() => setReminded(null)} onSaved={reload} />
    </ListScreen>
  );
}
