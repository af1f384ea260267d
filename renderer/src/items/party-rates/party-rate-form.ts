interface PartyPrices {
  salePrice?: number;
  purchasePrice?: number;
}

/** The prices that were typed; null when one is no price, or none was typed. */
export function partyRateForm(saleRate: string, purchaseRate: string): PartyPrices | null {
  const prices = Object.entries({ salePrice: saleRate, purchasePrice: purchaseRate })
    .filter(([, text]) => text.trim() !== '')
    .map(([name, text]) => [name, Number(text)] as const);
  const isValid = prices.length > 0 && prices.every(([, price]) => Number.isFinite(price) && price >= 0);
  return isValid ? Object.fromEntries(prices) : null;
}
