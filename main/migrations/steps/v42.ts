import { step } from '../step';

export const v42 = step(42, []);
