import { step } from '../step';

export const v20 = step(20, []);
