import type { DataSource } from '@main/db/data-source';
import type { PartyListRow } from '@shared/ipc/operations/sales';
import { visibleCreator } from '../users/own-records';
import { maskBalances } from './party-rights';
import { IS_PARTY } from './party-sql';

/** Every party as pickers and document forms need it, by name in whatever letter case. */
export const listPartyOptions = (db: DataSource): PartyListRow[] =>
  maskBalances(
    db,
    db.all<PartyListRow>(
      `SELECT ifnull(setting_value, '') AS code, name_id AS id, full_name AS name, phone_number AS phone,
         ifnull(amount, 0) AS balance, ifnull(amount, 0) AS amount, name_gstin_number AS gstin,
         name_tin_number AS tinNumber, name_state AS state, name_customer_type AS customerType, address,
         name_shipping_address AS shippingAddress
       FROM kb_names LEFT JOIN kb_settings ON setting_key = 'PARTY.CODE.' || name_id
       WHERE ${IS_PARTY} AND (@creator IS NULL OR created_by = @creator) ORDER BY name_key(full_name), name_id`,
      { creator: visibleCreator(db, 'PARTY') },
    ),
    'balance',
    'amount',
  );
