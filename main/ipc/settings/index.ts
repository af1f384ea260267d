import { type DataSource, getDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { invoicePrintBanksByFirm } from '@main/repositories/cash-bank/printed-banks';
import { getLatestTxnId } from '@main/repositories/parties/latest-transaction';
import { registerSettingsChangeEffects } from '@main/repositories/settings/change-effects';
import { getFirmImages, setFirmImage } from '@main/repositories/settings/firm-images';
import {
  deleteFirm,
  getFirmById,
  getFirmList,
  getFirmSummaries,
  patchFirmFields,
  saveFirm,
  updateFirmById,
} from '@main/repositories/settings/firms';
import { isHiddenSettingKey, mainOnlySettingRefusal } from '@main/repositories/settings/key-kinds';
import { safeExecuteSelectQuery } from '@main/repositories/settings/select-query';
import { notifyFirmsChanged, runWithSettingsOrigin } from '@main/repositories/settings/setting-changes';
import type { NoticeSender } from '@main/repositories/settings/settings-broadcast';
import {
  getAllSettings,
  getSettingByKey,
  getSettingsByPrefix,
  saveMultipleSettings,
} from '@main/repositories/settings/settings-store';
import { TaxRatesRepository } from '@main/repositories/settings/tax-rates';
import {
  recordPendingFirm,
  recordPendingSettings,
  settlePendingFirm,
  settlePendingSettings,
} from '@main/services/pending-writes';
import { clearTxnPasscode, resetTxnPasscode, setTxnPasscode } from '@main/services/txn-passcode';
import { errorText } from '@main/support/error-text';
import { requestOrigin } from '@main/support/request-origin';
import type { DataReply } from '@shared/ipc/answers';
import type { Answer, Operation } from '@shared/ipc/operations';
import type { FirmImageReply, FirmPatch, FirmPatchReply, SettingRow } from '@shared/ipc/operations/settings';
import type { Payload } from '@shared/ipc/schemas';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { defineArea } from '../area';
import { pushNotice } from '../channel';
import { dataReply, ok, orFailure } from '../result';

const area = defineArea({
  SETTINGS_GET_ALL: () => dataReply(() => getAllSettings().filter(isShown)),
  SETTINGS_SAVE: saveSettings,
  SETTINGS_GET_BY_KEY: (key) => dataReply(() => (isHiddenSettingKey(key) ? null : getSettingByKey(key))),
  SETTINGS_GET_BY_CATEGORY: (prefix) => dataReply(() => getSettingsByPrefix(prefix).filter(isShown)),
  FIRM_GET_LIST: () => dataReply(listFirmsWithBanks),
  FIRM_GET_BY_ID: (firmId) => dataReply(() => getFirmById(firmId)),
  FIRM_SAVE: (firm) => dataReply(() => changeFirms(() => saveFirm(firm))),
  FIRM_UPDATE: (firmId, firm) =>
    dataReply(() =>
      changeFirms(
        () => updateFirmById(firmId, firm),
        (answer) => answer === ErrorCode.SUCCESS,
      ),
    ),
  FIRM_DELETE: (firmId) => dataReply(() => changeFirms(() => deleteFirm(firmId))),
  SETTINGS_PENDING: ({ settings }) => {
    recordPendingSettings(settings);
    return { ok: true };
  },
  FIRM_PENDING: (firmId, patch) => {
    recordPendingFirm(firmId, patch);
    return { ok: true };
  },
  SETTINGS_PENDING_CANCEL: ({ settings, firm }) => {
    if (settings) settlePendingSettings(settings);
    if (firm) settlePendingFirm(firm.firmId, firm.patch);
    return { ok: true };
  },
  FIRM_PATCH: patchFirm,
  FIRM_IMAGES_GET: readFirmImages,
  FIRM_IMAGE_SET: saveFirmImage,
  PARTY_LATEST_TXN_ID: latestTxnId,
  TXN_PASSCODE_SET: setTxnPasscode,
  TXN_PASSCODE_CLEAR: clearTxnPasscode,
  TXN_PASSCODE_RESET: resetTxnPasscode,
  TAX_CODE_MAPPING_GET: () => dataReply(TaxRatesRepository.mappings),
  TAX_CODE_MAPPING_SAVE: (group) =>
    orFailure(
      () => ok(TaxRatesRepository.saveGroup(group)),
      group.id ? ErrorCode.ERROR_TAX_GROUP_NAME_EDIT_FAILED : ErrorCode.ERROR_TAX_GROUP_NAME_SAVE_FAILED,
    ),
  TAX_RATES_GET_LIST: TaxRatesRepository.list,
  TAX_RATE_SAVE: (rate) =>
    orFailure(
      () => ok(TaxRatesRepository.saveRate(rate)),
      rate.id ? ErrorCode.ERROR_TAX_CODE_NAME_EDIT_FAILED : ErrorCode.ERROR_TAX_CODE_NAME_SAVE_FAILED,
    ),
  TAX_RATE_DELETE: ({ id }) =>
    orFailure(() => ok(TaxRatesRepository.remove(id)), ErrorCode.ERROR_TAX_CODE_NAME_DELETE_FAILED),
  FIRM_GET_ALL: async () => {
    const { data, error = '' } = await dataReply(getFirmSummaries);
    return data ?? { error };
  },
  READ_SELECT_QUERY_DATA: async (query) => {
    const { data, error = '' } = await dataReply(() => safeExecuteSelectQuery(query));
    return data ? { success: true, data } : { success: false, error };
  },
});

export const IMPLEMENTED_SETTINGS_CHANNELS = area.channels;

export function registerSettingsIpcHandlers(): void {
  registerSettingsChangeEffects(pushToWindows);
  area.register();
}

const pushToWindows: NoticeSender = (noticeFor) => {
  for (const window of getDesktop().windows()) {
    try {
      pushNotice(window, 'SETTINGS_CHANGED', noticeFor(window.id));
    } catch (error) {
      logger.error('Could not push the settings change to a window');
      logger.error(error);
    }
  }
};

const isShown = ({ settingKey }: SettingRow): boolean => !isHiddenSettingKey(settingKey);

async function saveSettings(settings: Payload<'SETTINGS_SAVE'>): Promise<DataReply<string>> {
  const refusal = settings.map(({ key }) => mainOnlySettingRefusal(key)).find(Boolean);
  const status = refusal ?? (await runWithSettingsOrigin(requestOrigin(), () => saveMultipleSettings(settings)));
  settlePendingSettings(settings);
  if (refusal) return { error: refusal };
  return status === ErrorCode.ERROR_SETTING_SAVE_SUCCESS ? { data: status } : { data: status, error: status };
}

/** Tells every window of changed firms; the one that asked shows them already. */
async function changeFirms<Answer>(
  change: () => Answer | Promise<Answer>,
  hasChanged: (answer: Answer) => boolean = () => true,
): Promise<Answer> {
  const answer = await change();
  if (hasChanged(answer)) await runWithSettingsOrigin(requestOrigin(), notifyFirmsChanged);
  return answer;
}

function listFirmsWithBanks() {
  const banks = invoicePrintBanksByFirm();
  return getFirmList().map((firm) => ({ ...firm, invoicePrintingBank: banks.get(firm.firmId) ?? null }));
}

async function patchFirm(firmId: number, patch: FirmPatch): Promise<FirmPatchReply> {
  const reply = await changeFirms(
    () => patchFirmFields(firmId, patch),
    ({ ok }) => ok,
  );
  settlePendingFirm(firmId, patch);
  return reply;
}

async function readFirmImages(firmId: number): Promise<Answer<'FIRM_IMAGES_GET'>> {
  try {
    return { ok: true, ...getFirmImages(openCompany(), firmId) };
  } catch (error) {
    return { ok: false, message: reported('Error reading the firm images: ', error), logo: null, signature: null };
  }
}

async function saveFirmImage(
  ...[firmId, kind, picture, options]: Parameters<Operation<'FIRM_IMAGE_SET'>>
): Promise<FirmImageReply> {
  try {
    return await changeFirms(
      () => setFirmImage(openCompany(), firmId, kind, picture, options),
      ({ ok }) => ok,
    );
  } catch (error) {
    return { ok: false, code: 'SAVE_FAILED', message: reported('Error saving the firm image: ', error) };
  }
}

function latestTxnId(partyId: number): number {
  try {
    return getLatestTxnId(openCompany(), partyId);
  } catch (error) {
    reported('Error reading the party latest transaction: ', error);
    return 0;
  }
}

function openCompany(): DataSource {
  const db = getDataSource();
  if (!db?.isInitialized) throw new Error('Database not initialized');
  return db;
}

/** Logs a failure and answers its message. */
function reported(what: string, error: unknown): string {
  logger.error(what);
  logger.error(error);
  return errorText(error);
}
