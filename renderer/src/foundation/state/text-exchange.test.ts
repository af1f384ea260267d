import { expect, it } from 'vitest';
import { TextExchange } from './text-exchange';

it('tells the echo of an older change from a change by others', () => {
  const exchange = new TextExchange('');
  for (const typed of ['a', 'al', 'ali']) exchange.tell(typed);
  expect([exchange.hear('a'), exchange.last]).toEqual([false, 'ali']);
  expect([exchange.hear('ali'), exchange.last]).toEqual([false, 'ali']);
  expect([exchange.hear('a'), exchange.last]).toEqual([true, 'a']);
});

it('starts over with what the screen took from elsewhere', () => {
  const exchange = new TextExchange('ali');
  exchange.tell('alis');
  expect([exchange.hear(''), exchange.last]).toEqual([true, '']);
  expect(exchange.hear('alis')).toBe(true);
});
