import type { PrintedBank } from '../../printing/bank-details';
import type { DataReply, HandlerResult } from '../answers';
import type { Payload, SentArguments } from '../schemas';

export interface StoredSettingRow {
  settingKey: string;
  settingValue: string | null;
}

export interface Firm {
  firmId: number;
  firmName: string | null;
  firmInvoicePrefix: string | null;
  firmInvoiceNumber: number | null;
  firmTaxInvoicePrefix: string | null;
  firmTaxInvoiceNumber: number | null;
  firmEmail: string | null;
  firmPhone: string | null;
  firmAddress: string | null;
  firmTinNumber: string | null;
  /** The ids of pictures; `FIRM_IMAGES_GET` answers the pictures themselves. */
  firmLogo: number | null;
  firmSignature: number | null;
  firmGstinNumber: string | null;
  firmState: string | null;
  firmBankName: string | null;
  firmBankAccountNumber: string | null;
  firmBankIfscCode: string | null;
  firmEstimatePrefix: string | null;
  firmEstimateNumber: number | null;
  firmCashInPrefix: string | null;
  firmDeliveryChallanPrefix: string | null;
}

export interface FirmSummary {
  id: number;
  firmId: number;
  firmName: string;
  firmAddress: string;
  firmPhone: string;
  firmGstin: string;
  firmState: string;
}

type Text = string | null | undefined;

export interface NewFirm {
  firmName?: Text;
  firmAddress?: Text;
  firmState?: Text;
  firmPhone?: Text;
  firmEmail?: Text;
  firmGstin?: Text;
  firmPan?: Text;
  firmBankName?: Text;
  firmBankAccount?: Text;
  firmBankIfsc?: Text;
}

/** What is absent stays as it is. */
export interface FirmUpdate {
  firmName?: Text;
  firmAddress?: Text;
  firmPhone?: Text;
  firmEmail?: Text;
  firmState?: Text;
  firmGstin?: Text;
  firmGstinNumber?: Text;
  firmPan?: Text;
  firmTinNumber?: Text;
  firmBankName?: Text;
  firmBankAccountNumber?: Text;
  firmBankIfscCode?: Text;
}

export type FirmPatch = SentArguments<'FIRM_PATCH'>[1];

export type FirmPatchReply = { ok: true } | { ok: false; message: string };

export type FirmImageKind = 'logo' | 'signature';

export const FIRM_IMAGE_MAX_BYTES = 2 * 1024 * 1024;

/** The pictures of a firm as data addresses. */
export type FirmImages = Record<FirmImageKind, string | null>;

export type FirmImageRefusalCode =
  'UNKNOWN_KIND' | 'FIRM_NOT_FOUND' | 'NOT_A_PICTURE' | 'EMPTY' | 'TOO_BIG' | 'ALREADY_SET' | 'SAVE_FAILED';

export type FirmImageReply = { ok: true } | { ok: false; code: FirmImageRefusalCode; message: string };

export interface TaxCodeListRow {
  id: number;
  name: string;
  rate: number;
  /** 0 a rate, 1 a group. */
  type: number;
  /** The kind of a rate, by `TaxCodeConstants`. */
  rateType: number | null;
  /** The rates of a group, in their order. */
  memberIds: number[];
  usedInTransaction: boolean;
  usedInItem: boolean;
  usedInGroup: boolean;
}

export interface TaxGroupMember {
  groupId: number;
  codeId: number;
}

export type TxnPasscodeReply = { ok: true } | { ok: false; code: string; message: string; retryAfterS?: number };

type SavedTaxCode = HandlerResult<{ id: number; message: string }, { needsConfirm: true }>;

export interface SettingsOperations {
  SETTINGS_GET_ALL(): DataReply<StoredSettingRow[]>;
  /** Answers the status text of a success as data. */
  SETTINGS_SAVE(settings: Payload<'SETTINGS_SAVE'>): DataReply<string>;
  SETTINGS_GET_BY_KEY(key: string): DataReply<string | null>;
  SETTINGS_GET_BY_CATEGORY(prefix: string): DataReply<StoredSettingRow[]>;
  FIRM_GET_LIST(): DataReply<(Firm & { invoicePrintingBank: PrintedBank | null })[]>;
  FIRM_GET_BY_ID(firmId: number): DataReply<Firm | null>;
  /** Answers the new firm's id, or -1 when it was not saved. */
  FIRM_SAVE(firm: NewFirm): DataReply<number>;
  FIRM_UPDATE(firmId: number, firm: FirmUpdate): DataReply<string>;
  FIRM_DELETE(firmId: number): DataReply<string>;
  /** Announces values that the user has typed and the window has not saved yet. */
  SETTINGS_PENDING(request: Payload<'SETTINGS_PENDING'>): { ok: true };
  FIRM_PENDING(firmId: number, patch: FirmPatch): { ok: true };
  SETTINGS_PENDING_CANCEL(request: Payload<'SETTINGS_PENDING_CANCEL'>): { ok: true };
  FIRM_PATCH(firmId: number, patch: FirmPatch): FirmPatchReply;
  FIRM_IMAGES_GET(firmId: number): ({ ok: true } | { ok: false; message: string }) & FirmImages;
  /** Null instead of a picture removes it. */
  FIRM_IMAGE_SET(
    firmId: number,
    kind: FirmImageKind,
    picture: string | null,
    options?: { onlyIfEmpty?: boolean },
  ): FirmImageReply;
  /** Answers the id of the party's newest document, or 0. */
  PARTY_LATEST_TXN_ID(partyId: number): number;
  TXN_PASSCODE_SET(request: Payload<'TXN_PASSCODE_SET'>): TxnPasscodeReply;
  TXN_PASSCODE_CLEAR(request: Payload<'TXN_PASSCODE_CLEAR'>): TxnPasscodeReply;
  TXN_PASSCODE_RESET(request: Payload<'TXN_PASSCODE_RESET'>): TxnPasscodeReply;
  TAX_CODE_MAPPING_GET(): DataReply<TaxGroupMember[]>;
  TAX_CODE_MAPPING_SAVE(group: Payload<'TAX_CODE_MAPPING_SAVE'>): SavedTaxCode;
  TAX_RATES_GET_LIST(): TaxCodeListRow[];
  TAX_RATE_SAVE(rate: Payload<'TAX_RATE_SAVE'>): SavedTaxCode;
  TAX_RATE_DELETE(request: Payload<'TAX_RATE_DELETE'>): HandlerResult<{ message: string }>;
  FIRM_GET_ALL(): FirmSummary[] | { error: string };
  /** Only while the program is being developed. */
  READ_SELECT_QUERY_DATA(
    query: string,
  ): { success: true; data: Record<string, unknown>[] } | { success: false; error: string };
}
