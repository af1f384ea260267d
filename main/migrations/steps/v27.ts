import { step } from '../step';

/** New default settings only. */
export const V27Migration1752000000027 = step(27, []);
