import { step } from '../step';

export const v51 = step(51, []);
