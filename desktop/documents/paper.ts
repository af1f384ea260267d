import type { Paper, PaperName } from '../types';

type Size = Exclude<Paper, PaperName>;

const MM_PER_POINT = 25.4 / 72;
/** The browser rounds a page to whole pixels, and a document may give its size in inches. */
const TOLERANCE_MM = 1;

const PAPERS: Record<PaperName, [short: number, long: number]> = {
  A4: [210, 297],
  A5: [148, 210],
  Letter: [215.9, 279.4],
  Legal: [215.9, 355.6],
};

const MM_PER_UNIT: Record<string, number> = { mm: 1, cm: 10, in: 25.4 };

/** The paper behind a driver's name for it: "A5", or for a roll of labels "w288h72" (points), "100x25mm" or "4x1" (inches). */
export function paperNamed(name: string): Paper | undefined {
  const [known] = /^(A4|A5|Letter|Legal)\b/.exec(name) ?? [];
  if (known) return known as PaperName;
  const sized = (width: string | undefined, height: string | undefined, unit: number) =>
    Number(width) > 0 && Number(height) > 0
      ? { width: Number(width) * unit, height: Number(height) * unit }
      : undefined;
  const inPoints = /^w(\d+)h(\d+)/.exec(name);
  if (inPoints) return sized(inPoints[1], inPoints[2], MM_PER_POINT);
  const [, width, height, unit] = /([\d.]*\d)x([\d.]*\d)(mm|cm|in)\b/.exec(name.replace('Custom.', '')) ?? [];
  if (unit) return sized(width, height, MM_PER_UNIT[unit]!);
  // Larger figures without a unit are no inches, and drivers do not agree on what they are.
  const inInches = /^(1?\d(?:\.\d+)?)x(1?\d(?:\.\d+)?)\b/.exec(name);
  return sized(inInches?.[1], inInches?.[2], MM_PER_UNIT.in!);
}

/** The paper that a PDF was laid out on, in millimetres. */
export function sizeOfPdf(pdf: Uint8Array): Size | undefined {
  const text = Buffer.from(pdf.buffer, pdf.byteOffset, pdf.length).toString('latin1');
  const box = /\/MediaBox \[ ?0 0 ([\d.]+) ([\d.]+) ?\]/.exec(text);
  return box ? { width: Number(box[1]) * MM_PER_POINT, height: Number(box[2]) * MM_PER_POINT } : undefined;
}

/** Upright or on its side. */
export function isPaper({ width, height }: Size, paper: Paper): boolean {
  const sides = typeof paper === 'string' ? PAPERS[paper] : [paper.width, paper.height];
  const isNear = (pick: typeof Math.min) => Math.abs(pick(width, height) - pick(...sides)) <= TOLERANCE_MM;
  return isNear(Math.min) && isNear(Math.max);
}

/** As a spooler names a paper: "A5", or "Custom.80x400mm" for a size of its own. */
export const spoolerName = (size: Size): string =>
  (Object.keys(PAPERS) as PaperName[]).find((name) => isPaper(size, name)) ??
  `Custom.${Math.round(size.width)}x${Math.round(size.height)}mm`;
