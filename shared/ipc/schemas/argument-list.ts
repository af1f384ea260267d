import type { z } from 'zod';

/** What an operation's arguments must be, one rule for each position. */
export interface ArgumentList<Positions extends readonly z.ZodType[] = readonly z.ZodType[]> {
  readonly positions: Positions;
  /** How many arguments there may be; those beyond the positions are not looked at. */
  readonly most: number;
}

/** The most arguments that any request may carry. */
export const MAX_ARGS = 10;

export const args = <Positions extends readonly z.ZodType[]>(...positions: Positions): ArgumentList<Positions> => ({
  positions,
  most: MAX_ARGS,
});

export const exactly = <Positions extends readonly z.ZodType[]>(...positions: Positions): ArgumentList<Positions> => ({
  positions,
  most: positions.length,
});

/** For operations without arguments; any that are sent are ignored. */
export const ignoredArgs: ArgumentList<[]> = { positions: [], most: 3 };

/** For operations whose arguments are not described. */
export const anyArgs: ArgumentList<[]> = { positions: [], most: 6 };
