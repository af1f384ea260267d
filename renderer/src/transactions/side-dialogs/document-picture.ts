import { makeCanvas } from '@renderer/items/pictures/crop-drawing';
import { MAX_IMAGE_SIDE, type Size } from '@renderer/items/pictures/crop-geometry';
import { formText } from '../form-texts';

const JPEG_QUALITY = 0.85;

/** A picture is never enlarged. */
function fitWithin(width: number, height: number, longest = MAX_IMAGE_SIDE): Size {
  const whole = (side: number) => Math.max(Math.round(side), 1);
  const scale = Math.min(1, longest / Math.max(whole(width), whole(height)));
  return { width: whole(whole(width) * scale), height: whole(whole(height) * scale) };
}

export async function fileToJpegDataUrl(file: Blob, longest = MAX_IMAGE_SIDE): Promise<string> {
  const picture = await createImageBitmap(file).catch(() => Promise.reject(new Error(formText('actions.notAnImage'))));
  const size = fitWithin(picture.width, picture.height, longest);
  const canvas = makeCanvas(size, (pen) => pen.drawImage(picture, 0, 0, size.width, size.height));
  picture.close();
  if (!canvas) throw new Error(formText('actions.imageFailed'));
  return canvas.toDataURL('image/jpeg', JPEG_QUALITY);
}
