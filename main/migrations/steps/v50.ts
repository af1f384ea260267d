import { step } from '../step';

export const v50 = step(50, []);
