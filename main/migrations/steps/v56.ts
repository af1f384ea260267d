import { step } from '../step';

export const v56 = step(56, []);
