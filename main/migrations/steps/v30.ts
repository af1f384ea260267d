import { step } from '../step';

export const v30 = step(30, []);
