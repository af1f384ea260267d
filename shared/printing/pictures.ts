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

/** The QR code of a text, as large as the box it is put in; empty when the text fits no code. */
export function qrSvg(text: string): string {
  try {
    const code = qrcode(0, 'M');
    code.addData(utf8ByteString(text), 'Byte');
    code.make();
    return code.createSvgTag({ cellSize: 3, margin: 2, scalable: true });
  } catch {
    return '';
  }
}
