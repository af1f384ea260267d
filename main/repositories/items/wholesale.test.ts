/*
 * Runs markWholesaleLines and getAllItemWholesale against a company opened for tests. The table
 * saves an item priced 118 with 18% tax included, so its lines match at 118 or at 100 before tax.
 */
import { addRow } from '@main/testing/documents';
import { openCompanyForTests } from '@main/testing/open-company';
import { expect, it } from 'vitest';
import { writeSettings } from '../settings/settings-store';
import { saveNewItem } from './item-records';
import { getAllItemWholesale, markWholesaleLines } from './wholesale';

const company = openCompanyForTests();
/**
 * The id of a unit mapping, not a factor. The difference of 0.12 in its case passes only because
 * the tolerance of 0.01 is multiplied by the conversion rate.
 */
const DOZEN_TO_PIECES = 7;

it.each<[rate: number, isMarked: boolean, but?: { txnType?: number; unitMappingId?: number; switched?: string }]>([
  [118, true],
  [100.01, true],
  [100.02, false],
  [100.12, true, { unitMappingId: DOZEN_TO_PIECES }],
  [100, false, { txnType: 21 }],
  [100, false, { switched: '0' }],
])('at 118 with tax, a line at %d is wholesale: %s %j', (rate, isMarked, but = {}) => {
  writeSettings(company(), [{ key: 'BORVIK.WHOLESALEPRICEENABLED', value: but.switched ?? '1' }]);
  const item = { itemName: 'Pen', taxRate: 18, isTaxIncluded: true, wholesalePrice: 118, wholesaleMinQty: 5 };
  const line = { itemId: saveNewItem(company(), item), rate, unitMappingId: but.unitMappingId, wholesale: false };
  expect(markWholesaleLines(company(), but.txnType ?? 1, [line])).toEqual([{ ...line, wholesale: isMarked }]);
});

it('a stored price that cannot be read is no price', () => {
  for (const [itemId, value] of ['{"price":"20","minQty":"5"}', '{"price":0,"minQty":5}', 'null', '{', null].entries())
    addRow(company(), 'kb_settings', { setting_key: `BORVIK.ITEMWHOLESALE.${itemId + 1}`, setting_value: value });
  // Only item 1 survives, its texts read as numbers; the zero price, the JSON null, the broken
  // JSON and the null value are all left out.
  expect(getAllItemWholesale(company())).toEqual(new Map([[1, { price: 20, minQty: 5 }]]));
});
