import { escapeHtml } from '../../format/html';
import { sumOf } from '../../format/lenient-numbers';
import { MyDouble } from '../../format/my-double';
import { type KeyPart, Queries, type SettingKey } from '../../settings/keys';
import { isOne, raw, v8Value } from '../../settings/stored-settings';
import { TaxCodeConstants as RateType } from '../../vocabulary/tax-codes';
import { TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import { lineTaxable } from '../document-amounts';
import { isExpenseWithoutParty } from '../document-details';
import { itemHeadersOrder } from '../item-column-order';
import {
  ADDITIONAL_CESS_COLUMN,
  type ColumnSettings,
  columnDef,
  columnRatio,
  type ItemColumnId,
  itemColumnOn,
  itemDetailHeader,
  UNIT_COLUMN,
} from '../item-columns';
import type { InvoicePrintLine as Line } from '../print-data';
import { itemDateText, nl2br, percentText, priceText, printNumber, quantityWithFree } from '../print-text';
import { EXEMPTED_TAX_TEXT, STATE_SPECIFIC_CESS_TEXT, stateTaxPlace } from '../tax-details';
import { ratesByType, taxCode } from '../tax-distribution';
import { gstOn } from '../text-settings';
import { type Align, type Content, joined, p, paragraphs, whole } from './markup';
import { breakable, money, type V8Theme } from './v8-theme';

/** The columns that the item table shows, each with what it says of a line. The lines are escaped ones. */

export interface ShownColumn {
  /** Its place in the company's order of columns. Several columns can share one. */
  slot: ItemColumnId;
  ratio: number;
  align: Align;
  header: string;
  cell: (line: Line, index: number) => Content;
  total?: string;
}

type Column = Pick<ShownColumn, 'slot' | 'cell'> & Partial<ShownColumn> & { settings?: ColumnSettings };
type Candidates = (Column | false)[];

/** The kinds of tax that get columns of their own, with their headings. */
const SPLIT_KINDS: readonly [rateType: number, heading: string][] = [
  [RateType.IGST, 'IGST'],
  [RateType.CGST, 'CGST'],
  [RateType.SGST, 'SGST'],
  [RateType.CESS, 'CESS'],
  [RateType.STATE_SPECIFIC_CESS, STATE_SPECIFIC_CESS_TEXT],
  [RateType.OTHER, 'Other Tax'],
];

/** The same, as they are called where the firm is. */
export const splitKinds = (t: V8Theme): [rateType: number, heading: string][] =>
  SPLIT_KINDS.map(([kind, heading]) => [kind, kind === RateType.SGST ? stateTaxPlace(t.raw) : heading]);

const isPositive = (value: unknown): boolean => printNumber(value) > 0;
const switchedOn = (t: V8Theme, name: KeyPart<SettingKey, 'BORVIK.'>): boolean => itemColumnOn(t.get, `BORVIK.${name}`);
const goodsOf = (lines: Line[]): Line[] => lines.filter((line) => !line.isService);

/** A code with a hyphen would be parted there. */
const inOnePiece = (text: string | undefined): string => (text ? `<span class="noWrap">${text}</span>` : '');

/** A narrow column rather puts the percentage under its amount than parts the amount from its symbol. */
const amountText = (amount: unknown): string => inOnePiece(money(amount));

const totalOf = (lines: Line[], amount: (line: Line) => number | undefined): string =>
  amountText(sumOf(lines, (line) => MyDouble.getAmountWithDecimal(amount(line))));

/** Writes an amount, its percentage or both; there is no writer when neither is asked for. */
function amountAndPercent(withAmount: boolean, withPercent: boolean) {
  if (!withAmount && !withPercent) return undefined;
  return (amount: unknown, percent: string) =>
    withAmount ? amountText(amount) + (withPercent ? ` (${percent})` : '') : percent;
}

function serialsLine({ options, get }: V8Theme, { serials, serialNumber = '' }: Line): string {
  if (options.showTrackingSerials && serials?.length)
    return `${escapeHtml(options.serialHeader)}: ${serialNumber} ${serials.map((serial, index) => whole(index < serials.length - 1 ? `${serial},` : serial)).join(' ')} `;
  if (!options.showSerial || !serialNumber) return '';
  return `${escapeHtml(itemDetailHeader(get, Queries.SETTING_ITEM_MODEL_NUMBER_VALUE))}: ${serialNumber}`;
}

function nameCell(t: V8Theme, line: Line): Content {
  const description = t.options.showItemDesc && line.description && `(${nl2br(breakable(line.description))})`;
  return [
    p(breakable(line.itemName), { class: 'noPadding' }),
    paragraphs([description, serialsLine(t, line)], { class: 'normalTextSize' }),
  ];
}

function detailColumns(t: V8Theme, lines: Line[]): Candidates {
  const { get, options } = t;
  const counted = sumOf(goodsOf(lines), (line) => Math.max(0, printNumber(line.count)));
  /** A detail gets its column only when some line has it. */
  const detail = (on: boolean, column: Column) => on && lines.some((line) => joined(column.cell(line, 0))) && column;
  const showsHsn = options.showHsn && isOne(get, Queries.SETTING_HSN_SAC_ENABLED) && !isExpenseWithoutParty(t.raw);
  return [
    switchedOn(t, 'PRINTITEMCODE') && { slot: 'code', align: 'left', cell: (line) => inOnePiece(line.itemCode) },
    showsHsn && { slot: 'hsn', align: 'left', cell: (line) => line.hsnCode },
    detail(switchedOn(t, 'PRINTITEMCOUNTENABLED'), {
      slot: 'count',
      cell: ({ count }) => isPositive(count) && MyDouble.trimQuantityToString(count),
      total: MyDouble.trimQuantityToString(counted, true),
    }),
    detail(options.showBatch, { slot: 'batch', align: 'left', cell: (line) => inOnePiece(line.batchNumber) }),
    detail(switchedOn(t, 'PRINTITEMEXPIRYDATEENABLED'), {
      slot: 'exp',
      cell: (line) => itemDateText(line.expiryDateIso, raw(get, Queries.SETTING_EXPIRY_DATE_TYPE)) || line.expiryDate,
    }),
    detail(switchedOn(t, 'PRINTITEMMANUFACTURINGDATEENABLED'), {
      slot: 'mfg',
      cell: (line) => itemDateText(line.manufacturingDateIso, raw(get, Queries.SETTING_MANUFACTURING_DATE_TYPE)),
    }),
    detail(options.showMrp, {
      slot: 'mrp',
      cell: ({ mrp }) => isPositive(mrp) && String(MyDouble.getAmountWithDecimal(mrp)),
    }),
    detail(switchedOn(t, 'PRINTITEMSIZEENABLED'), { slot: 'size', cell: (line) => line.size }),
  ];
}

function quantityColumns(t: V8Theme, lines: Line[], isIncome: boolean): Candidates {
  const free = (line: Line) => (t.options.showFreeQty ? line.freeQuantity : 0);
  const goods = goodsOf(lines);
  const quantity = sumOf(goods, (line) => line.quantity);
  const showsUnit = !isIncome && switchedOn(t, 'PRINTITEMUNITENABLED') && lines.some((line) => line.unit);
  return [
    t.options.showQty && {
      slot: 'qty',
      cell: (line) => quantityWithFree(line.quantity, free(line)),
      total: quantityWithFree(quantity, sumOf(goods, free), true),
    },
    showsUnit && { slot: 'qty', settings: UNIT_COLUMN, cell: (line) => line.unit ?? ' - ' },
  ];
}

type Writer = NonNullable<ReturnType<typeof amountAndPercent>>;

function wholeTaxColumn(t: V8Theme, lines: Line[], write: Writer): Column[] {
  if (!lines.some((line) => isPositive(line.taxId))) return [];
  const rateOf = (line: Line) =>
    taxCode(t.raw, line.taxId)?.rateType === RateType.Exempted ? EXEMPTED_TAX_TEXT : percentText(line.taxPercent);
  const total = totalOf(lines, (line) => line.taxAmount);
  return [
    { slot: 'tax', header: gstOn(t.get) ? 'GST' : 'Tax', cell: (line) => write(line.taxAmount, rateOf(line)), total },
  ];
}

function splitTaxColumns(t: V8Theme, lines: Line[], write: Writer): Column[] {
  const lineRates = new Map(lines.map((line) => [line, ratesByType(t.raw, line.taxId)]));
  const lineExempt = (line: Line) => lineRates.get(line)!.has(RateType.Exempted);
  function lineSplit(line: Line, kind: number) {
    const rate = lineRates.get(line)!.get(kind);
    return rate === undefined ? undefined : { rate, amount: (lineTaxable(line) * rate) / 100 };
  }
  const taxSplitKinds = splitKinds(t).filter(([kind]) => lines.some((line) => lineSplit(line, kind)));
  return taxSplitKinds.map(([kind, header]) => ({
    slot: 'tax',
    header,
    cell(line) {
      const part = lineSplit(line, kind);
      return part ? write(part.amount, percentText(part.rate)) : lineExempt(line) && write(0, EXEMPTED_TAX_TEXT);
    },
    total: totalOf(lines, (line) => lineSplit(line, kind)?.amount ?? 0),
  }));
}

function taxColumns(t: V8Theme, lines: Line[]): Candidates {
  const write = amountAndPercent(t.options.showTax, switchedOn(t, 'PRINTITEMTAXPERCENTENABLED'));
  const isSplit = t.theme === 7 || t.theme === 8;
  const taxes = write ? (isSplit ? splitTaxColumns : wholeTaxColumn)(t, lines, write) : [];
  const showsTaxable = taxes.length > 0 && (isSplit || switchedOn(t, 'PRINTTAXABLEAMOUNTENABLED'));
  return [
    showsTaxable && {
      slot: 'taxable',
      cell: (line) => amountText(lineTaxable(line)),
      total: totalOf(lines, lineTaxable),
    },
    ...taxes,
    lines.some((line) => isPositive(line.additionalCess)) && {
      slot: 'tax',
      settings: ADDITIONAL_CESS_COLUMN,
      cell: ({ additionalCess }) => Boolean(additionalCess) && amountText(additionalCess),
      total: totalOf(lines, (line) => line.additionalCess),
    },
  ];
}

function discountColumn(t: V8Theme, lines: Line[]): Column | false {
  const write = amountAndPercent(t.options.showDiscount, switchedOn(t, 'PRINTITEMDISCOUNTPERCENTAGEENABLED'));
  if (!write || !lines.some((line) => isPositive(line.discountAmount))) return false;
  return {
    slot: 'disc',
    cell: (line) => write(line.discountAmount, percentText(line.discountPercent)),
    total: totalOf(lines, (line) => line.discountAmount),
  };
}

const taxablePrice = ({ pricePerUnit, discountPercent = 0 }: Line): number =>
  pricePerUnit - (pricePerUnit * Math.max(0, discountPercent)) / 100;

const moneyColumns = (t: V8Theme, lines: Line[], isIncome: boolean): Candidates => [
  t.options.showRate && { slot: 'price', cell: (line) => inOnePiece(priceText(line, true)) },
  !isIncome && discountColumn(t, lines),
  switchedOn(t, 'TAXABLEITEMPRICEENABLED') && { slot: 'taxablePrice', cell: (line) => amountText(taxablePrice(line)) },
  ...(isIncome ? [] : taxColumns(t, lines)),
  switchedOn(t, 'PRINTFINALITEMPRICEENABLED') && {
    slot: 'final',
    cell: ({ quantity, totalAmount }) => (quantity > 0 ? amountText(totalAmount / quantity) : '-'),
  },
  switchedOn(t, 'PRINTITEMTOTALAMOUNT') && {
    slot: 'amount',
    cell: (line) => amountText(line.totalAmount),
    total: totalOf(lines, (line) => line.totalAmount),
  },
];

function withSettings({ get }: V8Theme, { settings, ...column }: Column): ShownColumn {
  const own: ColumnSettings = settings ?? columnDef(column.slot);
  const header = own.detailKey
    ? itemDetailHeader(get, own.detailKey)
    : own.headerKey && v8Value(get, own.headerKey, own.headerDefault ?? '');
  return {
    align: 'right',
    header: escapeHtml(header),
    ratio: columnRatio(get, own.ratioKey, own.ratioDefault),
    ...column,
  };
}

export function shownColumns(t: V8Theme, lines: Line[]): ShownColumn[] {
  const isIncome = t.txnType === T.TXN_TYPE_OTHER_INCOME;
  const candidates: Candidates = [
    switchedOn(t, 'PRINTSINNUMBERENABLED') && { slot: 'si', align: 'left', cell: (_, index) => String(index + 1) },
    { slot: 'name', align: 'left', cell: (line) => nameCell(t, line), total: 'Total' },
    ...(isIncome ? [] : detailColumns(t, lines)),
    ...quantityColumns(t, lines, isIncome),
    ...(t.amountsShown ? moneyColumns(t, lines, isIncome) : []),
  ];
  const shown = candidates.flatMap((column) => (column ? withSettings(t, column) : []));
  const slots = itemHeadersOrder(t.get, [...new Set(shown.map(({ slot }) => slot))]);
  return slots.flatMap((slot) => shown.filter((column) => column.slot === slot));
}
