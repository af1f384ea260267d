import type { Firm, FirmPatch } from '@shared/ipc/operations/settings';
import type { SettingTexts } from './autosave';

/** The page's keys that are columns of a firm, not settings. */
const FIRM_FIELDS = {
  business_name: 'firmName',
  user_state: 'firmState',
  firm_gstin: 'firmGstinNumber',
  firm_tin: 'firmTinNumber',
  biz_gstin: 'firmGstinNumber',
  biz_tin: 'firmTinNumber',
  firm_phone: 'firmPhone',
  firm_email: 'firmEmail',
  firm_address: 'firmAddress',
  firm_bank_name: 'firmBankName',
  firm_bank_account: 'firmBankAccountNumber',
  firm_bank_code: 'firmBankIfscCode',
} as const satisfies Record<string, keyof FirmPatch>;

export type FirmKey = keyof typeof FIRM_FIELDS;

/** These belong to the default firm, all others to the active one. */
const DEFAULT_FIRM_TAX_KEYS: readonly string[] = ['firm_gstin', 'firm_tin'];

export const TAX_NUMBER_MAX_LENGTH = 32;

export const isFirmKey = (key: string): key is FirmKey => Object.hasOwn(FIRM_FIELDS, key);

/** One patch for each firm that the rows touch. */
export function firmPatchTargets(
  rows: SettingTexts,
  defaultFirmId: number,
  activeFirmId: number,
): Map<number, FirmPatch> {
  const patches = new Map<number, FirmPatch>();
  for (const [key, value] of Object.entries(rows)) {
    if (!isFirmKey(key)) continue;
    const firmId = DEFAULT_FIRM_TAX_KEYS.includes(key) ? defaultFirmId : activeFirmId;
    patches.set(firmId, { ...patches.get(firmId), [FIRM_FIELDS[key]]: value });
  }
  return patches;
}

export function firmPageValues(active: Firm, firms: readonly Firm[], defaultFirmId: number): SettingTexts {
  const taxFirm = firms.find(({ firmId }) => firmId === defaultFirmId) ?? active;
  return Object.fromEntries(
    Object.entries(FIRM_FIELDS).map(([key, column]) => [
      key,
      (DEFAULT_FIRM_TAX_KEYS.includes(key) ? taxFirm : active)[column] ?? '',
    ]),
  );
}
