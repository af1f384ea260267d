import { loadFirms } from '@renderer/foundation/settings/firms';
import { saveSettings } from '@renderer/foundation/settings/save-settings';
import { settingValue } from '@renderer/foundation/settings/snapshot';
import { readStored, removeStored } from '@renderer/local-storage';
import { fetchImages, setImage } from './image-requests';
import { isStorablePicture, toStorablePicture } from './storable-picture';

/** Earlier installations kept each logo on the computer, and one signature for all firms in a setting. */

const LEGACY_LOGO_PREFIX = 'company_logo_';
const LEGACY_SIGNATURE_SETTING = 'print_signature_image';

const ONLY_IF_EMPTY = { onlyIfEmpty: true };

/** Firms whose old logo is not tried again while the window lives. */
const givenUp = new Set<number>();

/** An old logo prints from this computer for as long as it cannot be moved. */
export function legacyLogo(firmId: number): string | null {
  const kept = readStored(LEGACY_LOGO_PREFIX + firmId);
  return isStorablePicture(kept) ? kept : null;
}

export const removeLegacyLogo = (firmId: number): void => removeStored(LEGACY_LOGO_PREFIX + firmId);

export async function migrateLegacyLogo(firmId: number): Promise<void> {
  const kept = readStored(LEGACY_LOGO_PREFIX + firmId);
  if (!kept || givenUp.has(firmId)) return;
  if ((await fetchImages(firmId))?.logo) return void givenUp.add(firmId);
  const logo = await toStorablePicture(kept);
  if (!logo) {
    console.warn(`Firm ${firmId}: the 9.x logo is not a picture and was dropped`);
    return removeLegacyLogo(firmId);
  }
  const result = await setImage(firmId, 'logo', logo, ONLY_IF_EMPTY);
  if (result.ok) return removeLegacyLogo(firmId);
  givenUp.add(firmId);
  if (result.code === 'ALREADY_SET') return;
  console.warn(
    `Firm ${firmId}: the 9.x logo could not be moved into the company file (${result.code}); it keeps printing from this PC`,
  );
}

/** Answers whether the firm has a signature now. */
async function giveSignature(firmId: number, signature: string): Promise<boolean> {
  if ((await fetchImages(firmId))?.signature) return true;
  const result = await setImage(firmId, 'signature', signature, ONLY_IF_EMPTY);
  if (result.ok || result.code === 'ALREADY_SET') return true;
  console.warn(`Firm ${firmId}: the 9.x signature could not be moved into the company file (${result.code})`);
  return false;
}

/** Answers whether the setting is done with. One that holds no picture is dropped. */
async function moveSignature(kept: string): Promise<boolean> {
  const signature = await toStorablePicture(kept);
  const firms = (await loadFirms().catch(() => [])).filter(({ firmId }) => firmId > 0);
  let complete = firms.length > 0;
  for (const { firmId } of firms) if (signature && !(await giveSignature(firmId, signature))) complete = false;
  return complete && (await saveSettings({ [LEGACY_SIGNATURE_SETTING]: '' })).ok;
}

/** A move that failed stays here, so that it is not tried again while the window lives. */
let signatureMove: Promise<void> | undefined;

/** Starts the one move for all firms, or joins it. `onMoved` may start loads, which wait for the move's end. */
export function migrateLegacySignature(onMoved: () => void): Promise<void> | undefined {
  const kept = settingValue(LEGACY_SIGNATURE_SETTING);
  if (kept) {
    signatureMove ??= moveSignature(kept).then((done) => {
      onMoved();
      if (done) signatureMove = undefined;
    });
  }
  return signatureMove;
}
