import { step } from '../step';

export const v54 = step(54, []);
