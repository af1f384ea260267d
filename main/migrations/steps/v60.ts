import { step } from '../step';

export const v60 = step(60, []);
