/*
 * Acts out what a person does to a bill outside its lines, and keeps a model of what he means in
 * step with the form. A step takes its choices from the typist's own chances, works the form
 * through `hands` and writes the same choice into the shared `bill`, which `reckon` turns into
 * sums. It answers with what was done, or with undefined where there was nothing to do. Discount
 * and tax both go through `fillShare`.
 */
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import type { Sought } from '../screen';
import { reckon, type Share, wholeOf } from './bill';
import type { Hands } from './hands';
import { field, option, PARTY, type Step, type Typist } from './typist';

/** What he does outside the lines. */

export const party: Step = async ({ hands, bill, pick, oneIn }) => {
  const name = pick(['Party 1', 'Party 2', 'Party 3', 'Zara Khan', CASH_SALE_PARTY]);
  await hands.click(PARTY);
  await hands.press('Control+KeyA');
  bill.party = name;
  if (name.startsWith('Party') && oneIn(2)) {
    await hands.type('party');
    await hands.click(option(name));
    return `picked ${name} by mouse`;
  }
  await hands.type(name);
  if (oneIn(2)) return `typed ${name}`;
  await hands.press('Tab');
  return `typed ${name} and Tab`;
};

/**
 * Types the digits in one go, day first. The caller sets the model, since bills and entries keep
 * their dates apart.
 */
export async function typeDate(
  { hands, form }: { hands: Hands; form: { date: string } },
  digits: string,
): Promise<string> {
  await hands.click({ what: '[role="group"]', name: form.date });
  await hands.type(digits);
  return `clicked the date, typed ${digits}`;
}

/**
 * Stops at day 28, which each month has. Draws of 4 and 2 type 05032025 and mean 2025-03-05.
 */
export const date: Step = (typist) => {
  const [day, month] = [28, 12].map((most) => String(1 + typist.below(most)).padStart(2, '0'));
  typist.bill.date = `2025-${month}-${day}`;
  return typeDate(typist, `${day}${month}2025`);
};

/**
 * The 31st of February is no date, so the bill is left with none.
 */
export const halfDate: Step = (typist) => {
  typist.bill.date = undefined;
  return typeDate(typist, '3102');
};

/** Fills one of the two fields of a share: its percent or its rupees. */
export async function fillShare(
  { hands, form, pick, oneIn, isHurried }: Typist,
  name: string,
  fields: { percent: Sought; rupees: Sought },
  /** None while he sees something wrong in it. */
  whole: () => number | false,
): Promise<{ told: string; share: Share }> {
  const figure = pick([0, 1, 2.5, 5, 10]);
  // So many rupees are a share of what he sees, which is not yet his party's price while the core is busy.
  if (oneIn(2) || (form.hasPartyRates && isHurried)) {
    return { told: await hands.fill(fields.percent, `${name} %`, figure), share: { percent: figure } };
  }
  const told = await hands.fill(fields.rupees, name, figure, form.hasPartyRates);
  // The whole is asked for only after the filling. 10 rupees of 200 go on as 5 percent when the
  // sum changes; of 8, or of a sum he cannot read, `of` is 0 and they stay plain rupees until
  // `goOn` finds a whole for them.
  return { told, share: { rupees: figure, of: wholeOf(figure, whole() || 0) } };
}

export const discount: Step = async (typist) => {
  const fields = { percent: field('Discount percent'), rupees: field('Discount amount') };
  const isRead = () => typist.hands.sees().wrongLines.length === 0;
  // `goods` is reckoned before the bill's discount, so the old one still in the bill does not
  // matter.
  const { told, share } = await fillShare(typist, 'Discount', fields, () => isRead() && reckon(typist.bill).goods);
  typist.bill.discount = share;
  return told;
};

/**
 * Tax is a share of what the discount leaves, so a discount marked as wrong hides its whole, too.
 */
export const tax: Step = async (typist) => {
  const fields = { percent: field('Tax percent'), rupees: field('Tax amount') };
  const isRead = () => typist.hands.sees().wrongLines.length === 0 && !typist.hands.sees().discountIsWrong;
  const { told, share } = await fillShare(typist, 'Tax', fields, () => isRead() && reckon(typist.bill).taxed);
  typist.bill.tax = share;
  return told;
};

export const charge: Step = async ({ hands, bill, below, pick }) => {
  const index = below(3);
  const name = ['Shipping', 'Packaging', 'Adjustment'][index]!;
  const amount = pick([0, 50, 120.5, 1500]);
  const told = await hands.fill(field(name), name, amount);
  // The place in `charges` follows the order of the names above.
  bill.charges[index] = amount;
  return told;
};

export const paid: Step = async ({ hands, form, bill, pick }) => {
  if (bill.isCash) return undefined;
  const amount = pick([100, 200, 1500.5]);
  const told = await hands.fill(field(form.paid), form.paid, amount);
  bill.paid = amount;
  // Without this a walk-in's bill would still be reckoned as paid in full.
  bill.isPaidSaid = true;
  return told;
};

export const BANK = 'HBL';

export const account: Step = async ({ hands, bill }) => {
  const name = bill.isByBank ? 'Cash' : BANK;
  bill.isByBank = !bill.isByBank;
  return hands.choose({ what: '[role="combobox"]', name: 'Payment Type' }, name);
};

export const rounding: Step = async ({ hands, bill }) => {
  await hands.click({ what: 'label', name: 'Round Off' });
  bill.isRounded = !bill.isRounded;
  // Either way the figure he had put beside it is gone, and `totalOf` goes by the switch alone.
  bill.agreed = undefined;
  return `switched Round Off ${bill.isRounded ? 'on' : 'off'}`;
};

export const agreement: Step = async ({ hands, bill, pick }) => {
  if (!bill.isRounded) return undefined;
  const rupees = pick([0.3, 3, 12.5]);
  const told = await hands.fill(field('Round-off amount'), 'Round Off', rupees);
  // A slip before the figure is a price lowered as agreed, and nothing marks it.
  bill.agreed = { rupees: told.includes(`"-${rupees}"`) ? -rupees : rupees };
  return told;
};

export const cash: Step = async ({ hands, form, bill }) => {
  if (!form.hasCashSwitch) return undefined;
  await hands.click(field('Cash sale'));
  bill.isCash = !bill.isCash;
  return `switched to ${bill.isCash ? 'cash' : 'credit'}`;
};

export const inclusion: Step = async ({ hands, form, bill }) => {
  // It gives every price another meaning, which the shop would learn, too.
  if (form.teachesPrices) return undefined;
  await hands.click(field('Prices include tax'));
  // His own prices keep their figures: with tax in them, at 18 percent, 118 is worth 100 before
  // tax.
  bill.pricesHoldTax = !bill.pricesHoldTax;
  return `switched to prices ${bill.pricesHoldTax ? 'with' : 'without'} tax`;
};
