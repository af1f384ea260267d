import { step } from '../step';

export const v63 = step(63, []);
