import { step } from '../step';

export const v19 = step(19, []);
