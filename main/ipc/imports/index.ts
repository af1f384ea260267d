import { appDir } from '@main/app-folders';
import { type DataSource, getRequiredDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { parseExcelSheetHeaders } from '@main/reports/sheet-headers';
import { ITEM_IMPORT } from '@main/repositories/imports/item-import';
import { PARTY_IMPORT } from '@main/repositories/imports/party-import';
import { type ImportSheet, PartyImportFileProblem, safeErrorDetail } from '@main/repositories/imports/sheet';
import {
  describeSheet,
  type ImportChoices,
  type ImportKind,
  importSheet,
  previewImport,
} from '@main/repositories/imports/sheet-import';
import { forgetPickedFile, pickedFilePath, rememberPickedFile } from '@main/services/imports/picked-files';
import { readPartySheet } from '@main/services/imports/read-sheet';
import { writeItemImportTemplate, writePartyImportTemplate } from '@main/services/imports/templates';
import { isSafeRendererSuppliedPath, UNSAFE_PATH } from '@main/shell/content-security';
import type { FileProblemAnswer, PickAnswer, PreviewAnswer } from '@shared/ipc/operations/imports';
import { defineArea } from '../area';
import { orAnswer } from '../result';

const area = defineArea({
  EXCEL_PARTIES_PICK_FILE: () => pickFile(PARTY_IMPORT),
  EXCEL_PARTIES_PREVIEW: (token, mapping) => preview(PARTY_IMPORT, token, { mapping }),
  EXCEL_IMPORT_PARTIES: (token, mapping, fingerprint) => runImport(PARTY_IMPORT, token, { mapping, fingerprint }),
  EXCEL_ITEMS_PICK_FILE: () => pickFile(ITEM_IMPORT),
  EXCEL_ITEMS_PREVIEW: (token, mapping, edits) => preview(ITEM_IMPORT, token, { mapping, edits }),
  EXCEL_IMPORT_ITEMS: (token, mapping, fingerprint, edits) =>
    runImport(ITEM_IMPORT, token, { mapping, fingerprint, edits }),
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
  work: (db: DataSource, sheet: ImportSheet) => Answer,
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

async function pickFile(kind: ImportKind<object>): Promise<PickAnswer> {
  const path = await chooseWorkbook('Excel Workbook', 'xlsx');
  if (!path) return { success: false, canceled: true };
  return partyImportReply(path, (db, sheet) => ({
    success: true as const,
    ...describeSheet(db, kind, sheet),
    fileToken: rememberPickedFile(path, kind.name),
  }));
}

const preview = (kind: ImportKind<object>, token: string, choices: ImportChoices): Promise<PreviewAnswer> =>
  partyImportReply(pickedFilePath(token, kind.name), (db, sheet) => ({
    success: true as const,
    ...previewImport(db, kind, sheet, choices),
  }));

/** After an import that wrote nothing, the user may try again with the same file. */
const runImport = <Created extends object>(
  kind: ImportKind<Created>,
  token: string,
  choices: ImportChoices & { fingerprint: string },
) =>
  partyImportReply(pickedFilePath(token, kind.name), (db, sheet) => {
    const result = importSheet(db, kind, sheet, choices);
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
  await (ofParties ? writePartyImportTemplate : writeItemImportTemplate)(openCompany(), path);
  return { success: true, message: `Sample template exported to ${path}` };
}

async function readHeaders(givenPath?: string) {
  const refused = (message: string) => ({ success: false, message, headers: [], filePath: '' });
  if (givenPath && !isSafeRendererSuppliedPath(givenPath, appDir)) return refused(UNSAFE_PATH);
  const filePath = givenPath || (await chooseWorkbook('Excel Files', 'xlsx', 'xls', 'csv'));
  if (!filePath) return refused('File selection canceled');
  return { success: true, headers: await parseExcelSheetHeaders(filePath), filePath };
}
