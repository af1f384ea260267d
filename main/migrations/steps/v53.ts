import { step } from '../step';

export const v53 = step(53, []);
