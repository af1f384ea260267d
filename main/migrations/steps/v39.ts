import { step } from '../step';

export const v39 = step(39, []);
