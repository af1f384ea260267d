import { step } from '../step';

export const v33 = step(33, []);
