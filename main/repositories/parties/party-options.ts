import type { DataSource } from '@main/db/data-source';
import { type RecordOf, recordType, selectList } from '@main/db/records/record-type';
import type { PartyListRow } from '@shared/ipc/operations/sales';
import { visibleCreator } from '../users/own-records';
import { canSeePartyBalance, maskBalances } from './party-rights';
import { IS_PARTY } from './party-sql';

const PartyOption = recordType('kb_names', {
  id: ['name_id', 'number'],
  name: ['full_name', 'text?'],
  phone: ['phone_number', 'text?'],
  gstin: ['name_gstin_number', 'text?'],
  tinNumber: ['name_tin_number', 'text?'],
  state: ['name_state', 'text?'],
  customerType: ['name_customer_type', 'number?'],
  address: ['address', 'text?'],
  shippingAddress: ['name_shipping_address', 'text?'],
});

type OptionRow = RecordOf<typeof PartyOption> & Pick<PartyListRow, 'code' | 'balance' | 'amount'>;

/** Every party as pickers, document forms and paper need it, by name in whatever letter case. */
export const listPartyOptions = (db: DataSource): PartyListRow[] =>
  maskBalances(
    canSeePartyBalance(db),
    db.all<OptionRow>(
      `SELECT ${selectList(PartyOption)}, ifnull(setting_value, '') AS code,
         ifnull(amount, 0) AS balance, ifnull(amount, 0) AS amount
       FROM kb_names LEFT JOIN kb_settings ON setting_key = 'PARTY.CODE.' || name_id
       WHERE ${IS_PARTY} AND (@creator IS NULL OR created_by = @creator) ORDER BY name_key(full_name), name_id`,
      { creator: visibleCreator(db, 'PARTY') },
    ),
    'balance',
    'amount',
  );
