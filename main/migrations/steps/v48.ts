import { step } from '../step';

export const v48 = step(48, []);
