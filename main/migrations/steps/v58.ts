import { step } from '../step';

export const v58 = step(58, []);
