import { writeSetting } from '../helpers';
import { step } from '../step';

/** Other income starts switched off. */
export const V39Migration1752000000039 = step(39, (db) => writeSetting(db, 'BORVIK.OTHERINCOMEENABLED', '0'));
