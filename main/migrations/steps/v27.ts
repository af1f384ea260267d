import { step } from '../step';

export const v27 = step(27, []);
