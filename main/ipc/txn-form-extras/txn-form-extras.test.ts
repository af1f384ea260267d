import { lineOf } from '@main/testing/documents';
import { ask, signInAs } from '@main/testing/open-company';
import { ASHA, BILAL, OIL, openShopForTests, RICE } from '@main/testing/shop';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { beforeAll, expect, it } from 'vitest';
import { registerTxnFormExtrasHandlers } from '.';

beforeAll(registerTxnFormExtrasHandlers);
const { company, add, column, save, header } = openShopForTests();

const png = 'data:image/png;base64,iVBORw0KGgo=';
const jpeg = 'data:image/jpeg;base64,/9j/4AAQ';

it('names the fields of one type and firm; those without a firm are the first one’s', async () => {
  const fieldId = add('kb_udf_fields', { udf_field_type: 3, udf_txn_type: 1, udf_field_no: 1 });
  const shown = { status: 1, printOnInvoice: 0 };
  await ask('TXN_FORM_EXTRAS_SAVE', {
    txnType: 1,
    udfFields: [
      { fieldNo: 1, name: 'Site', ...shown },
      { fieldNo: 4, name: 'Packed on', ...shown },
    ],
    transportFields: [{ id: 2, name: 'Truck', visible: 1 }],
  });
  const { udfFields, transportFields } = await ask('TXN_FORM_EXTRAS_GET', { txnType: 1, firmId: 1 });
  expect(udfFields).toMatchObject([
    { fieldId, name: 'Site', dataType: 0, ...shown },
    { fieldId: null, status: 0 },
    { fieldId: null },
    { fieldId: fieldId + 1, name: 'Packed on', dataType: 1 },
  ]);
  expect(transportFields.filter(({ visible }) => visible)).toEqual([{ id: 2, name: 'Truck', visible: 1 }]);
  const ofOtherFirm = await ask('TXN_FORM_EXTRAS_GET', { txnType: 1, firmId: 2 });
  expect(ofOtherFirm.udfFields.map(({ name }) => name)).toEqual(['', '', '', '']);
});

it("labels a salesman's form with the shop's names for the charges", async () => {
  company().run("UPDATE kb_extra_charges SET extra_charges_name = 'Freight' WHERE extra_charges_id = 2");
  signInAs(company(), SALESMAN_ROLE_ID);
  expect(await ask('TXN_FORM_EXTRAS_GET', { txnType: 1 })).toMatchObject({ chargeNames: { 2: 'Freight' } });
});

it('keeps the extras of a document until an edit sends them', async () => {
  const [site, blank] = [1, 2].map((udf_field_no) =>
    add('kb_udf_fields', { udf_field_type: 3, udf_txn_type: 1, udf_field_no }),
  );
  const udfValues = [{ fieldId: site!, value: ' Depot' }];
  const transport = [{ id: 2, value: 'LEA-17' }];
  const txnId = await save({
    ...{ placeOfSupply: 'Sindh', ewayBillNumber: '77', image: png, transportDetails: transport },
    udfValues: [...udfValues, { fieldId: blank!, value: ' ' }],
  });
  const extras = async () => (await ask('SALE_GET_BY_ID', txnId)).extras;
  await save({ txnId });
  expect(await extras()).toMatchObject({ udfValues, transport, image: png });
  const { txn_image_id, txn_custom_field } = await header(txnId);
  expect(txn_custom_field).toBe('{"transportation_details":[{"id":2,"value":"LEA-17"}]}');

  await save({ txnId, image: jpeg, ewayBillNumber: null });
  expect(await header(txnId)).toMatchObject({ txn_image_id, txn_place_of_supply: 'Sindh', txn_eway_bill_number: '' });
  expect(await extras()).toMatchObject({ udfValues, transport, image: jpeg });

  await save({ txnId, image: null, udfValues: null, transportDetails: [] });
  expect(await extras()).toEqual({ udfValues: [], transport: [], image: null });
  expect(column('SELECT image_id FROM kb_images')).toEqual([]);
  company().run("UPDATE kb_transactions SET txn_custom_field = '{broken'");
  expect(await extras()).toMatchObject({ transport: [] });
});

it('tells what stands in the fields of a document, or what an older one holds in those of another form', async () => {
  const fieldIds: number[] = [];
  for (const [txnType, firmId] of [
    [30, 1],
    [1, 1],
    [1, 2],
  ] as const) {
    const driver = { fieldNo: 1, name: 'Driver', status: 1, printOnInvoice: 1 } as const;
    await ask('TXN_FORM_EXTRAS_SAVE', { txnType, firmId, udfFields: [driver, { ...driver, fieldNo: 4, name: 'Due' }] });
    const { udfFields } = await ask('TXN_FORM_EXTRAS_GET', { txnType, firmId });
    fieldIds.push(...udfFields.flatMap(({ fieldId }) => fieldId ?? []));
  }
  const udfValues = fieldIds.map((fieldId) => ({ fieldId, value: fieldId % 2 ? `${fieldId}` : '2027-01-05' }));
  const ofFirm = async (firmId: number, held = udfValues) =>
    (await ask('SALE_GET_BY_ID', await save({ firmId, udfValues: held }))).extras?.udfValues;
  expect(await ofFirm(1)).toMatchObject([
    { name: 'Driver', value: `${fieldIds[2]}`, dateFormat: null },
    { name: 'Due', value: '2027-01-05', dateFormat: 1 },
  ]);
  expect(await ofFirm(2)).toMatchObject([{ fieldId: fieldIds[4] }, { fieldId: fieldIds[5] }]);
  expect(await ofFirm(1, udfValues.slice(0, 1))).toMatchObject([{ fieldId: fieldIds[2], value: `${fieldIds[0]}` }]);
});

it('tells the last five prices at which the party bought the item', async () => {
  for (const day of [16, 11, 12, 13, 14, 15])
    await save({ date: `2024-05-${day}`, lineItems: [lineOf(RICE, 1, day), lineOf(OIL, 1, 1)] });
  await save({ date: '2024-06-01', nameId: BILAL });
  await save({ date: '2024-06-01', txnType: 27 });
  const last = await ask('TXN_LAST_SALE_PRICES', { itemId: RICE, nameId: ASHA });
  expect(last.map(({ price }) => price)).toEqual([16, 15, 14, 13, 12]);
});
