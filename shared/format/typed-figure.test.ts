import { expect, test } from 'vitest';
import { typedFigure } from './typed-figure';

test.each([
  [' 1,500.50 ', '1500.50'],
  ['12,34,500', '1234500'],
  ['1,234,567', '1234567'],
  ['₹500', '500'],
  ['rs 240', '240'],
  ['Rs. 1,500/-', '1500'],
  ['-₹ 500', '-500'],
  ['₨ -.5', '-.5'],
  ['+5', '5'],
  ['१२५.५०', '125.50'],
  ['٣٫٥', '3.5'],
])('"%s" is %s', (text, figure) => {
  expect(typedFigure(text)).toBe(figure);
});

test.each([
  ...['', '.', '-', '--5', '-₹-5', '5-', 'q5', '1e3', '0x10', '1 2', '5kg', '500/-'],
  ...['1,5', '0,500', '1,250,50', '1.250,50', '1,23,4567', '12.5.1', '1,250.5,0'],
])('"%s" names no number', (text) => {
  expect(typedFigure(text)).toBeUndefined();
});
