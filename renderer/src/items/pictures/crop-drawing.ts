import { outputSide, rotatedBox, type Size, type Square, workingSize } from './crop-geometry';

/** A white surface with something drawn on it; null when the window cannot make one of that size. */
export function makeCanvas(
  { width, height }: Size,
  draw: (pen: CanvasRenderingContext2D) => void,
): HTMLCanvasElement | null {
  if (!(width > 0 && height > 0)) return null;
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const pen = canvas.getContext('2d');
  if (!pen || canvas.width !== width || canvas.height !== height) return null;
  // A JPEG would show black where the picture is transparent.
  pen.fillStyle = 'white';
  pen.fillRect(0, 0, width, height);
  pen.imageSmoothingQuality = 'high';
  draw(pen);
  return canvas;
}

/** Raises when the address holds no picture. */
export async function workingCopy(src: string): Promise<HTMLCanvasElement | null> {
  const picture = Object.assign(new Image(), { src });
  await picture.decode();
  const size = workingSize(picture);
  return makeCanvas(size, (pen) => pen.drawImage(picture, 0, 0, size.width, size.height));
}

export function rotatedCanvas(picture: HTMLCanvasElement, degrees: number): HTMLCanvasElement | null {
  const box = rotatedBox(picture, degrees);
  return makeCanvas(box, (pen) => {
    pen.translate(box.width / 2, box.height / 2);
    pen.rotate((degrees * Math.PI) / 180);
    pen.drawImage(picture, -picture.width / 2, -picture.height / 2);
  });
}

/** Fills the pen's surface with a square of the picture. */
export function drawSquare(
  pen: CanvasRenderingContext2D,
  picture: HTMLCanvasElement,
  { left, top, side }: Square,
): void {
  pen.drawImage(picture, left, top, side, side, 0, 0, pen.canvas.width, pen.canvas.height);
}

/** The square as the data address of a JPEG. */
export function croppedJpeg(picture: HTMLCanvasElement, square: Square): string | undefined {
  const side = outputSide(square.side);
  return makeCanvas({ width: side, height: side }, (pen) => drawSquare(pen, picture, square))?.toDataURL('image/jpeg');
}
