import { newCompany } from '@main/testing/companies';
import { expect, test } from 'vitest';
import { runOneTimeSettingMoves } from './setting-moves';

/** A new company with these settings; null takes a key's row away. */
function companyWith(settings: Record<string, string | null>) {
  const ds = newCompany();
  ds.run("insert into kb_firms (firm_name, firm_gstin_number) values ('Shop', ' ')");
  for (const [key, value] of Object.entries(settings)) {
    ds.run('delete from kb_settings where setting_key = ?', key);
    if (value !== null) ds.run('insert into kb_settings (setting_key, setting_value) values (?, ?)', key, value);
  }
  const read = (key: string) =>
    ds.get<{ value: string }>('select setting_value as value from kb_settings where setting_key = ?', key)?.value;
  return { ds, read };
}

test('choices kept under other keys move to the keys read now, once and never over a choice', () => {
  const { ds, read } = companyWith({
    is_tax_inclusive: '1',
    backup_reminder_days: ' 15 ',
    'BORVIK.BACKUPREMINDERDAYS': null,
    user_gstin: ` ${'7'.repeat(40)} `,
    'BORVIK.GSTENABLED': '1',
    thermal_print_contact: '1',
    'BORVIK.COMPANYNUMBERONTXNPDF': null,
    'BORVIK.PRINTCOMPANYEMAILONPDF': '0',
    thermal_print_gstin: 'true',
    'BORVIK.PRINT.TINNUMBER': '',
    print_copy_titles_enabled: '1',
    hide_user_level_passcode_enabled: '',
  });
  expect(runOneTimeSettingMoves(ds)).toEqual([
    'modern_rows_moved_to_v8',
    'BORVIK.COMPANYNUMBERONTXNPDF',
    'BORVIK.PRINT.TINNUMBER',
    'thermal_print_switches_moved',
    'BORVIK.PRINTCOPYNUMBER',
    'print_copy_titles_moved',
    'app_lock_ask_on_launch',
  ]);
  expect({
    inclusive: read('BORVIK.INCLUSIVETAXONOUTWARDTXN'),
    days: read('BORVIK.BACKUPREMINDERDAYS'),
    phone: read('BORVIK.COMPANYNUMBERONTXNPDF'),
    email: read('BORVIK.PRINTCOMPANYEMAILONPDF'),
    taxNumber: read('BORVIK.PRINT.TINNUMBER'),
    askOnLaunch: read('app_lock_ask_on_launch'),
    gstin: ds.get('select firm_gstin_number as number from kb_firms'),
  }).toEqual({
    inclusive: '2',
    days: '15',
    phone: '1',
    email: '0',
    taxNumber: '0',
    askOnLaunch: '0',
    gstin: { number: '7'.repeat(32) },
  });
  expect(runOneTimeSettingMoves(ds)).toEqual([]);
});

test('a move that fails leaves nothing behind and is tried again, and the others still run', () => {
  const { ds, read } = companyWith({
    thermal_print_gstin: '1',
    'BORVIK.PRINT.TINNUMBER': null,
    backup_reminder_days: '9',
  });
  ds.db.exec(`create trigger refuse before insert on kb_settings when new.setting_key = 'thermal_print_switches_moved'
    begin select raise(abort, 'disk full'); end`);
  expect(runOneTimeSettingMoves(ds)).toEqual([]);
  expect([read('BORVIK.PRINT.TINNUMBER'), read('modern_rows_moved_to_v8')]).toEqual([undefined, '1']);
  ds.db.exec('drop trigger refuse');
  expect(runOneTimeSettingMoves(ds)).toEqual(['BORVIK.PRINT.TINNUMBER', 'thermal_print_switches_moved']);
});
