import { step } from '../step';

export const v65 = step(65, []);
