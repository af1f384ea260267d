import { step } from '../step';

export const v24 = step(24, []);
