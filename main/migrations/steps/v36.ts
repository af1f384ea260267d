import { step } from '../step';

export const v36 = step(36, []);
