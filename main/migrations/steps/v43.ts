import { step } from '../step';

export const v43 = step(43, []);
