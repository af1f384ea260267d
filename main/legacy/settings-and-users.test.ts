import { currentUserId, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { setDataSource } from '@main/db/data-source';
import { FAILS, openLegacyCompanyForTests, rows, testMembers } from '@main/testing/legacy-company';
import { Queries } from '@shared/settings/keys';
import { expect, it } from 'vitest';
import { TaxAndFirmRepository } from './tax-and-firm';
import { URPDataLoaderObject, UrpRoleAccessHelper } from './users';
import { ErrorCode } from './vocabulary/status-messages';

const company = openLegacyCompanyForTests();

const ACCOUNTS = `SELECT paymentType_name, paymentType_type, paymentType_opening_balance, paymentType_opening_date
  FROM kb_paymentTypes WHERE paymentType_id > 3`;
const TERMS = 'SELECT term_name, term_days, is_default FROM kb_payment_terms WHERE payment_term_id > 4';
const PREFIXES = 'SELECT prefix_value || prefix_is_default FROM kb_prefix ORDER BY prefix_id';
const MY_TAX = "SELECT tax_rate, tax_code_type, tax_rate_type FROM kb_tax_code WHERE tax_code_name = 'Mine'";
const FARM_BANK = ['Farm Bank', 'BANK', 0, '2024-01-01 09:00:00'];

// biome-ignore format: a case in a line
testMembers(company, TaxAndFirmRepository, [
  ['saveFirm', [{ firmName: 'Third' }], 3],
  ['updateFirmById', [2, { firmPhone: '5' }], ErrorCode.SUCCESS, 'SELECT firm_phone FROM kb_firms WHERE firm_id = 2', ['5']],
  ['patchFirmFields', [2, { firmTinNumber: ' T ' }], { ok: true }, 'SELECT firm_tin_number FROM kb_firms WHERE firm_id = 2', ['T']],
  ['deleteFirm', [9], ErrorCode.SUCCESS],
  ['loadAllFirms', [], rows('firmName', 'Shop', 'Branch')],
  ['createFirmRecord', [{ firmName: 'Third', firmPhoneNumber: '1', firmPanNo: 'P' }], 0, 'SELECT firm_phone, firm_tin_number FROM kb_firms WHERE firm_id = 3', ['1', 'P']],
  ['createFirmRecord', [{ firmName: 'Shop' }], 1, FAILS],
  ['updateFirm', [{ firmId: 2, firmName: 'Two', firmRegNo: 'R', firmPanNo: 'P' }], 0, 'SELECT firm_name, firm_tin_number FROM kb_firms WHERE firm_id = 2', ['Two', 'R']],
  ['createPaymentInfo', [{ paymentName: 'New', openingBalance: 5, openingDate: '2024-02-03' }], 0, ACCOUNTS, [...FARM_BANK, 'New', 'BANK', 5, '2024-02-03']],
  ['updatePaymentInfo', [{ paymentId: 4, paymentName: 'Farm', openingBalance: 6 }], 0, ACCOUNTS, ['Farm', 'BANK', 6, null]],
  ['deletePaymentInfo', [4], 0, ACCOUNTS, []],
  ['deletePaymentInfo', [1], 1, FAILS],
  ['fetchAllPaymentTerms', [], rows('termDays', 0, 15, 30, 45, 60)],
  ['createPaymentTermRecord', [{ ptName: 'Week', ptDays: 7 }], 0, TERMS, ['Net 60', 60, 0, 'Week', 7, 0]],
  ['createPaymentTermRecord', [{ ptName: 'Twin', ptDays: 15 }], 1, FAILS],
  ['updatePaymentTermRecord', [{ ptId: 5, ptName: 'Net 90', ptDays: 90 }], 0, TERMS, ['Net 90', 90, 0]],
  ['deletePaymentTermRecord', [{ ptId: 5 }], 0, TERMS, []],
  ['getAllCustomFields', [], { length: 6, 0: { customFieldDisplayName: 'Transport Name' } }],
  ['updateCustomField', [{ cfId: 1, cfName: 'Lorry' }], 0, "SELECT custom_field_id FROM kb_custom_fields WHERE custom_field_display_name = 'Lorry'", [1]],
  ['getAllUDF', [], rows('udfFieldName', 'Van')],
  ['updateUDFValues', [{ id: 1, value: "it's" }], 0, 'SELECT udf_value FROM kb_udf_values', ["it's"]],
  ['updateUDFData', [[{ id: 1, value: 'a' }, { id: 1, value: 'b' }]], 0, 'SELECT udf_value FROM kb_udf_values', ['b']],
  ['addNewPrefix', [{ prefixFormat: 'N-', prefixFirmId: 2, prefixTxnType: 1 }], 0, PREFIXES, ['INV-1', 'OLD-0', 'EST-0', 'N-0']],
  ['loadAllPrefixesByFirmId', [1, 1, true], rows('prefixValue', 'INV-')],
  ['setPrefixForCloseBook', [{ firmId: 1, txnType: 27, prefixFormat: 'Q-' }], 0, PREFIXES, ['INV-1', 'OLD-0', 'Q-0']],
  ['setPrefixForCloseBook', [{ firmId: 1, txnType: 1, prefixFormat: 'Q-' }], 1, FAILS],
  ['updatePrefixDefaultValues', [1, { txnType: 1, prefixId: 2 }], 0, PREFIXES, ['INV-0', 'OLD-1', 'EST-0']],
  ['updatePrefixDefaultValues', [1, { txnType: 1, prefixId: 3 }], 0, PREFIXES, ['INV-0', 'OLD-0', 'EST-1']],
  ['updatePrefixDefaultValues', [1, { txnType: 1 }], 0, PREFIXES, ['INV-0', 'OLD-0', 'EST-0']],
  ['updatePrefixValue', [{ prefixId: 1, prefixFormat: 'A-' }], 0, PREFIXES, ['A-1', 'OLD-0', 'EST-0']],
  ['removeSelectedPrefix', [{ prefixId: 2 }], 0, PREFIXES, ['INV-1', 'EST-0']],
  ['removeSelectedPrefix', [{ prefixId: 1 }], 1, FAILS],
  ['isPrefixUsedInTxn', [1], true],
  ['addNewTaxRate', [{ taxName: 'Mine', taxRate: 7, isIncluded: true }], 0, MY_TAX, [7, 0, 4]],
  ['updateTaxRate', [{ taxId: 1, taxName: 'Mine', taxRate: 8 }], 0, MY_TAX, [8, 0, expect.any(Number)]],
  ['getToTalTaxAmount', [], 13],
  ['getToTalTaxAmount', ['2024-03-02', '2024-03-10'], 5],
]);

it('answers that a firm was not written when no company is open', async () => {
  setDataSource(undefined);
  expect([
    await TaxAndFirmRepository.saveFirm({ firmName: 'Third' }),
    await TaxAndFirmRepository.updateFirmById(1, {}),
    await TaxAndFirmRepository.patchFirmFields(1, {}),
    await TaxAndFirmRepository.deleteFirm(2),
  ]).toEqual([-1, ErrorCode.FAILED, { ok: false, message: ErrorCode.FAILED }, ErrorCode.FAILED]);
});

it('deletes a tax rate unless the file refers to it', async () => {
  await TaxAndFirmRepository.addNewTaxRate({ taxName: 'Mine', taxRate: 7 });
  const { taxId } = company().get<{ taxId: number }>('SELECT max(tax_code_id) AS taxId FROM kb_tax_code')!;
  company().run('UPDATE kb_items SET item_tax_id = ?', taxId);
  expect(await TaxAndFirmRepository.deleteTaxRate({ taxId })).toBe(1);
  company().run('UPDATE kb_items SET item_tax_id = NULL');
  expect(await TaxAndFirmRepository.deleteTaxRate({ taxId })).toBe(0);
  expect(company().all(MY_TAX)).toEqual([]);
});

const STATES = 'SELECT user_is_active || user_sync_enabled || user_sync_started FROM urp_users ORDER BY user_id';
const UPDATED = ErrorCode.ERROR_URP_USER_UPDATE_SUCCESS;

// biome-ignore format: a case in a line
testMembers(company, URPDataLoaderObject, [
  ['addURPUser', [{ getUsername: () => 'Ravi', getRoleId: () => 3 }], 1, 'SELECT user_name, user_role_id, user_is_active, user_passcode FROM urp_users WHERE user_id = 4', ['Ravi', 3, 1, '']],
  ['updateURPUser', [{ getUserId: () => 2, getUsername: () => 'Emil', getActive: () => 0 }], UPDATED, 'SELECT user_name, user_is_active FROM urp_users WHERE user_id = 2', ['Emil', 0]],
  ['getUserByName', ['émile'], { user_id: 2 }],
  ['getUserByName', ["' OR 1 --"], null],
  ['getURPRoles', [], { length: 3 }],
  ['getUsers', [], rows('user_id', 1, 2, 3)],
  ['getPrimaryAdmin', [], rows('user_id', 1)],
  ['getUrpPermissionsInfo', [3], { 0: { permission_role_id: 3, resource_name: expect.any(String) } }],
  ['getUrpPermissionsInfo', [0], []],
  ['getUrpPermissionsInfo', [], { 0: { permission_id: 1 } }],
  ['deactivateUrpUsers', [], UPDATED, STATES, ['111', '011', '111']],
  ['deactivateUrpUsers', [true], UPDATED, STATES, ['111', '000', '111']],
  ['deleteURPRoleId', [], UPDATED, 'SELECT user_role_id FROM urp_users ORDER BY user_id', [1, null, null]],
  ['deleteSyncUsersFromURP', [], ErrorCode.ERROR_URP_USER_DEL_SUCCESS, 'SELECT user_id FROM urp_users ORDER BY 1', [1, 2]],
  ['isURPEnabled', [], false],
]);

it('signs out a user whom it switches off', async () => {
  setCurrentLoggedUser({ userId: 2, roleId: 3, userName: 'Émile' });
  await URPDataLoaderObject.deactivateUrpUsers();
  expect(currentUserId()).toBeUndefined();
});

it('answers each right from its own column, and takes a limited one only for viewing', () => {
  const { SALE, canView, canAdd, canModify, canDel, canShare, isLimitedViewable } = UrpRoleAccessHelper;
  const answers = () => [canView, canAdd, canModify, canDel, canShare, isLimitedViewable].map((ask) => ask(SALE));
  setCurrentLoggedUser({ userId: 2, roleId: 3, userName: 'Émile' });
  company().run(
    `UPDATE urp_permissions SET permission_view = 2, permission_add = 1, permission_modify = 2, permission_delete = 0,
       permission_share = 1`,
  );
  expect(answers()).toEqual([true, true, true, true, true, false]);
  company().run("REPLACE INTO kb_settings (setting_key, setting_value) VALUES (?, '1')", Queries.SETTING_URP_ENABLED);
  expect(answers()).toEqual([true, true, false, false, true, true]);
});
