/*
 * Turns requests about settings, firms, tax rates and party transactions into repository calls,
 * and shapes the result or the failure into the reply that each request expects. Saves of settings
 * and changes of firms run under the origin of the request, so that the notices which follow can
 * treat the asking window differently. A write can first be recorded as pending; the real save or
 * a cancel settles it later. The push to the windows is connected in registerSettingsIpcHandlers,
 * before the handlers of the area are registered.
 */
import { type DataSource, getDataSource, getRequiredDataSource } from '@main/db/data-source';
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
import {
  recordPendingFirm,
  recordPendingSettings,
  settlePendingFirm,
  settlePendingSettings,
} from '@main/repositories/settings/pending-writes';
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
import { clearTxnPasscode, resetTxnPasscode, setTxnPasscode } from '@main/services/txn-passcode';
import { pushNotice } from '@main/support/push-notice';
import { requestOrigin } from '@main/support/request-origin';
import type { DataReply } from '@shared/ipc/answers';
import type { Answer, Operation } from '@shared/ipc/operations';
import type { FirmImageReply, FirmPatch, FirmPatchReply, StoredSettingRow } from '@shared/ipc/operations/settings';
import type { Payload } from '@shared/ipc/schemas';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { defineArea } from '../area';
import { rightsOfCurrentUser } from '../guard/access-decision';
import { initializedCompany } from '../in-company';
import { dataReply, ok, orAnswer, orFailure, successReply } from '../result';

/**
 * This table is built while the module loads. Handlers named directly are hoisted functions or
 * imports, whereas constants declared further down, such as isShown and firmReply, may be used
 * only inside arrow functions that run later.
 */
const area = defineArea({
  SETTINGS_GET_ALL: () => dataReply(() => getAllSettings(getRequiredDataSource()).filter(isShown)),
  SETTINGS_SAVE: saveSettings,
  // A hidden key is answered with null before the data source is asked for, so the reply is the
  // same with or without an open company, and the same as for a key that has no value.
  SETTINGS_GET_BY_KEY: (key) =>
    dataReply(() => (isHiddenSettingKey(key) ? null : getSettingByKey(getRequiredDataSource(), key))),
  SETTINGS_GET_BY_CATEGORY: (prefix) =>
    dataReply(() => getSettingsByPrefix(getRequiredDataSource(), prefix).filter(isShown)),
  FIRM_GET_LIST: () => dataReply(listFirmsWithBanks),
  FIRM_GET_BY_ID: (firmId) => dataReply(() => getFirmById(getRequiredDataSource(), firmId)),
  // A new firm answers with its id, so -1 marks a failure. With no third argument, each save that
  // does not throw is announced to the windows.
  FIRM_SAVE: (firm) => firmReply((db) => saveFirm(db, firm), -1),
  // An update can fail by returning a status instead of throwing, for example for an unknown firm
  // id. The third argument keeps such an update from sending a notice.
  FIRM_UPDATE: (firmId, firm) =>
    firmReply(
      (db) => updateFirmById(db, firmId, firm),
      ErrorCode.FAILED,
      (status) => status === ErrorCode.SUCCESS,
    ),
  // Deletion has no check of the status: a firm id that does not exist also answers SUCCESS and
  // sends a notice.
  FIRM_DELETE: (firmId) => firmReply((db) => deleteFirm(db, firmId), ErrorCode.FAILED),
  // The rights of the current user are taken now and handed over with the values, since the user
  // may be another one by the time the pending write is used.
  SETTINGS_PENDING: ({ settings }) => {
    recordPendingSettings(settings, rightsOfCurrentUser());
    return { ok: true };
  },
  FIRM_PENDING: (firmId, patch) => {
    recordPendingFirm(firmId, patch, rightsOfCurrentUser());
    return { ok: true };
  },
  // Either part may be absent; a cancel can settle settings, a firm patch, or both in one request.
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
  TAX_CODE_MAPPING_GET: () => dataReply(() => TaxRatesRepository.mappings(getRequiredDataSource())),
  // A group that carries an id is an edit and one without is new; the id only picks the error code
  // here, as saveGroup receives the group either way.
  TAX_CODE_MAPPING_SAVE: (group) =>
    orFailure(
      () => ok(TaxRatesRepository.saveGroup(getRequiredDataSource(), group)),
      group.id ? ErrorCode.ERROR_TAX_GROUP_NAME_EDIT_FAILED : ErrorCode.ERROR_TAX_GROUP_NAME_SAVE_FAILED,
    ),
  // The list goes out bare, without the data wrapper of the neighbouring reads, and an exception
  // is not caught here.
  TAX_RATES_GET_LIST: () => TaxRatesRepository.list(getRequiredDataSource()),
  TAX_RATE_SAVE: (rate) =>
    orFailure(
      () => ok(TaxRatesRepository.saveRate(getRequiredDataSource(), rate)),
      rate.id ? ErrorCode.ERROR_TAX_CODE_NAME_EDIT_FAILED : ErrorCode.ERROR_TAX_CODE_NAME_SAVE_FAILED,
    ),
  TAX_RATE_DELETE: ({ id }) =>
    orFailure(
      () => ok(TaxRatesRepository.remove(getRequiredDataSource(), id)),
      ErrorCode.ERROR_TAX_CODE_NAME_DELETE_FAILED,
    ),
  // Unwraps the usual reply: the caller gets the bare list of firms, or an object with only an
  // error. An empty list is still a list, because ?? replaces just null and undefined.
  FIRM_GET_ALL: async () => {
    const { data, error = '' } = await dataReply(() => getFirmSummaries(getRequiredDataSource()));
    return data ?? { error };
  },
  READ_SELECT_QUERY_DATA: readSelectQueryData,
});

export const IMPLEMENTED_SETTINGS_CHANNELS = area.channels;

/**
 * Call this after the module has loaded, since pushToWindows is a constant declared below it.
 */
export function registerSettingsIpcHandlers(): void {
  registerSettingsChangeEffects(pushToWindows);
  area.register();
}

/**
 * The notice is built anew for each window id, as its content can differ between the asking window
 * and the rest. The try stands inside the loop so that one window that throws is logged and the
 * next ones still hear of the change.
 */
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

const isShown = ({ settingKey }: StoredSettingRow): boolean => !isHiddenSettingKey(settingKey);

/**
 * The first refused key refuses the whole list, so nothing is written in part. For example,
 * invoice_theme sent together with app_lock_ask_on_launch leaves the theme unsaved too.
 */
function saveSettings(settings: Payload<'SETTINGS_SAVE'>): DataReply<string> {
  const refusal = settings.map(({ key }) => mainOnlySettingRefusal(key)).find(Boolean);
  // getDataSource is used rather than the required variant, so a closed company ends in the
  // save-failed status and not in an exception.
  const status =
    refusal ?? runWithSettingsOrigin(requestOrigin(), () => saveMultipleSettings(getDataSource(), settings));
  // A refused list is settled as well; otherwise its values would stay pending although no save of
  // them will follow.
  settlePendingSettings(settings);
  if (refusal) return { error: refusal };
  // A failed save carries its status in both fields, so callers that read data and callers that
  // read error both see it.
  return status === ErrorCode.ERROR_SETTING_SAVE_SUCCESS ? { data: status } : { data: status, error: status };
}

/** Tells every window of changed firms; the one that asked shows them already. */
function changeFirms<Answer>(change: () => Answer, hasChanged: (answer: Answer) => boolean): Answer {
  // The change comes first: if it throws, the notice is skipped and the exception goes on to the
  // caller's failure reply.
  const answer = change();
  if (hasChanged(answer)) runWithSettingsOrigin(requestOrigin(), notifyFirmsChanged);
  return answer;
}

/** These requests report a failure as a special `data` value; `error` holds only what a rule of the firms says. */
const firmReply = <Data>(
  change: (db: DataSource) => Data,
  failed: Data,
  hasChanged: (data: Data) => boolean = () => true,
): Promise<DataReply<Data>> =>
  orAnswer(
    () => ({ data: changeFirms(() => change(initializedCompany()), hasChanged) }),
    (message, refusal) => ({ data: failed, ...(refusal && { error: message }) }),
  );

/**
 * The banks are read once into a map by firm id, which saves a query per firm. A firm without a
 * printing bank gets null, so the field is present on each row.
 */
function listFirmsWithBanks() {
  const banks = invoicePrintBanksByFirm(getRequiredDataSource());
  return getFirmList(getRequiredDataSource()).map((firm) => ({
    ...firm,
    invoicePrintingBank: banks.get(firm.firmId) ?? null,
  }));
}

/**
 * Firm patches and images report a refusal as ok: false without throwing, so this decides whether
 * the windows are told.
 */
const isSaved = ({ ok }: { ok: boolean }): boolean => ok;

/**
 * The pending copy is settled before the write is tried, so it is gone whether the patch is saved,
 * refused or fails.
 */
function patchFirm(firmId: number, patch: FirmPatch): Promise<FirmPatchReply> {
  settlePendingFirm(firmId, patch);
  return orAnswer(
    () => changeFirms(() => patchFirmFields(initializedCompany(), firmId, patch), isSaved),
    () => ({ ok: false, message: ErrorCode.FAILED }),
  );
}

/**
 * A failure keeps the shape of a success, with both pictures null, so the caller can read logo and
 * signature without checking ok first.
 */
function readFirmImages(firmId: number): Promise<Answer<'FIRM_IMAGES_GET'>> {
  return orAnswer(
    () => ({ ok: true, ...getFirmImages(initializedCompany(), firmId) }),
    (message) => ({ ok: false, message, logo: null, signature: null }),
    'Error reading the firm images: ',
  );
}

function saveFirmImage(
  ...[firmId, kind, picture, options]: Parameters<Operation<'FIRM_IMAGE_SET'>>
): Promise<FirmImageReply> {
  return orAnswer(
    () => changeFirms(() => setFirmImage(initializedCompany(), firmId, kind, picture, options), isSaved),
    (message) => ({ ok: false, code: 'SAVE_FAILED', message }),
    'Error saving the firm image: ',
  );
}

/**
 * Zero means both that the party has no transaction and that the read failed; only the failure has
 * a log text. The later date wins, then the higher id: of 6 and 7 on 1 February and 8 on 1
 * January, the answer is 7.
 */
function latestTxnId(partyId: number): Promise<number> {
  return orAnswer(
    () => getLatestTxnId(initializedCompany(), partyId),
    () => 0,
    'Error reading the party latest transaction: ',
  );
}

/** Developers read SQLite's own words. */
function readSelectQueryData(query: string): Answer<'READ_SELECT_QUERY_DATA'> {
  // The read is wrapped in a function so that a closed company or a refused query throws inside
  // successReply, which makes a failed reply of it.
  const read = () => ({ data: safeExecuteSelectQuery(getRequiredDataSource(), query) });
  return successReply(read, 'The query failed.', undefined, { inOwnWords: true });
}
