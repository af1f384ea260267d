/*
 * Writes the example workbooks that show a user how to lay out parties or items for import. Each
 * writer filters its field list by the settings of the given database, makes seven sample records
 * and hands both to one shared function. That function turns fields into columns and samples into
 * rows, matching them by field name, so a sample value whose field was filtered out does not
 * appear.
 */
import type { DataSource } from '@main/db/data-source';
import { isSwitchedOn } from '@main/repositories/settings/settings-store';
import { type PlacedFile, writeBeside } from '@main/support/saved-files';
import { cellStyle, writeSheet } from '@main/workbooks/write-sheet';
import { DISCOUNT_TYPE_AMOUNT, DISCOUNT_TYPE_PERCENT, EXCLUSIVE, INCLUSIVE } from '@shared/imports/cell-words';
import {
  type ImportField,
  ITEM_IMPORT_FIELDS,
  type ItemField,
  PARTY_IMPORT_FIELDS,
  type PartyField,
} from '@shared/imports/fields';
import { StringConstants } from '@shared/vocabulary/ui-strings';

type Sample<Field extends string> = Partial<Record<Field, string | number>>;

const SAMPLE_NUMBERS = [1, 2, 3, 4, 5, 6, 7];

/**
 * Numbers must stay single digits: 10 would make the date "010/04/2024" and lengthen the phone and
 * the GSTIN. Party 3 alone gets a negative balance, -300; odd numbers fall in Group 1 and even
 * ones in Group 2.
 */
const sampleParty = (number: number): Sample<PartyField> => ({
  name: `Party ${number}`,
  phone: `900000000${number}`,
  email: `party${number}@example.com`,
  address: `Address ${number}`,
  openingBalance: number === 3 ? -300 : number * 100,
  openingDate: `0${number}/04/2024`,
  gstin: `21ABCDE123${number}A1ZF`,
  group: `Group ${2 - (number % 2)}`,
  shippingAddress: 'Warehouse 1, Market Road',
});

/**
 * Item 1 gets a discount of 5 percent, item 2 an amount of 10. Stock grows by 2 until item 6
 * reaches 15, and item 7 is held there.
 */
const sampleItem = (number: number): Sample<ItemField> => ({
  name: `Item ${number}`,
  code: `A10${number}`,
  salePrice: 40 + number * 10,
  purchasePrice: 25 + number * 5,
  discountType: number % 2 ? DISCOUNT_TYPE_PERCENT : DISCOUNT_TYPE_AMOUNT,
  discount: number * 5,
  openingStock: Math.min(3 + number * 2, 15),
  minStock: number - 1,
  location: `Store ${2 - (number % 2)}`,
  inclusiveOfTax: number % 2 ? INCLUSIVE : EXCLUSIVE,
});

/**
 * A field without inTemplate follows shownBy, and without either it is always in. Values other
 * than "always" and "never" are looked up as settings.
 */
const inUse = <Name extends string>(db: DataSource, fields: readonly ImportField<Name>[]): ImportField<Name>[] =>
  fields.filter(({ shownBy, inTemplate = shownBy ?? 'always' }) =>
    inTemplate === 'always' ? true : inTemplate !== 'never' && isSwitchedOn(db, inTemplate),
  );

const HEADING = { bold: true, fill: '4D82B8', wraps: true } as const;
const HEADER = cellStyle(HEADING);
const FIGURE_HEADER = cellStyle({ ...HEADING, side: 'right' });
const FIGURE = cellStyle({ side: 'right' });

function writeTemplate(path: string, fields: ImportField[], samples: Sample<string>[]): Promise<PlacedFile> {
  // The first sample alone decides whether a column holds figures.
  const isFigure = fields.map(({ field }) => typeof samples[0]?.[field] === 'number');
  return writeBeside(path, (unfinished) =>
    writeSheet(unfinished, {
      name: 'Template',
      widths: fields.map(({ field }) => (field === 'name' ? 25 : 18)),
      rows: [
        fields.map(({ header }) => header),
        ...samples.map((sample) => fields.map(({ field }) => sample[field] ?? null)),
      ],
      header: 0,
      styleOf: (row, place) => {
        if (row === 0) return isFigure[place] ? FIGURE_HEADER : HEADER;
        return isFigure[place] ? FIGURE : undefined;
      },
    }),
  );
}

export const writePartyImportTemplate = (db: DataSource, path: string): Promise<PlacedFile> =>
  writeTemplate(path, inUse<PartyField>(db, PARTY_IMPORT_FIELDS), SAMPLE_NUMBERS.map(sampleParty));

/**
 * The closing message is a record with only a name, so its other cells become null.
 */
export const writeItemImportTemplate = (db: DataSource, path: string): Promise<PlacedFile> =>
  writeTemplate(path, inUse<ItemField>(db, ITEM_IMPORT_FIELDS), [
    ...SAMPLE_NUMBERS.map(sampleItem),
    { name: StringConstants.SAMPLE_EXCEL_FOOTER_MESSAGE },
  ]);
