import { step } from '../step';

export const v41 = step(41, []);
