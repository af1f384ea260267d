import qrcode from 'qrcode-generator';

const PICTURE_HEAD = /^data:image\/(png|jpe?g|gif|webp);base64,(?=.)/;
const NOT_BASE64 = /[^A-Za-z0-9+/=]/;

/** A firm's picture reaches a page only through here: any other address could fetch something, or end the attribute. */
export function safeImageSrc(value: unknown): string | undefined {
  if (typeof value !== 'string') return undefined;
  const [head] = PICTURE_HEAD.exec(value) ?? [];
  return head && !NOT_BASE64.test(value.slice(head.length)) ? value : undefined;
}

/** The generator takes each character for one byte. */
const utf8ByteString = (text: string): string =>
  Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte)).join('');

const CELL = 3;
const MARGIN = 2;

/** Dark cells that touch are one bar. The generator's own square for each cell makes a long PDF slow and heavy. */
function drawQr(text: string): string {
  const code = qrcode(0, 'M');
  code.addData(utf8ByteString(text), 'Byte');
  code.make();
  const places = Array.from({ length: code.getModuleCount() }, (_, place) => place);
  const bars = places.flatMap((row) => {
    const cells = places.map((column) => (code.isDark(row, column) ? '#' : ' ')).join('');
    return [...cells.matchAll(/#+/g)].map(({ index, 0: { length } }) => `M${index} ${row}h${length}v1h-${length}z`);
  });
  const side = places.length * CELL + 2 * MARGIN;
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${side} ${side}"><rect width="100%" height="100%" fill="white"/>` +
    `<path transform="translate(${MARGIN} ${MARGIN}) scale(${CELL})" d="${bars.join('')}"/></svg>`
  );
}

/** A code takes longer to make than the rest of an invoice, and a batch asks for the same one again and again. */
let lastQr: { text: string; svg: string } | undefined;

/** The QR code of a text, as large as the box it is put in; empty when the text fits no code. */
export function qrSvg(text: string): string {
  try {
    if (lastQr?.text !== text) lastQr = { text, svg: drawQr(text) };
    return lastQr.svg;
  } catch {
    return '';
  }
}
