import { borvik } from '@renderer/bridge';
import type { ImportEdits, ImportMapping } from '@shared/ipc/operations/imports';
import { useTranslation } from 'react-i18next';

/** What sets the two import pages apart. */
export const IMPORT_KINDS = {
  parties: {
    texts: 'importParties',
    viewList: 'viewParties',
    correctable: false,
    pick: () => borvik.db.EXCEL_PARTIES_PICK_FILE(),
    headerRow: (token: string, row: number) => borvik.db.EXCEL_PARTIES_HEADER_ROW(token, row),
    preview: (token: string, mapping: ImportMapping) => borvik.db.EXCEL_PARTIES_PREVIEW(token, mapping),
    run: (token: string, mapping: ImportMapping, fingerprint: string) =>
      borvik.db.EXCEL_IMPORT_PARTIES(token, mapping, fingerprint),
  },
  items: {
    texts: 'importItems',
    viewList: 'viewItems',
    correctable: true,
    pick: () => borvik.db.EXCEL_ITEMS_PICK_FILE(),
    headerRow: (token: string, row: number) => borvik.db.EXCEL_ITEMS_HEADER_ROW(token, row),
    preview: (token: string, mapping: ImportMapping, edits: ImportEdits) =>
      borvik.db.EXCEL_ITEMS_PREVIEW(token, mapping, edits),
    run: (token: string, mapping: ImportMapping, fingerprint: string, edits: ImportEdits) =>
      borvik.db.EXCEL_IMPORT_ITEMS(token, mapping, fingerprint, edits),
  },
} as const;

export type ImportKind = keyof typeof IMPORT_KINDS;

/** More rows than this would only make the page slow. */
export const PREVIEW_ROW_LIMIT = 300;

/** Looks a text up among the page's own, then among those that both pages share. */
export function useImportTexts(kind: ImportKind) {
  const { t } = useTranslation('utilities');
  return (key: string, values: Record<string, unknown> = {}): string =>
    t([`${IMPORT_KINDS[kind].texts}.${key}`, `importSheet.${key}`], values);
}
