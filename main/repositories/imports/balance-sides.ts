import type { PartyField } from '@shared/imports/fields';
import type { ImportMapping } from '@shared/ipc/operations/imports';
import type { RowTexts } from './cell-checks';
import { importNumber } from './cell-values';
import type { SheetRow } from './sheet';
import type { ListTexts } from './sheet-import';

const SIDES: readonly [words: RegExp, sign: 1 | -1][] = [
  [/^(dr?|debit|(to )?receive|receivable)\.?$/i, 1],
  [/^(cr?|credit|(to )?pay|payable)\.?$/i, -1],
];

/** The sign of an amount that the party owes, or that is owed to it. */
const signOf = (text = ''): 1 | -1 | undefined => SIDES.find(([words]) => words.test(text.trim()))?.[1];

/** What stands there for a party whose account is settled. */
const NO_SIDE = /^(nil|none|0|[^\p{L}\p{N}]+)$/iu;

/** Finds the column that says nothing but who owes, whatever stands above it. */
function columnOfSides(rows: readonly SheetRow[]): number | undefined {
  const width = Math.max(0, ...rows.map(({ cells }) => cells.length));
  const isOfSides = (at: number) => {
    const texts = rows.flatMap(({ cells }) => cells[at] || []).filter((text) => !NO_SIDE.test(text.trim()));
    return texts.some((text) => text.length > 1) && texts.every(signOf);
  };
  return Array.from({ length: width }, (_, at) => at).find(isOfSides);
}

/** Whether an amount says by itself who owes it: "-500", "500 Cr". */
const SIGNED = /^-|[dc]r\.?$/i;

/** Corrects what the headings alone make of the columns that say who owes. */
export function mapSides(mapping: ImportMapping, { headers, rows }: ListTexts): ImportMapping {
  const { openingBalance: balance, balanceSide, ...others } = mapping;
  // "Balance (Dr)" and "Balance (Cr)" have no other amount beside them.
  if (!balance || [mapping.toReceive, mapping.toPay].includes(balance)) return others;
  const side = balanceSide ?? (columnOfSides(rows) ?? -1) + 1;
  const isSigned = rows.some(({ cells }) => SIGNED.test(cells[balance - 1] ?? ''));
  const isPlain = !side && !isSigned && !mapping.toReceive && !mapping.toPay;
  // What stands beside "Supplier" is owed to them. No other text tells: a shop may be called "Building Suppliers".
  if (isPlain && /^(supplier|vendor)/i.test(headers[(mapping.name ?? 0) - 1] ?? '')) {
    return { ...others, toPay: balance };
  }
  // "Balance (Dr/Cr)" may hold both.
  const isOwn = side === balance && isSigned;
  return { ...others, openingBalance: balance, ...(side && !isOwn && { balanceSide: side }) };
}

type Texts = RowTexts<PartyField>;

const isNear = (one: number, other: number) => Math.abs(one - other) < 0.005;

/**
 * How the rows of a sheet say who owes. Answers what gives a row its signed opening balance, or the field that leaves it
 * open: a guess would turn every supplier into a debtor.
 */
export function balanceSides(rows: readonly Texts[]): (values: Texts) => PartyField | undefined {
  const named = rows.some(({ balanceSide }) => balanceSide);
  const signed = rows.some(({ openingBalance }) => openingBalance?.startsWith('-'));
  const divided = rows.some(({ toReceive, toPay }) => toReceive || toPay);

  return (values) => {
    const balance = importNumber(values.openingBalance);
    const difference = importNumber(values.toReceive) - importNumber(values.toPay);
    if (values.openingBalance === undefined) {
      if (difference) values.openingBalance = String(difference);
    } else if (balance && named) {
      const sign = signOf(values.balanceSide);
      if (!sign || (balance < 0 && sign > 0)) return 'balanceSide';
      values.openingBalance = String(sign * Math.abs(balance));
    } else if (balance && divided && !signed) {
      // These may be what was bought and paid: they tell the side only if they make up the balance.
      if (!isNear(Math.abs(difference), balance)) return 'openingBalance';
      values.openingBalance = String(Math.sign(difference) * balance);
    }
    return undefined;
  };
}
