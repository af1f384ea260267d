import { step } from '../step';

export const v45 = step(45, []);
