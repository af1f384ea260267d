import { step } from '../step';

export const v40 = step(40, []);
