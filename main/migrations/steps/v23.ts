import { step } from '../step';

export const v23 = step(23, []);
