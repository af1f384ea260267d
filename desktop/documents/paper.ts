import type { PaperName } from '../types';

const MM_PER_POINT = 25.4 / 72;
/** The browser rounds a page to whole pixels, and a document may give its size in inches. */
const TOLERANCE_MM = 1;

const PAPERS: Record<PaperName, [short: number, long: number]> = {
  A4: [210, 297],
  A5: [148, 210],
  Letter: [215.9, 279.4],
  Legal: [215.9, 355.6],
};

/** The paper that a PDF was laid out on, as a spooler names it: "A5", or "Custom.80x400mm" for a size of its own. */
export function paperOfPdf(pdf: Uint8Array): string | undefined {
  const text = Buffer.from(pdf.buffer, pdf.byteOffset, pdf.length).toString('latin1');
  const box = /\/MediaBox \[ ?0 0 ([\d.]+) ([\d.]+) ?\]/.exec(text);
  if (!box) return undefined;
  const [width, height] = [Number(box[1]) * MM_PER_POINT, Number(box[2]) * MM_PER_POINT];
  const isNear = (length: number, other: number) => Math.abs(length - other) <= TOLERANCE_MM;
  const named = Object.entries(PAPERS).find(
    ([, [short, long]]) => isNear(Math.min(width, height), short) && isNear(Math.max(width, height), long),
  );
  return named?.[0] ?? `Custom.${Math.round(width)}x${Math.round(height)}mm`;
}
