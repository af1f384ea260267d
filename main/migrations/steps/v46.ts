import { step } from '../step';

export const v46 = step(46, []);
