import { step } from '../step';

export const v28 = step(28, []);
