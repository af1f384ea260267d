import { step } from '../step';

export const v66 = step(66, []);
