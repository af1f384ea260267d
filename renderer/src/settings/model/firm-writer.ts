import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { readFirms } from '@renderer/foundation/settings/firms';
import { texts } from '@renderer/texts/texts';
import type { FirmPatch } from '@shared/ipc/operations/settings';
import { Country } from '@shared/vocabulary/countries';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { createSettingsAutosave, type SettingTexts } from './autosave';
import { firmPageValues, firmPatchTargets } from './firm-fields';
import {
  activeFirmOf,
  defaultFirmIdIn,
  firmIdOfFirm,
  ignoringFailure,
  type PageStore,
  tellNotSaved,
} from './page-state';
import { countryCodeOf, isFeature, type PageValues, rowsWhere } from './page-values';

const GSTIN_LENGTH = 15;

/** The core would refuse it, and a pause in typing would cost the user what he has typed. */
function isHalfTypedGstin(rows: SettingTexts, values: PageValues): boolean {
  const { length } = rows.firm_gstin ?? rows.biz_gstin ?? '';
  const isChecked = isFeature(values, 'gst_enabled') && Country.isCountryIndia(countryCodeOf(values));
  return isChecked && length > 0 && length < GSTIN_LENGTH;
}

/** Writes the page's firm fields, and takes in what the firms hold. */
export function createFirmWriter(page: PageStore) {
  const defaultFirmId = () => defaultFirmIdIn(page.get());
  const patchesOf = (rows: SettingTexts) => firmPatchTargets(rows, defaultFirmId(), firmIdOfFirm(page.get()));

  /** Shows what the firms hold, except in fields whose newer text is on its way. */
  function showStored(wanted: (key: string, stored: string) => boolean): void {
    const active = activeFirmOf(page.get());
    if (!active) return;
    const busy = firmAutosave.busyKeys();
    const stored = firmPageValues(active, page.get().firms, defaultFirmId());
    page.setSettings(rowsWhere(stored, (key, value) => !busy.has(key) && wanted(key, value)));
  }

  async function write(firmId: number, typed: FirmPatch): Promise<void> {
    const patch = { ...typed };
    if (patch.firmName?.trim() === '') {
      delete patch.firmName;
      showToast.error(ErrorCode.ERROR_FIRM_NAME_EMPTY);
    }
    if (Object.keys(patch).length === 0) return;
    accepted(await borvik.db.FIRM_PATCH(firmId, patch));
    page.update({ firms: page.get().firms.map((firm) => (firm.firmId === firmId ? { ...firm, ...patch } : firm)) });
    page.countSave();
  }

  const firmAutosave = createSettingsAutosave({
    save(rows) {
      const patches = patchesOf(rows);
      return async () => {
        try {
          for (const [firmId, patch] of patches) await write(firmId, patch);
          return { ok: true };
        } catch (error) {
          for (const [firmId, patch] of patches) {
            ignoringFailure(borvik.db.SETTINGS_PENDING_CANCEL({ firm: { firmId, patch } }));
          }
          const fallback = texts.t('page.firmNotSaved', { ns: 'settings' });
          return { ok: false, message: ipcErrorMessage(error, fallback) };
        }
      };
    },
    // Another firm may have become the default meanwhile.
    onSaved: () => takeInStored(),
    onError(message, rows) {
      tellNotSaved(message);
      showStored((key) => key in rows);
    },
  });

  // What is never stored stays: a space that was just typed between two words, and a name that was cleared.
  const takeInStored = () =>
    showStored((key, stored) => {
      const typed = page.get().values[key]?.trim();
      return stored !== typed && (key !== 'business_name' || typed !== '');
    });

  return {
    flush: firmAutosave.flush,
    /** For when other firms are shown than before. */
    showAll: () => showStored(() => true),
    change(rows: SettingTexts, now: boolean): void {
      page.setSettings(rows);
      for (const [firmId, patch] of patchesOf(rows)) ignoringFailure(borvik.db.FIRM_PENDING(firmId, patch));
      firmAutosave.change(rows, now);
      if (isHalfTypedGstin(rows, page.get().values)) firmAutosave.hold();
    },
    async refreshFirmFromStore(): Promise<void> {
      page.update({ firms: await readFirms() });
      takeInStored();
    },
  };
}
