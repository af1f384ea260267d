import { step } from '../step';

export const v57 = step(57, []);
