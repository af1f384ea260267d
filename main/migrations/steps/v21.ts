import { step } from '../step';

export const v21 = step(21, []);
