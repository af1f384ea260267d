import type { DataSource } from '@main/db/data-source';
import { KbPartyItemRate } from '@main/db/records/party-and-item-records';
import { selectList } from '@main/db/records/record-type';
import { insertRow } from '@main/db/rows';
import type { PartyItemRate } from '@shared/ipc/operations/party-item-rates';
import type { Payload } from '@shared/ipc/schemas';
import { isPurchasePriceTxn, isSalePriceTxn } from '@shared/transactions/price-sides';
import { isWalkInParty } from '../parties/party-names';

/** The prices that single parties get or ask for single items. */
export const PartyItemRateRepository = { getPartyItemRates, ratesForLines, savePartyItemRate, deletePartyItemRate };

const SELECT_RATES = `SELECT ${selectList(KbPartyItemRate)} FROM kb_party_item_rate`;

/** An id of 0 narrows nothing. */
function getPartyItemRates(db: DataSource, partyId = 0, itemId = 0): PartyItemRate[] {
  return db.all<PartyItemRate>(
    `${SELECT_RATES}
     WHERE (@partyId = 0 OR party_item_rate_party_id = @partyId) ${itemId ? 'AND party_item_rate_item_id = @itemId' : ''}
     ORDER BY party_item_rate_id`,
    { partyId, itemId },
  );
}

/** The party's price of each of the items that has one, on the side that the type of document is on. */
function ratesForLines(
  db: DataSource,
  partyId: number,
  txnType: number,
  itemIds: readonly number[],
): Record<number, number> {
  if (!isSalePriceTxn(txnType) && !isPurchasePriceTxn(txnType)) return {};
  // Older files hold what one walk-in customer paid last.
  if (isWalkInParty(db, partyId)) return {};
  const price = isSalePriceTxn(txnType) ? 'partyItemRateSalePrice' : 'partyItemRatePurchasePrice';
  // Should a file hold a pair twice, its oldest row comes last and stands.
  const rates = db.all<PartyItemRate>(
    `${SELECT_RATES}
     WHERE party_item_rate_party_id = ? AND party_item_rate_item_id IN (SELECT value FROM json_each(?))
     ORDER BY party_item_rate_id DESC`,
    partyId,
    JSON.stringify(itemIds),
  );
  return Object.fromEntries(rates.map((rate) => [rate.partyItemRateItemId, Number(rate[price]) || 0]));
}

/** A price that is left out stays as it is stored, or starts at 0. */
function savePartyItemRate(db: DataSource, rate: Payload<'PARTY_ITEM_RATE_SAVE'>): PartyItemRate {
  const { partyItemRateId, partyId, itemId, salePrice, purchasePrice } = rate;
  const read = (id: number) => db.get<PartyItemRate>(`${SELECT_RATES} WHERE party_item_rate_id = ?`, id);
  return db.transaction(() => {
    // An id that is gone must not replace the pair's row, and with it the price that was left out.
    const stored = (partyItemRateId && read(partyItemRateId)) || getPartyItemRates(db, partyId, itemId)[0];
    const pair = { party_item_rate_party_id: partyId, party_item_rate_item_id: itemId };
    const id = stored?.partyItemRateId ?? insertRow(db, 'kb_party_item_rate', pair);
    db.run(
      `UPDATE kb_party_item_rate SET party_item_rate_sale_price = ifnull(?, party_item_rate_sale_price),
         party_item_rate_purchase_price = ifnull(?, party_item_rate_purchase_price)
       WHERE party_item_rate_id = ?`,
      salePrice,
      purchasePrice,
      id,
    );
    return read(id)!;
  });
}

function deletePartyItemRate(db: DataSource, partyItemRateId: number): boolean {
  return db.run('DELETE FROM kb_party_item_rate WHERE party_item_rate_id = ?', partyItemRateId).changes > 0;
}
