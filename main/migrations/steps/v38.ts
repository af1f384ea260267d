import { writeSetting } from '../helpers';
import { step } from '../step';

/** Thermal printers start without the native language. */
export const V38Migration1752000000038 = step(38, (db) => writeSetting(db, 'BORVIK.THERMALPRINTERNATIVELANG', '0'));
