/*
 * Pins which typed texts become a time with two-digit hours and which give undefined.
 */
import { expect, test } from 'vitest';
import { typedTime } from './typed-time';

test.each([
  ['9:05', '09:05'],
  [' 0905 ', '09:05'],
  ['905', '09:05'],
  ['৯:০৫', '09:05'],
  ['23.59', '23:59'],
  ['2561', undefined],
  ['12:60', undefined],
  ['9', undefined],
  ['09:5', undefined],
  ['', undefined],
])('the typed time "%s" is %s', (text, time) => {
  expect(typedTime(text)).toBe(time);
});
