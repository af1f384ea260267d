/** One file with the pages of all, under the title of the first. */
export async function joinPdfs(pdfs: readonly Uint8Array[]): Promise<Uint8Array> {
  const { PDFDocument } = await import('@cantoo/pdf-lib');
  const joined = await PDFDocument.create();
  for (const bytes of pdfs) {
    const pdf = await PDFDocument.load(bytes, { updateMetadata: false });
    for (const page of await joined.copyPages(pdf, pdf.getPageIndices())) joined.addPage(page);
    if (joined.getTitle() === undefined) joined.setTitle(pdf.getTitle() ?? '');
  }
  // The pages' sizes stay readable for whoever sends the file to a printer.
  return joined.save({ useObjectStreams: false });
}
