import { step } from '../step';

export const v61 = step(61, []);
