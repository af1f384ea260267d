import { step } from '../step';

export const v34 = step(34, []);
