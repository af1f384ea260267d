/** A row as the core would answer it. */
export interface SampleSale {
  txnId: number;
  date: string;
  number: string;
  partyName: string;
  txnType: number;
  /**
   * 1 has the whole amount open, 2 half of it, and 3 nothing.
   */
  paymentStatus: number;
  amount: number;
  balance: number;
}

const PARTIES = [
  'Ali Traders',
  'Bismillah General Store',
  'Chaudhry & Sons',
  'Data Ganj Bakhsh Cloth House',
  'Faisalabad Yarn Company',
  'گلشن جنرل اسٹور',
  'Karachi Hardware Mart',
  'Lahore Paper & Stationery (Wholesale Division)',
  'Noor Pharmacy',
  'Quetta Dry Fruit Merchants',
];

/** The same sales every time, newest first, one every half hour of the past. */
export function sampleSales(count: number, now = Date.now()): SampleSale[] {
  // All but the date follows from place and count. Ids run downwards, so with a count of 3 they
  // are 3, 2 and 1.
  return Array.from({ length: count }, (_, place) => {
    const date = new Date(now - place * 1_800_000).toISOString().slice(0, 19).replace('T', ' ');
    // Spreads the amounts below 250,049.5: place 0 gives 49.5, place 1 gives 7968.5, and place 32
    // wraps round to 3457.5.
    const amount = ((place * 7919) % 250_000) + 49.5;
    const paymentStatus = 1 + (place % 3);
    return {
      txnId: count - place,
      date,
      number: `INV-${count - place}`,
      partyName: PARTIES[(place * 31) % PARTIES.length]!,
      txnType: place % 9 === 0 ? 21 : 1,
      paymentStatus,
      amount,
      balance: paymentStatus === 3 ? 0 : amount / paymentStatus,
    };
  });
}

/**
 * Outlives a reload of the list but not of the page. The ids stay valid because askForSales asks
 * for the same count each time.
 */
const deleted = new Set<number>();

/** Answers as the core does, a moment later. */
export async function askForSales(): Promise<SampleSale[]> {
  // Filtered before the wait, so a sale deleted during those 300 milliseconds is still in this
  // answer.
  const answer = sampleSales(10_000).filter(({ txnId }) => !deleted.has(txnId));
  await new Promise((done) => setTimeout(done, 300));
  performance.mark('rows-answered');
  return answer;
}

export async function deleteSale({ txnId, paymentStatus }: SampleSale) {
  if (paymentStatus === 3) return { ok: false, message: 'A paid invoice stays.' };
  deleted.add(txnId);
  return { ok: true };
}
