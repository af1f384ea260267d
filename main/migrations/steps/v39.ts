import { writeSetting } from '../helpers';
import { step } from '../step';

/** Other income starts switched off. */
export const v39 = step(39, (db) => writeSetting(db, 'BORVIK.OTHERINCOMEENABLED', '0'));
