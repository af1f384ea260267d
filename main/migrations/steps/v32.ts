/*
 * Turns the stored country name into a code, drops some tax mappings outside India and tidies two
 * kinds of settings. Without a stored country the mappings and the mark for a completed tax setup
 * are left alone.
 */
import { changeSetting, exec, readSetting, writeSetting } from '../helpers';
import { step } from '../step';

const countryCodes = new Map([
  ['India', 'IN'],
  ['United Arab Emirates', 'AE'],
  ['UAE', 'AE'],
  ['Nepal', 'NP'],
  ['Oman', 'OM'],
  ['Qatar', 'QA'],
  ['Saudi Arabia', 'SA'],
  ['Bahrain', 'BH'],
  ['Kuwait', 'KW'],
]);

/** Countries by their codes; outside India a tax group is no sum of central and state rates. */
export const V32Migration1752000000032 = step(32, (db) => {
  const country = readSetting(db, 'BORVIK.USERCOUNTRY');
  if (country) {
    // A value that is not in the map, such as a code stored earlier, passes through unchanged.
    const code = countryCodes.get(country) ?? country;
    changeSetting(db, 'BORVIK.USERCOUNTRY', code);
    // Tests the translated code, so a file that held "India" keeps its mappings.
    if (code !== 'IN') {
      exec(
        db,
        `delete from kb_tax_mapping where tax_mapping_code_id in (
          select tax_code_id from kb_tax_code where tax_code_type = 0 and tax_rate_type between 1 and 5
        )`,
      );
    }
    writeSetting(db, 'BORVIK.TAXSETUPCOMPLETED', '1');
  }
  if (readSetting(db, 'BORVIK.ADDITIONALCESSCOLUMNHEADERVALUE') === '1') {
    changeSetting(db, 'BORVIK.ADDITIONALCESSCOLUMNHEADERVALUE', 'Add. Cess');
  }
  exec(db, "update kb_settings set setting_key = replace(setting_key, ' ', '') where instr(setting_key, ' ') > 0");
});
