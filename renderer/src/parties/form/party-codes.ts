/** The code after the highest one in use: its prefix, and its number as wide as before. */
export function nextPartyCode(codes: readonly string[]): string {
  let best = { prefix: 'P', number: 0, width: 4 };
  for (const code of codes) {
    const [, prefix, digits] = /^(.*?)(\d+)$/.exec(code.trim()) ?? [];
    if (prefix === undefined || digits === undefined) continue;
    const number = Number(digits);
    if (number >= best.number) best = { prefix, number, width: digits.length };
  }
  return best.prefix + String(best.number + 1).padStart(best.width, '0');
}
