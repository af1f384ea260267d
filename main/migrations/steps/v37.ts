import { step } from '../step';

export const v37 = step(37, []);
