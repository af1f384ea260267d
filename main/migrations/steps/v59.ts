/*
 * Moves items from catalogue status 2 back to 1 and marks an update as pending, but only if the
 * file has a catalogue id that is not empty.
 */
import { exec, readSetting, writeSetting } from '../helpers';
import { step } from '../step';

/** Items of an online catalogue are published again. */
export const V59Migration1752000000059 = step(59, (db) => {
  if (readSetting(db, 'BORVIK.CATALOGUEID')) {
    exec(db, 'update kb_items set item_catalogue_status = 1 where item_catalogue_status = 2');
    writeSetting(db, 'BORVIK.CATALOGUEUPDATEPENDING', '1');
  }
  writeSetting(db, 'BORVIK.STOCKCALCULATIONUSETAXCALCULATION', '0');
});
