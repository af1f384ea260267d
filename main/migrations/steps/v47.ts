import { step } from '../step';

export const v47 = step(47, []);
