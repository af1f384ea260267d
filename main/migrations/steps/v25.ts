import { step } from '../step';

export const v25 = step(25, []);
