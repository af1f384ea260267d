import { playShopYear } from '@main/testing/shop-year';
import type { Send } from '@main/testing/shop-year/shop';
import type { Program } from './program';

/** Fills the new company of a running program with a random year, through its window. */
export function playShopYearIn(program: Program, options?: Parameters<typeof playShopYear>[1]) {
  const send = (name: string, ...args: unknown[]) =>
    name === 'parties:save'
      ? program.page.evaluate((party) => window.borvik.parties.save(party as never), args[0])
      : program.request(name as 'SEARCH_GLOBAL', ...(args as [string]));
  return playShopYear(send as Send, options);
}
