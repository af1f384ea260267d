import { step } from '../step';

export const v31 = step(31, []);
