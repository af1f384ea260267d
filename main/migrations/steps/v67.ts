import { step } from '../step';

export const v67 = step(67, []);
