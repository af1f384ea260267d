import { rmSync } from 'node:fs';
import type { DataSource } from '@main/db/data-source';
import { describeItemSheet, importItemsFromSheet, previewItemImport } from '@main/repositories/imports/item-import';
import {
  describePartySheet,
  importPartiesFromSheet,
  previewPartyImport,
} from '@main/repositories/imports/party-import';
import { writeSettings } from '@main/repositories/settings/settings-store';
import { readPartySheet } from '@main/services/imports/read-sheet';
import { writeWorkbook } from '@main/testing/workbooks';
import { ITEM_IMPORT_FIELDS, PARTY_IMPORT_FIELDS } from '@shared/imports/fields';
import { encode } from '@shared/ipc/codec';
import { Queries } from '@shared/settings/keys';
import { inBigCompany } from './big-company';
import { milliseconds, type Report } from './report';

const ROWS = 20_000;

const item = (n: number) => ({
  name: `Imported item ${n}`,
  code: `IMP-${n}`,
  category: `Category ${n % 50}`,
  hsn: 1000 + (n % 900),
  salePrice: 10 + n / 4,
  purchasePrice: 8 + n / 8,
  openingStock: 1 + (n % 40),
  location: `Shelf ${n % 99}`,
  baseUnit: 'Box',
  secondaryUnit: 'Pcs',
  conversionRate: 6 + (n % 5),
});

const party = (n: number) => ({
  name: `Imported party ${n}`,
  phone: `0300${1_000_000 + n}`,
  openingBalance: n - 5000,
  openingDate: '01/04/2024',
  group: `Group ${n % 20}`,
});

const ITEM_IMPORT = {
  fields: ITEM_IMPORT_FIELDS,
  describe: describeItemSheet,
  preview: previewItemImport,
  write: importItemsFromSheet,
};
const PARTY_IMPORT = {
  fields: PARTY_IMPORT_FIELDS,
  describe: describePartySheet,
  preview: previewPartyImport,
  write: importPartiesFromSheet,
};

/** Picks, checks and imports a full sheet, reading the file for each step as the requests do. */
async function importAll(
  db: DataSource,
  kind: typeof ITEM_IMPORT | typeof PARTY_IMPORT,
  row: (n: number) => Record<string, unknown>,
  path: string,
) {
  const { fields } = kind;
  const rows = Array.from({ length: ROWS }, (_, n) => fields.map(({ field }) => row(n)[field]));
  await writeWorkbook(path, [fields.map(({ header }) => header), ...rows]);
  return milliseconds(async () => {
    const { mapping } = kind.describe(await readPartySheet(path));
    const preview = kind.preview(db, await readPartySheet(path), { mapping });
    encode(preview);
    const result = kind.write(db, await readPartySheet(path), { mapping, fingerprint: preview.fingerprint });
    if (result.importedCount !== ROWS) throw new Error(result.message ?? result.errors[0]);
  });
}

export default function measureImports(report: Report): Promise<void> {
  return inBigCompany(async (company) => {
    const workbook = `${company.path}.xlsx`;
    const switches = [
      Queries.SETTING_STOCK_ENABLED,
      Queries.SETTING_ITEM_CATEGORY,
      Queries.SETTING_IS_ITEM_UNIT_ENABLED,
    ];
    writeSettings(
      company,
      switches.map((key) => ({ key, value: true })),
    );
    report('Read, check and import 20,000 items', await importAll(company, ITEM_IMPORT, item, workbook), 10_000);
    report('The same for 20,000 parties', await importAll(company, PARTY_IMPORT, party, workbook));
    rmSync(workbook);
  });
}
