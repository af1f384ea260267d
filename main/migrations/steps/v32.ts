import { step } from '../step';

export const v32 = step(32, []);
