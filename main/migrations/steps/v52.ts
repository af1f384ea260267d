import { step } from '../step';

export const v52 = step(52, []);
