import { registerOrdersEstimatesIpcHandlers } from '@main/ipc/orders';
import { registerPurchaseReturnIpcHandlers } from '@main/ipc/purchase-returns';
import { registerPurchaseIpcHandlers } from '@main/ipc/purchases';
import { registerSaleReturnIpcHandlers } from '@main/ipc/sale-returns';
import { registerSalesIpcHandlers } from '@main/ipc/sales';
import { writeSettings } from '@main/repositories/settings/settings-store';
import type { ReturnSavePayload } from '@shared/ipc/schemas/document-save';
import { beforeAll, beforeEach } from 'vitest';
import { addRow, documentOf, lineOf } from './documents';
import { ask, openCompanyForTests } from './open-company';

export const ASHA = 101;
export const BILAL = 102;
export const RICE = 201;
export const OIL = 202;

/** For each test of a file: a company with two firms, two parties and two items, whose documents are served. */
export function openShopForTests() {
  const company = openCompanyForTests();
  const add = (table: string, row: Record<string, unknown>) => addRow(company(), table, row);
  beforeAll(() => {
    registerSalesIpcHandlers();
    registerPurchaseIpcHandlers();
    registerSaleReturnIpcHandlers();
    registerPurchaseReturnIpcHandlers();
    registerOrdersEstimatesIpcHandlers();
  });
  beforeEach(() => {
    for (const firm_id of [1, 2]) add('kb_firms', { firm_id, firm_name: `Firm ${firm_id}` });
    add('kb_names', { name_id: ASHA, full_name: 'Asha', amount: 0 });
    add('kb_names', { name_id: BILAL, full_name: 'Bilal', amount: 0 });
    add('kb_items', { item_id: RICE, item_name: 'Rice' });
    add('kb_items', { item_id: OIL, item_name: 'Oil' });
  });

  /** The first column of every row. */
  const column = (sql: string, ...values: unknown[]) =>
    company()
      .all(sql, ...values)
      .map((row) => Object.values(row)[0]);
  return {
    company,
    add,
    column,
    set: (key: string, value = '1') => writeSettings(company(), [{ key, value }]),
    /** Saves one rice for 100 to Asha, but for what is given. Answers the document's id. */
    async save(
      more: Partial<ReturnSavePayload> = {},
      channel: `${'SALE' | 'PURCHASE'}${'' | '_RETURN'}_SAVE` = 'SALE_SAVE',
    ) {
      return (await ask(channel, documentOf(ASHA, more.lineItems ?? [lineOf(RICE, 1, 100)], more))).txnId;
    },
    header: async (txnId: number) => (await ask('SALE_GET_BY_ID', txnId)).header!,
    /** Asha's and Bilal's. */
    balances: () => column('SELECT amount FROM kb_names WHERE name_id IN (?, ?) ORDER BY name_id', ASHA, BILAL),
    /** Of rice and of oil. */
    stock: () => column('SELECT item_stock_quantity FROM kb_items ORDER BY item_id'),
  };
}
