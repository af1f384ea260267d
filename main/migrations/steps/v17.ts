import { step } from '../step';

export const v17 = step(17, []);
