import { step } from '../step';

export const v38 = step(38, []);
