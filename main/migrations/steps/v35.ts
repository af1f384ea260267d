import { step } from '../step';

export const v35 = step(35, []);
