import { getCashInHandAmount } from '@main/repositories/cash-bank/balances';
import { getOpenChequeStatus, listChequeRows } from '@main/repositories/cheques/cheque-register';
import { updateChequeStatus } from '@main/repositories/cheques/cheque-status';
import { lineOf } from '@main/testing/documents';
import { ask } from '@main/testing/open-company';
import { OIL, openShopForTests, RICE } from '@main/testing/shop';
import { CASH_PAYMENT_TYPE_ID, CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import { CHEQUE_BLOCK_MESSAGE } from '@shared/cheques/cheque-rules';
import { txnDateTime } from '@shared/format/stored-days';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { expect, it } from 'vitest';

const { company, column, save, header, balances, stock } = openShopForTests();

it('lists sale and purchase orders together, up to the end of the last day', async () => {
  const early = await save({ txnType: 24, date: '2024-05-09' });
  const onLastDay = await save({ txnType: 28 });
  const late = await save({ txnType: 24, date: '2024-05-11' });
  await save({ txnType: 27 });
  await save({ convertFromTxnId: early });
  const ids = async (filter?: object) => (await ask('ORDERS_GET_LIST', filter)).map(({ id }) => id);
  expect(await ids()).toEqual([late, onLastDay, early]);
  expect(await ids({ fromDate: '2024-05-10', toDate: '2024-05-10' })).toEqual([onLastDay]);
  expect(await ids({ fromDate: '', toDate: new Date(2024, 4, 10), status: 2 })).toEqual([onLastDay]);
  expect(await ask('ORDERS_GET_LIST', { status: 4 })).toMatchObject([{ id: early, txnType: 24, status: 4 }]);
});

it('closes a converted order until the invoice is deleted', async () => {
  const order = await save({ txnType: 24 });
  const sale = await save({ convertFromTxnId: order, refNumber: '7' });
  expect((await ask('SALE_GET_BY_ID', order)).convertedTo).toMatchObject({ txnId: sale, txnType: 1, refNumber: '7' });
  await expect(save({ convertFromTxnId: order })).rejects.toThrow('This has already been converted to an invoice.');
  await expect(save({ txnId: order })).rejects.toThrow(ErrorCode.ERROR_TRANSACTION_CANT_EDIT_ORDER_CLOSED);
  expect(balances()).toEqual([100, 0]);

  await ask('SALE_DELETE', sale);
  expect(await ask('SALE_GET_BY_ID', order)).toMatchObject({ header: { txn_status: 2 }, convertedTo: null });
});

it('an advance by cheque passes on to the invoice, and counts once when it is deposited there', async () => {
  const advance = { paymentTypeId: CHEQUE_ACCOUNT_ID, cashAmount: 40, balanceAmount: 60 };
  const deposit = () => {
    const [cheque, ...others] = listChequeRows(company());
    expect(others).toEqual([]);
    updateChequeStatus(company(), {
      chequeId: cheque!.id,
      chequeCurrentStatus: 1,
      transferredToAccount: CASH_PAYMENT_TYPE_ID,
      transferDate: '2024-05-12',
    });
  };
  const order = await save({ txnType: 24, ...advance });
  expect(getOpenChequeStatus(company())[0]).toEqual([1, 40]);
  expect(deposit).toThrow(CHEQUE_BLOCK_MESSAGE.saleOrder);

  await save({ convertFromTxnId: order, ...advance });
  deposit();
  expect([getCashInHandAmount(company()), getOpenChequeStatus(company())[0]]).toEqual([40, [0, 0]]);
});

it('money paid with the bill into another account than the advance settles it as a payment of its own', async () => {
  const order = await save({ txnType: 24, cashAmount: 40, balanceAmount: 60 });
  const paidBeside = { amount: 50, paymentTypeId: CHEQUE_ACCOUNT_ID, paymentReference: '771' };
  const sale = await save({ convertFromTxnId: order, cashAmount: 40, balanceAmount: 60, paidBeside });
  expect(await header(sale)).toMatchObject({ txn_cash_amount: 40, txn_balance_amount: 60, txn_current_balance: 10 });
  expect(column('SELECT txn_ref_number_char FROM kb_transactions WHERE txn_type = 3')).toEqual(['1']);
  expect([balances()[0], getCashInHandAmount(company()), getOpenChequeStatus(company())[0]]).toEqual([10, 40, [1, 50]]);
});

it('copies a challan at once, with its firm, its discount and its charges', async () => {
  const lineItems = [lineOf(RICE, 2, 50, { freeQuantity: 1, unitId: 2, description: 'Long grain', count: 4 })];
  const amounts = { discountPercent: 10, discountAmount: 10, ac2Amount: 20, balanceAmount: 110 };
  const challan = await save({ txnType: 30, refNumber: 'D7', firmId: 2, ...amounts, lineItems });
  const { newTxnId } = await ask('CONVERT_CHALLAN_TO_RETURN', challan);
  const [source, copy] = [await ask('SALE_GET_BY_ID', challan), await ask('SALE_RETURN_GET_BY_ID', newTxnId)];
  expect(copy.header).toMatchObject({
    ...{ txn_type: 21, txn_firm_id: 2, txn_ac2_amount: 20, txn_balance_amount: 110, txn_ref_number_char: '' },
    txn_discount_percent: 10,
    ...{ txn_date: txnDateTime(new Date()), txn_description: 'Converted from D7' },
  });
  expect(copy.lineItems).toEqual([{ ...source.lineItems[0], lineitemId: expect.any(Number), lineitemTxnId: newTxnId }]);
  expect([balances()[0], stock()[0], source.header?.txn_status]).toEqual([-110, 3, 4]);
});

it('bills at once the batch and the numbers that a challan has delivered', async () => {
  const delivered = [
    lineOf(RICE, 2, 50, { batchNumber: 'B1', expiryDate: '2025-01-31' }),
    lineOf(OIL, 1, 50, { serials: ['S1'] }),
  ];
  await save({ lineItems: delivered }, 'PURCHASE_SAVE');
  const challan = await save({ txnType: 30, lineItems: delivered });
  await ask('CONVERT_CHALLAN_TO_INVOICE', challan);
  expect(column('SELECT ist_current_quantity FROM kb_item_stock_tracking')).toEqual([0]);
  expect(column('SELECT serial_current_quantity FROM kb_serial_details')).toEqual([0]);
});

it('refuses what cannot be converted', async () => {
  const [order, estimate] = [await save({ txnType: 24 }), await save({ txnType: 27 })];
  await expect(ask('CONVERT_CHALLAN_TO_INVOICE', order)).rejects.toThrow('Only an estimate or a delivery challan');
  await expect(ask('CONVERT_CHALLAN_TO_RETURN', estimate)).rejects.toThrow(
    'A estimate cannot be converted into a sale return.',
  );
  await expect(save({ convertFromTxnId: order }, 'PURCHASE_SAVE')).rejects.toThrow('into a purchase bill.');
  await expect(save({ convertFromTxnId: 999 })).rejects.toThrow('Transaction not found');
  await expect(save({ convertFromTxnId: order, txnId: estimate })).rejects.toThrow('cannot be combined with editing');
  company().run('UPDATE kb_lineitems SET quantity = 0');
  await expect(ask('CONVERT_ESTIMATE_TO_INVOICE', estimate)).rejects.toThrow('needs a quantity greater than 0');
  expect((await header(estimate)).txn_status).toBe(2);
});

it('takes back only the serial numbers that went out with the challan', async () => {
  const convertFromTxnId = await save({ txnType: 30, lineItems: [lineOf(RICE, 2, 50, { serials: ['S1', 'S2'] })] });
  const takeBack = (itemId: number, ...serials: string[]) =>
    save({ convertFromTxnId, lineItems: [lineOf(itemId, 1, 50, { serials })] }, 'SALE_RETURN_SAVE');
  await expect(takeBack(RICE, 'S1', 'S2')).rejects.toThrow(
    'Please select no more serials than the quantity of the line',
  );
  await expect(takeBack(OIL, 'S1')).rejects.toThrow('S1 is not on the delivery challan being converted');
  await expect(takeBack(RICE, ' s1 ', '')).resolves.toBeGreaterThan(0);
});
