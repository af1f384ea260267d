/*
 * Renders the input to static markup and checks its text: long decimals shortened to four places,
 * floating-point noise gone, null shown as empty.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { NumberInput } from './number-input';

it.each([
  [37.30212765957447, '37.3021'],
  [117.99999999999999, '118'],
  [12.345, '12.345'],
  [0, '0'],
  [null, ''],
])('shows %s as "%s"', (value, shown) => {
  const input = <NumberInput row={{}} cell="rate" label="Price" value={value} onChange={() => {}} />;
  expect(renderToStaticMarkup(input)).toContain(`value="${shown}"`);
});
