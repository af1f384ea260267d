/*
 * Asks the user for a file or a save path through one PowerShell script. The request goes in as
 * environment values, and the trimmed output of the script is the answer.
 */
import { extname } from 'node:path';
import { runPowerShell } from '../../system/run';
import type { FileType, OpenDialogOptions, SaveDialogOptions } from '../../types';
import fileDialog from './file-dialog.ps1?raw';

/**
 * Name and patterns take turns between bars: a type Pictures with png and jpg gives
 * "Pictures|*.png;*.jpg".
 */
const filterOf = (types: FileType[]): string =>
  types.map(({ name, extensions }) => `${name}|${extensions.map((ending) => `*.${ending}`).join(';')}`).join('|');

/**
 * Blank output becomes undefined, so callers need no check for an empty path.
 */
const show = async (values: NodeJS.ProcessEnv): Promise<string | undefined> =>
  (await runPowerShell(fileDialog, values)).trim() || undefined;

export const chooseFileOnWindows = ({ title, filters = [] }: OpenDialogOptions): Promise<string | undefined> =>
  show({ BORVIK_DIALOG: 'open', BORVIK_TITLE: title, BORVIK_FILTER: filterOf(filters) });

export const chooseSavePathOnWindows = ({
  title,
  proposedName,
  type,
}: SaveDialogOptions): Promise<string | undefined> =>
  show({
    BORVIK_DIALOG: 'save',
    BORVIK_TITLE: title,
    BORVIK_FILTER: filterOf(type ? [type] : []),
    BORVIK_NAME: proposedName,
    BORVIK_ENDING: extname(proposedName).slice(1),
  });
