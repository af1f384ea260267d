/** An import reads a sheet up to this column and up to this row. */
export const MAX_COLUMNS = 256;
export const MAX_ROW = 20_001;

/** Why a file as a whole cannot be imported. */
export const PARTY_IMPORT_FILE_ERRORS = [
  'xlsxOnly',
  'unreadable',
  'empty',
  'noHeader',
  'noNameColumn',
  'stale',
  'changed',
] as const;

export type FileProblemCode = (typeof PARTY_IMPORT_FILE_ERRORS)[number];

/** The message of an import that found nothing to write. */
export const NO_VALID_ROWS = 'noValidRows';
