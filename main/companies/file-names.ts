import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { binDir, businessNamesDir } from '@main/company-file/company-folders';
import { toForwardSlashes } from '@main/support/files';
import { LONGEST_NAME, sanitizeFileName, shorten } from '@main/support/safe-file-names';

/** Bytes kept free in a file name for what may be appended later: a time stamp and the ending of a temporary copy. */
const ROOM_FOR_ENDINGS = Buffer.byteLength('1700000000000.pre_upgrade_bak.partial-journal');

const COMPANY_EXTENSION = '.vkf';

const lastPart = (path: string): string => toForwardSlashes(path).split('/').at(-1) ?? '';

/** A name's last dot begins its extension, unless that dot is its first character. */
function splitName(path: string): { base: string; extension: string } {
  const name = lastPart(path);
  const dot = name.lastIndexOf('.');
  return dot > 0 ? { base: name.slice(0, dot), extension: name.slice(dot) } : { base: name, extension: '' };
}

export const companyNameFromFile = (path: string): string => splitName(path).base;

const shortenBase = (base: string, extension: string): string =>
  shorten(base, LONGEST_NAME - ROOM_FOR_ENDINGS - Buffer.byteLength(extension));

/** The file of a new company; none when its name leaves no usable file name. */
export function newCompanyFilePath(userDataDir: string, businessName: string): string | undefined {
  const base = shortenBase(sanitizeFileName(businessName.trim()), COMPANY_EXTENSION);
  return base ? join(businessNamesDir(userDataDir), base + COMPANY_EXTENSION) : undefined;
}

/**
 * The wanted name if it is free; otherwise the name with the current time stamp, replacing any stamp it already had.
 */
function freePath(folder: string, wantedBase: string, extension: string, now: () => number): string {
  const base = shortenBase(wantedBase, extension);
  const wanted = join(folder, base + extension);
  if (!existsSync(wanted)) return wanted;
  return join(folder, `${base.replace(/(?<=.)\d{13}$/, '')}${now()}${extension}`);
}

export function freeFileIn(folder: string, fileName: string, now = Date.now): string {
  const { base, extension } = splitName(fileName);
  return freePath(folder, base, extension, now);
}

/** Where a deleted company's file goes. */
export const binTargetFor = (userDataDir: string, companyFile: string, now = Date.now): string =>
  freeFileIn(binDir(userDataDir), companyFile, now);

/** The file that a backup restored as a new company becomes. */
export function restoreTargetFor(userDataDir: string, wantedName: string, now = Date.now): string {
  const base = sanitizeFileName(
    lastPart(wantedName)
      .trim()
      .replace(/\.vkf$/i, ''),
  );
  return freePath(businessNamesDir(userDataDir), base || 'Restored company', COMPANY_EXTENSION, now);
}
