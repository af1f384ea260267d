import { step } from '../step';

export const v29 = step(29, []);
