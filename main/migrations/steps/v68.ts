import { step } from '../step';

export const v68 = step(68, []);
