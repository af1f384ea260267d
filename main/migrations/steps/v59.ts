import { step } from '../step';

export const v59 = step(59, []);
