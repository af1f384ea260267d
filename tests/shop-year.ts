import { playShopYear } from '@main/testing/shop-year';
import type { Send } from '@main/testing/shop-year/shop';
import type { Program } from './program';

/** Fills the new company of a running program with a random year, through its window. */
export function playShopYearIn(program: Program, options?: Parameters<typeof playShopYear>[1]) {
  const send = (name: string, ...args: unknown[]) =>
    name.startsWith('parties:')
      ? program.page.evaluate(
          (operation, args) => window.borvik.parties[operation](...(args as [never, never])),
          name.slice('parties:'.length) as 'update',
          args,
        )
      : program.request(name as 'SEARCH_GLOBAL', ...(args as [string]));
  return playShopYear(send as Send, options);
}
