import { step } from '../step';

export const v62 = step(62, []);
