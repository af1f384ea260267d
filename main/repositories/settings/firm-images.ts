/*
 * Reads and stores the two pictures that a firm row points to, its logo and its signature. A new
 * picture arrives as a data address, is decoded and checked before the transaction opens, and then
 * goes through changePicture, whose callback puts the image id into the firm's column. Reading
 * runs the other way, from the ids in the firm row to the stored bytes and back to a data address.
 * Both ways tell the format from the bytes, and a refusal is returned as a reply with a code.
 */
import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import {
  FIRM_IMAGE_MAX_BYTES,
  type FirmImageKind,
  type FirmImageRefusalCode,
  type FirmImageReply,
  type FirmImages,
} from '@shared/ipc/operations/settings';
import { changePicture } from '../pictures';

/**
 * Doubles as the list of accepted kinds: setFirmImage looks the kind up here before it is used as
 * a column name.
 */
const COLUMN: Readonly<Record<FirmImageKind, string>> = { logo: 'firm_logo', signature: 'firm_signature' };

const messages: Readonly<Record<Exclude<FirmImageRefusalCode, 'SAVE_FAILED'>, string>> = {
  UNKNOWN_KIND: 'Unknown image',
  FIRM_NOT_FOUND: 'Firm not found',
  NOT_A_PICTURE: 'Not a PNG, JPEG, GIF or WebP picture',
  EMPTY: 'The picture is empty',
  TOO_BIG: 'The picture is larger than 2 MB',
  ALREADY_SET: 'The firm already has this picture',
};

const refuse = (code: keyof typeof messages): FirmImageReply => ({ ok: false, code, message: messages[code] });

/** The picture format according to the file's first bytes, whatever type was declared. */
function imageMime(bytes: Uint8Array): string | null {
  // Latin-1 turns each byte into one character, so bytes such as 0xFF can be compared as text.
  // Twelve bytes reach to the end of the longest signature, the WebP one.
  const head = Buffer.from(bytes.subarray(0, 12)).toString('latin1');
  if (head.startsWith('\x89PNG')) return 'image/png';
  if (head.startsWith('\xff\xd8\xff')) return 'image/jpeg';
  if (head.startsWith('GIF8')) return 'image/gif';
  // The four bytes in the middle are a size and may contain a line feed, which the dot matches
  // only with the s flag.
  return /^RIFF.{4}WEBP/s.test(head) ? 'image/webp' : null;
}

/** A stored picture as a data address. */
function imageDataUrl(db: DataSource, imageId: number | null): string | null {
  if (!imageId || imageId < 0) return null;
  const stored = db.get<{ picture: Buffer | string | null }>(
    'SELECT image_bitmap AS picture FROM kb_images WHERE image_id = ?',
    imageId,
  )?.picture;
  // Older files hold the Base64 text of a picture.
  const bytes = typeof stored === 'string' ? Buffer.from(stored, 'base64') : stored;
  const mime = Buffer.isBuffer(bytes) ? imageMime(bytes) : null;
  return mime && `data:${mime};base64,${bytes!.toString('base64')}`;
}

const readImageIds = (db: DataSource, firmId: number) =>
  db.get<Record<FirmImageKind, number | null>>(
    'SELECT firm_logo AS logo, firm_signature AS signature FROM kb_firms WHERE firm_id = ?',
    firmId,
  );

export function getFirmImages(db: DataSource, firmId: number): FirmImages {
  const firm = readImageIds(db, firmId);
  return { logo: imageDataUrl(db, firm?.logo ?? null), signature: imageDataUrl(db, firm?.signature ?? null) };
}

function parsePicture(dataUrl: string): Buffer | keyof typeof messages {
  // The declared type must be in this list but need not agree with the bytes: a JPEG sent as
  // image/png is accepted and later read back as image/jpeg.
  const body = /^data:image\/(?:png|jpe?g|gif|webp);base64,([A-Za-z0-9+/=\s]*)$/.exec(dataUrl)?.[1];
  if (body === undefined) return 'NOT_A_PICTURE';
  const bytes = Buffer.from(body, 'base64');
  if (bytes.length === 0) return 'EMPTY';
  if (bytes.length > FIRM_IMAGE_MAX_BYTES) return 'TOO_BIG';
  return imageMime(bytes) ? bytes : 'NOT_A_PICTURE';
}

/** Stores a firm's picture, or removes it when there is none. A picture that others use too is left to them. */
export function setFirmImage(
  db: DataSource,
  firmId: number,
  kind: FirmImageKind,
  dataUrl: string | null,
  { onlyIfEmpty = false }: { onlyIfEmpty?: boolean } = {},
): FirmImageReply {
  if (!Object.hasOwn(COLUMN, kind)) return refuse('UNKNOWN_KIND');
  const picture = dataUrl === null ? null : parsePicture(dataUrl);
  return db.transaction(() => {
    const firm = readImageIds(db, firmId);
    if (!firm) return refuse('FIRM_NOT_FOUND');
    // Reported only now, so that a missing firm takes precedence over a bad picture.
    if (typeof picture === 'string') return refuse(picture);

    // An id without a row in kb_images counts as no picture.
    const current = db.get<{ id: number }>('SELECT image_id AS id FROM kb_images WHERE image_id = ?', firm[kind])?.id;
    if (onlyIfEmpty && (current || !picture)) return refuse('ALREADY_SET');

    changePicture(db, current ?? null, dataUrl, (imageId) =>
      updateRow(db, 'kb_firms', { [COLUMN[kind]]: imageId }, { firm_id: firmId }),
    );
    return { ok: true };
  });
}
