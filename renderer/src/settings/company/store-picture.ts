import { saveFirmImage } from '@renderer/printing/firm-images/firm-images';
import { texts } from '@renderer/texts/texts';
import type { FirmImageKind } from '@shared/ipc/operations/settings';

/** Saves or removes a firm's picture; raises with the reason when it was refused. */
export async function storePicture(firmId: number, kind: FirmImageKind, dataUrl: string | null): Promise<void> {
  const result = await saveFirmImage(firmId, kind, dataUrl);
  if (result.ok) return;
  const defaultValue = result.message || texts.t('printing:pictureRefusal.FAILED');
  const reason = texts.t(`printing:pictureRefusal.${result.code}`, { defaultValue });
  throw new Error(texts.t(`settings:firmImages.${kind}.notSaved`, { reason }));
}
