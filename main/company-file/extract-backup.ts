import { statfs } from 'node:fs/promises';
import { dirname } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { crc32 } from 'node:zlib';
import { errorText } from '@main/support/error-text';
import { pipeToFile } from '@main/support/files';
import { type Entry, getFileNameLowLevel, openPromise, type ZipFile } from 'yauzl';
import { type BackupMetadata, METADATA_ENTRY } from './backup-archive';
import { createSqliteSafeCopy, isSqliteHeader, isZipHeader, sha256File } from './safe-copy';

const MAX_ZIP_ENTRIES = 50;
const MAX_UNCOMPRESSED_ENTRY_BYTES = 4 * 1024 ** 3;
const MAX_UNCOMPRESSED_TOTAL_BYTES = 8 * 1024 ** 3;
/** The metadata is read into memory; a real one has some 200 bytes. */
const MAX_METADATA_BYTES = 1024 ** 2;

const TOO_LARGE =
  'Archive entry or total uncompressed size exceeds the allowed limit; refusing as a possible zip bomb.';
export const WRONG_CHECKSUM =
  'Backup archive failed checksum verification — the database entry does not match its recorded checksum.';

export type StepLogger = (step: string, ok: boolean, detail?: string) => void;

interface ExtractedBackup {
  metadata: Partial<BackupMetadata> | null;
  /** The name of the database in the archive; none for a bare database file. */
  entryName?: string;
}

class RefusedArchive extends Error {}

const isSkipped = (name: string): boolean => /__macosx|(\.ds_store|-shm|-wal|\/)$/i.test(name);

/** Names are decoded here so that an unsafe one is refused with our message rather than the library's. */
const nameOf = (entry: Entry): string =>
  getFileNameLowLevel(entry.generalPurposeBitFlag, entry.fileNameRaw, entry.extraFields, false);

async function openArchive(path: string): Promise<ZipFile> {
  try {
    return await openPromise(path, { lazyEntries: true, decodeStrings: false });
  } catch (error) {
    throw new Error(`Failed to open backup archive: ${errorText(error) || 'Invalid format'}`);
  }
}

/** Hands an entry's bytes on, and raises at their end when they are not those that were packed. The reader does not look. */
async function* checked(stream: AsyncIterable<Buffer>, entry: Entry): AsyncGenerator<Buffer> {
  let checksum = 0;
  for await (const bytes of stream) {
    checksum = crc32(bytes, checksum);
    yield bytes;
  }
  if (checksum !== entry.crc32) throw new Error(`the archive is damaged (wrong CRC-32 of ${nameOf(entry)})`);
}

async function readMetadata(archive: ZipFile, entry: Entry): Promise<string | undefined> {
  const stream = await archive.openReadStreamPromise(entry).catch(() => undefined);
  return stream && (await buffer(checked(stream, entry))).toString('utf8');
}

async function writeDatabase(archive: ZipFile, entry: Entry, stagingPath: string): Promise<void> {
  const { bavail, bsize } = await statfs(dirname(stagingPath));
  if (entry.uncompressedSize > bavail * bsize) throw new RefusedArchive('The disk is full (ENOSPC)');
  const stream = await archive.openReadStreamPromise(entry).catch(() => {
    throw new RefusedArchive('Failed to read database stream from backup archive.');
  });
  try {
    await pipeToFile(checked(stream, entry), stagingPath);
  } catch (error) {
    throw new RefusedArchive(`Failed to extract database: ${errorText(error)}`);
  }
}

/** What an archive says of itself; null for one that another program made. */
export async function readBackupMetadata(path: string): Promise<Partial<BackupMetadata> | null> {
  const archive = await openArchive(path);
  for await (const entry of archive.eachEntry()) {
    if (nameOf(entry).toLowerCase() !== METADATA_ENTRY || entry.uncompressedSize > MAX_METADATA_BYTES) continue;
    return JSON.parse((await readMetadata(archive, entry)) ?? 'null');
  }
  return null;
}

/** Every entry is looked at, also those behind the database: one bad entry refuses the whole archive. */
async function extractFromZip(path: string, stagingPath: string, log: StepLogger): Promise<ExtractedBackup> {
  const archive = await openArchive(path);
  let entries = 0;
  let otherBytes = 0;
  let metadataText: string | undefined;
  let entryName: string | undefined;
  try {
    for await (const entry of archive.eachEntry()) {
      entries += 1;
      if (entries > MAX_ZIP_ENTRIES) {
        throw new RefusedArchive(
          `Archive contains too many entries (>${MAX_ZIP_ENTRIES}); refusing as a possible zip bomb.`,
        );
      }
      const name = nameOf(entry);
      if (name.includes('..') || name.startsWith('/')) {
        throw new RefusedArchive(`Archive contains an unexpected/unsafe entry name: ${name}`);
      }
      const isMetadata = name.toLowerCase() === METADATA_ENTRY;
      if (entryName === undefined && !isMetadata && !isSkipped(name)) {
        await writeDatabase(archive, entry, stagingPath);
        entryName = name;
        continue;
      }
      // A company may be of any size that the disk holds. Nothing else in a backup is large.
      otherBytes += entry.uncompressedSize;
      if (entry.uncompressedSize > MAX_UNCOMPRESSED_ENTRY_BYTES || otherBytes > MAX_UNCOMPRESSED_TOTAL_BYTES) {
        throw new RefusedArchive(TOO_LARGE);
      }
      if (!isMetadata) continue;
      if (entry.uncompressedSize > MAX_METADATA_BYTES) throw new RefusedArchive(TOO_LARGE);
      metadataText = await readMetadata(archive, entry);
    }
  } catch (error) {
    throw error instanceof RefusedArchive ? error : new Error(`Error unpacking archive: ${errorText(error)}`);
  }
  if (entryName === undefined) throw new Error('Backup archive does not contain any database files.');
  log('extract-zip-entry', true, `${entries} entries scanned`);
  return { metadata: metadataText === undefined ? null : parseMetadata(metadataText, log), entryName };
}

function parseMetadata(text: string, log: StepLogger): Partial<BackupMetadata> | null {
  try {
    const metadata = JSON.parse(text);
    log('parse-metadata', true);
    return metadata;
  } catch {
    log('parse-metadata', false, 'metadata.json present but not valid JSON — continuing without it');
    return null;
  }
}

/** Writes the company file of a backup to the staging path. Its first bytes, not its name, tell an archive from a bare database. */
export async function extractCandidateDatabase(
  path: string,
  stagingPath: string,
  log: StepLogger,
): Promise<ExtractedBackup> {
  if (isZipHeader(path)) {
    const extracted = await extractFromZip(path, stagingPath, log);
    if (isSqliteHeader(stagingPath)) return extracted;
    throw new Error('Extracted file from archive is not a valid SQLite database.');
  }
  if (!isSqliteHeader(path)) {
    throw new Error(
      'Invalid or corrupted database backup file. File is neither a Zip archive nor a valid SQLite database.',
    );
  }
  await createSqliteSafeCopy(path, stagingPath);
  log('extract-raw-sqlite', true);
  return { metadata: null };
}

/** Whether the database is the one that the archive was made of; unknown for archives that record no checksum. */
export async function checksumMatches(
  { metadata }: ExtractedBackup,
  databasePath: string,
): Promise<boolean | undefined> {
  if (typeof metadata?.databaseSha256 !== 'string') return undefined;
  return metadata.databaseSha256 === (await sha256File(databasePath));
}

/** Writes the company file of a backup to the destination. */
export async function extractVerifiedBackupDatabase(path: string, destination: string): Promise<ExtractedBackup> {
  const extracted = await extractCandidateDatabase(path, destination, () => {});
  if ((await checksumMatches(extracted, destination)) === false) throw new Error(WRONG_CHECKSUM);
  return extracted;
}
