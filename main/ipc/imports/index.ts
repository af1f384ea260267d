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
import {
  chooseHeaderRow,
  chosenHeaderRow,
  forgetPickedFile,
  pickedFilePath,
  rememberPickedFile,
} from '@main/services/imports/picked-files';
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
  EXCEL_PARTIES_HEADER_ROW: (token, rowNumber) => describeFrom(PARTY_IMPORT_FILE, token, rowNumber, describePartySheet),
  EXCEL_PARTIES_PREVIEW: (token, mapping) =>
    preview(PARTY_IMPORT_FILE, token, (db, sheet) => previewPartyImport(db, sheet, { mapping })),
  EXCEL_IMPORT_PARTIES: (token, mapping, fingerprint) =>
    runImport(PARTY_IMPORT_FILE, token, (db, sheet) => importPartiesFromSheet(db, sheet, { mapping, fingerprint })),
  EXCEL_ITEMS_PICK_FILE: () => pickFile(ITEM_IMPORT_FILE, describeItemSheet),
  EXCEL_ITEMS_HEADER_ROW: (token, rowNumber) => describeFrom(ITEM_IMPORT_FILE, token, rowNumber, describeItemSheet),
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

/** Reads the file afresh for the work. Whatever goes wrong is answered as a problem of the file. */
async function partyImportReply<Answer>(
  path: string | undefined,
  work: (sheet: ImportSheet) => Answer,
  headerRow?: number,
): Promise<Answer | FileProblemAnswer> {
  if (!path) return STALE;
  try {
    return work(await readPartySheet(path, headerRow));
  } catch (error) {
    if (error instanceof PartyImportFileProblem) return { success: false, code: error.code, message: error.message };
    return { success: false, code: 'unreadable', message: safeErrorDetail(error, path) };
  }
}

const onPickedSheet = <Answer>(purpose: string, token: string, work: (db: DataSource, sheet: ImportSheet) => Answer) =>
  partyImportReply(pickedFilePath(token, purpose), (sheet) => work(openCompany(), sheet), chosenHeaderRow(token));

type Describe = (sheet: ImportSheet) => SheetDescription;

async function pickFile(purpose: string, describe: Describe): Promise<PickAnswer> {
  const path = await chooseWorkbook('Excel Workbook', 'xlsx');
  if (!path) return { success: false, canceled: true };
  return partyImportReply(path, (sheet) => ({
    success: true as const,
    ...describe(sheet),
    fileToken: rememberPickedFile(path, purpose),
  }));
}

function describeFrom(purpose: string, fileToken: string, row: number, describe: Describe): Promise<PickAnswer> {
  chooseHeaderRow(fileToken, row);
  return onPickedSheet(purpose, fileToken, (_db, sheet) => ({ success: true as const, ...describe(sheet), fileToken }));
}

const preview = (
  purpose: string,
  token: string,
  check: (db: DataSource, sheet: ImportSheet) => ImportPreview,
): Promise<PreviewAnswer> =>
  onPickedSheet(purpose, token, (db, sheet) => ({ success: true as const, ...check(db, sheet) }));

/** After an import that wrote nothing, the user may try again with the same file. */
const runImport = <Result extends ImportResult>(
  purpose: string,
  token: string,
  write: (db: DataSource, sheet: ImportSheet) => Result,
) =>
  onPickedSheet(purpose, token, (db, sheet) => {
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
