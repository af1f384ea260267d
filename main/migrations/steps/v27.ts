import { step } from '../step';

/** New default settings only. */
export const v27 = step(27, []);
