import { step } from '../step';

export const v55 = step(55, []);
