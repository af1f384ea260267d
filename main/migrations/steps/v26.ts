import { step } from '../step';

export const v26 = step(26, []);
