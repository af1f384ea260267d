import { PDFDocument } from '@cantoo/pdf-lib';

const millimetres = (points: number) => Math.round((points / 72) * 25.4);

/** The title of a PDF, and the width and height of each page in millimetres. */
export async function readPdf(pdf: Uint8Array): Promise<{ title?: string; pages: [width: number, height: number][] }> {
  const document = await PDFDocument.load(pdf);
  const pages = document.getPages().map((page) => page.getSize());
  return {
    title: document.getTitle(),
    pages: pages.map(({ width, height }) => [width, height].map(millimetres) as never),
  };
}
