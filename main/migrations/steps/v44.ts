import { step } from '../step';

export const v44 = step(44, []);
