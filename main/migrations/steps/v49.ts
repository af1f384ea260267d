import { step } from '../step';

export const v49 = step(49, []);
