import { step } from '../step';

export const v22 = step(22, []);
