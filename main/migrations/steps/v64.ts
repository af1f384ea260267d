import { step } from '../step';

export const v64 = step(64, []);
