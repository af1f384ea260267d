import { borvik } from '@renderer/bridge';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import type { FirmImageKind, FirmImageRefusalCode, FirmImages } from '@shared/ipc/operations/settings';

/** Each code has its reason among the texts, under `printing:pictureRefusal`. */
export type FirmImageResult =
  { ok: true } | { ok: false; code: FirmImageRefusalCode | 'RIGHTS' | 'FAILED'; message: string };

/** Nothing when they could not be read, which is not the same as a firm without pictures. */
export async function fetchImages(firmId: number): Promise<FirmImages | undefined> {
  const answer = await borvik.db.FIRM_IMAGES_GET(firmId).catch(() => undefined);
  return answer && 'logo' in answer && answer.ok ? { logo: answer.logo, signature: answer.signature } : undefined;
}

export async function setImage(
  firmId: number,
  kind: FirmImageKind,
  picture: string | null,
  ...options: [] | [{ onlyIfEmpty: boolean }]
): Promise<FirmImageResult> {
  try {
    const answer = await borvik.db.FIRM_IMAGE_SET(firmId, kind, picture, ...options);
    // What the guard turns away never reaches the pictures.
    return 'ok' in answer ? (answer as FirmImageResult) : { ok: false, code: 'RIGHTS', message: answer.message };
  } catch (error) {
    return { ok: false, code: 'FAILED', message: ipcErrorMessage(error, '') };
  }
}
