/*
 * Draws random steps for a simulated user at a bill form, and maps the text of a refusal to the
 * step that answers it. A step acts on the form through `hands` and makes the same change to
 * `bill`, so a remedy that touches just one of them leaves the two apart. A remedy answers in
 * words what was done, or undefined when the bill gives no ground for the refusal.
 */
import type { Random } from '@main/testing/seeded-random';
import { goOn, goodsOf, isTooMuch, reckon } from './bill';
import {
  account,
  agreement,
  cash,
  charge,
  date,
  discount,
  halfDate,
  inclusion,
  paid,
  party,
  rounding,
  tax,
} from './bill-steps';
import {
  cell,
  lineDiscount,
  lineTax,
  nextLine,
  otherItem,
  price,
  quantity,
  removal,
  rename,
  unknownItem,
} from './line-steps';
import { field, type Step } from './typist';

/** Those that he takes more often stand in the list twice. */
const STEPS = [
  ...[nextLine, nextLine, unknownItem, otherItem, removal],
  ...[quantity, quantity, price, price, lineDiscount, lineDiscount, lineTax],
  ...[discount, discount, tax, charge, rounding, agreement, inclusion],
  ...[party, date, halfDate, cash, paid, paid, account],
];

export const someStep = ({ pick }: Random): Step => pick(STEPS);

/** A bill's steps in any order. Now and then he forgets the party. */
export const someSteps = (random: Random): Step[] =>
  [
    nextLine,
    ...(random.oneIn(8) ? [] : [party]),
    ...Array.from({ length: 3 + random.below(9) }, () => someStep(random)),
  ]
    .map((step) => ({ step, place: random.below(1000) }))
    .sort((one, other) => one.place - other.place)
    .map(({ step }) => step);

/** An amount that nobody could read refers to what the bill is when it is mended. */
const mend: Step = async ({ hands, bill }) => {
  // Undefined when the field holds none of his slips; the lines below run all the same.
  const told = await hands.mend();
  const { field, line } = hands.sees();
  // The keys are what `hands.sees()` calls a field: its data-cell if it has one, else its label.
  // Outside a line, `Number(line)` is NaN and finds no discount.
  const shares = {
    'Discount amount': bill.discount,
    'Tax amount': bill.tax,
    discountAmount: bill.lines[Number(line)]?.discount,
  };
  const share = shares[field as keyof typeof shares];
  // `share` is the object that the bill itself holds, so this changes the bill. A share in percent
  // has no `of` to reset.
  if (share && 'rupees' in share) share.of = 0;
  goOn(bill, hands.sees());
  return told;
};

/** What he does about a refusal, unless it is none of his making. The form has put him into the field that it is about. */
export const REMEDIES: Readonly<Record<string, Step>> = {
  ...{ 'Not a number': mend, 'Not below 0': mend, 'Max. 10 digits': mend, 'Max. 3 digits': mend },
  'This field is required.': async ({ hands, bill }) => {
    if (bill.party || bill.isCash) return undefined;
    await hands.type('Party 2');
    bill.party = 'Party 2';
    return 'was asked for the party, typed Party 2';
  },
  'The discount of a line is more than the line comes to.': async ({ hands, bill }) => {
    // Takes the first such line; a second one is left for another refusal.
    const index = bill.lines.findIndex((line) => isTooMuch(line.discount, goodsOf(line, bill)));
    if (index < 0) return undefined;
    // A percentage shrinks with the goods, so 5 cannot exceed them, as a sum in rupees could.
    bill.lines[index]!.discount = { percent: 5 };
    return `was told of a discount, ${await hands.fill(cell(index, 'discountPercent'), 'Disc %', 5)}`;
  },
  'The discount is more than the bill comes to.': async ({ hands, bill }) => {
    if (!isTooMuch(bill.discount, reckon(bill).goods)) return undefined;
    bill.discount = { percent: 5 };
    return `was told of the discount, ${await hands.fill(field('Discount percent'), 'Discount %', 5)}`;
  },
  'Enter a valid date': async ({ hands, bill }) => {
    if (bill.date) return undefined;
    // Day, month and year without separators: 28 02 2025 is stored in the bill as 2025-02-28.
    await hands.type('28022025');
    bill.date = '2025-02-28';
    return 'was asked for the date, typed 28022025';
  },
  'Please add at least one item to the invoice.': async (typist) =>
    typist.bill.lines.length === 0 ? `was asked for an item, ${await nextLine(typist)}` : undefined,
  'A line does not name an item yet. Choose its item, or remove the line.': async (typist) => {
    const line = typist.bill.lines.find(({ item }) => !item);
    if (!line) return undefined;
    // Selects what the field holds, so that the name replaces it instead of being added to it.
    await typist.hands.press('Control+KeyA');
    await typist.hands.type('Item 2');
    rename(line, 'Item 2', typist);
    return 'was asked for the item, typed Item 2';
  },
};
