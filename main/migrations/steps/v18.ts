import { step } from '../step';

export const v18 = step(18, []);
