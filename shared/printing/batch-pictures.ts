import { safeImageSrc } from './pictures';
import type { InvoicePrintData } from './print-data';

/**
 * A logo can weigh megabytes, and a batch has hundreds of documents. So each picture is kept once, and the documents
 * carry a stand-in: an empty picture with the number of the real one behind its last byte. The themes draw it like any
 * other, and one style rule of the joined page puts the real picture in its place.
 */

const EMPTY_PICTURE = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';

const standIn = (index: number): string => EMPTY_PICTURE + String(index).padStart(4, '0');

export interface PrintBatch {
  invoices: Partial<InvoicePrintData>[];
  pictures?: string[];
}

/** The same batch with every picture in it once. One that is packed already stays as it is. */
export function packPictures(batch: PrintBatch): Required<PrintBatch> {
  const pictures = [...(batch.pictures ?? [])];
  const packed = new Map<string | undefined, string | undefined>();
  function pack(picture: string | undefined): string | undefined {
    if (!packed.has(picture)) {
      const source = safeImageSrc(picture);
      const isReal = source && !source.startsWith(EMPTY_PICTURE);
      packed.set(picture, isReal ? standIn(pictures.push(source) - 1) : source);
    }
    return packed.get(picture);
  }
  const invoices = batch.invoices.map(({ firm, ...document }) => ({
    ...document,
    firm: firm && { ...firm, logoDataUrl: pack(firm.logoDataUrl), signatureDataUrl: pack(firm.signatureDataUrl) },
  }));
  return { invoices, pictures };
}

/** The style element that shows the real pictures, of those that the page uses. */
export function pictureRules(pictures: readonly string[], html: string): string {
  const rules = pictures.flatMap((picture, index) => {
    const source = html.includes(standIn(index)) && safeImageSrc(picture);
    return source ? `img[src="${standIn(index)}"] { content: url("${source}"); }` : [];
  });
  return rules.length > 0 ? `<style>${rules.join('\n')}</style>` : '';
}
