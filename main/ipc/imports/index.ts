import { appDir } from '@main/app-folders';
import { type DataSource, getRequiredDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { describeItemSheet, importItemsFromSheet, previewItemImport } from '@main/repositories/imports/item-import';
import {
  describePartySheet,
  importPartiesFromSheet,
  previewPartyImport,
} from '@main/repositories/imports/party-import';
import { type ImportSheet, PartyImportFileProblem, safeErrorDetail } from '@main/repositories/imports/sheet';
import { forgetPickedFile, pickedFilePath, rememberPickedFile } from '@main/services/imports/picked-files';
import { readPartySheet } from '@main/services/imports/read-sheet';
import { writeItemImportTemplate, writePartyImportTemplate } from '@main/services/imports/templates';
import { rejectUnsafePath } from '@main/shell/content-security';
import { parseExcelSheetHeaders } from '@main/workbooks/first-sheet';
import type {
  FileProblemAnswer,
  ImportPreview,
  ImportResult,
  PickAnswer,
  PreviewAnswer,
  SheetDescription,
} from '@shared/ipc/operations/imports';
import { defineArea } from '../area';
import { orAnswer } from '../result';

/** What a file was picked for. Its token serves nothing else. */
const PARTY_IMPORT_FILE = 'party-import';
const ITEM_IMPORT_FILE = 'item-import';

const area = defineArea({
  EXCEL_PARTIES_PICK_FILE: () => pickFile(PARTY_IMPORT_FILE, describePartySheet),
  EXCEL_PARTIES_PREVIEW: (token, mapping) =>
    preview(PARTY_IMPORT_FILE, token, (db, sheet) => previewPartyImport(db, sheet, { mapping })),
  EXCEL_IMPORT_PARTIES: (token, mapping, fingerprint) =>
    runImport(PARTY_IMPORT_FILE, token, (db, sheet) => importPartiesFromSheet(db, sheet, { mapping, fingerprint })),
  EXCEL_ITEMS_PICK_FILE: () => pickFile(ITEM_IMPORT_FILE, describeItemSheet),
  EXCEL_ITEMS_PREVIEW: (token, mapping, edits) =>
    preview(ITEM_IMPORT_FILE, token, (db, sheet) => previewItemImport(db, sheet, { mapping, edits })),
  EXCEL_IMPORT_ITEMS: (token, mapping, fingerprint, edits) =>
    runImport(ITEM_IMPORT_FILE, token, (db, sheet) => importItemsFromSheet(db, sheet, { mapping, fingerprint, edits })),
  EXCEL_GENERATE_TEMPLATE: (kind) =>
    orAnswer(
      () => saveTemplate(kind === 'parties'),
      (text) => ({ success: false, message: `Failed to generate sample template: ${text}` }),
    ),
  EXCEL_PARSE_HEADERS: readHeaders,
});

export const IMPLEMENTED_IMPORT_CHANNELS = area.channels;
export const registerImportIpcHandlers = area.register;

const STALE: FileProblemAnswer = { success: false, code: 'stale', message: 'stale' };

const openCompany = () => getRequiredDataSource('The company database is not open yet. Please try again.');

const chooseWorkbook = (name: string, ...extensions: string[]) =>
  getDesktop().chooseFile({ title: 'Select Excel File to Import', filters: [{ name, extensions }] });

type OnSheet<Answer> = (db: DataSource, sheet: ImportSheet) => Answer;

/** Reads the file afresh for the work. Whatever goes wrong is answered as a problem of the file. */
async function partyImportReply<Answer>(
  path: string | undefined,
  work: OnSheet<Answer>,
): Promise<Answer | FileProblemAnswer> {
  if (!path) return STALE;
  try {
    const sheet = await readPartySheet(path);
    return work(openCompany(), sheet);
  } catch (error) {
    if (error instanceof PartyImportFileProblem) return { success: false, code: error.code, message: error.message };
    return { success: false, code: 'unreadable', message: safeErrorDetail(error, path) };
  }
}

async function pickFile(purpose: string, describe: OnSheet<SheetDescription>): Promise<PickAnswer> {
  const path = await chooseWorkbook('Excel Workbook', 'xlsx');
  if (!path) return { success: false, canceled: true };
  return partyImportReply(path, (db, sheet) => ({
    success: true as const,
    ...describe(db, sheet),
    fileToken: rememberPickedFile(path, purpose),
  }));
}

const preview = (purpose: string, token: string, check: OnSheet<ImportPreview>): Promise<PreviewAnswer> =>
  partyImportReply(pickedFilePath(token, purpose), (db, sheet) => ({
    success: true as const,
    ...check(db, sheet),
  }));

/** After an import that wrote nothing, the user may try again with the same file. */
const runImport = <Result extends ImportResult>(purpose: string, token: string, write: OnSheet<Result>) =>
  partyImportReply(pickedFilePath(token, purpose), (db, sheet) => {
    const result = write(db, sheet);
    if (result.importedCount > 0) forgetPickedFile(token);
    return result;
  });

async function saveTemplate(ofParties: boolean) {
  const kind = ofParties ? 'Parties' : 'Items';
  const path = await getDesktop().chooseSavePath({
    title: `Save ${kind} Sample Template`,
    proposedName: `Sample-${kind}-Import.xlsx`,
    type: { name: 'Excel Spreadsheet', extensions: ['xlsx'] },
  });
  if (!path) return { success: false, message: 'Template download canceled' };
  const write = ofParties ? writePartyImportTemplate : writeItemImportTemplate;
  const { place } = await write(openCompany(), path);
  return { success: true, message: `Sample template exported to ${place}` };
}

async function readHeaders(givenPath?: string) {
  const refused = (message: string) => ({ success: false, message, headers: [], filePath: '' });
  const refusal = rejectUnsafePath(givenPath, appDir);
  if (refusal) return refused(refusal);
  const filePath = givenPath || (await chooseWorkbook('Excel Files', 'xlsx', 'xls', 'csv'));
  if (!filePath) return refused('File selection canceled');
  return { success: true, headers: await parseExcelSheetHeaders(filePath), filePath };
}
