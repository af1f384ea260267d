import type { z } from 'zod';

/** What an operation's arguments must be, one rule for each position. */
export interface ArgumentList {
  readonly positions: readonly z.ZodType[];
  /** How many arguments there may be; those beyond the positions are not looked at. */
  readonly most: number;
}

/** The most arguments that any request may carry. */
export const MAX_ARGS = 10;

export const args = (...positions: z.ZodType[]): ArgumentList => ({ positions, most: MAX_ARGS });

export const exactly = (...positions: z.ZodType[]): ArgumentList => ({ positions, most: positions.length });

/** For operations that take nothing; what a caller passes along by habit does no harm. */
export const ignoredArgs: ArgumentList = { positions: [], most: 3 };

/** For operations whose arguments are not described. */
export const anyArgs: ArgumentList = { positions: [], most: 6 };
