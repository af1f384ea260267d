import { randomUUID } from 'node:crypto';

const MAX_PICKS = 8;

/** The files that the user chose in a dialog, oldest first. The window names them only by their tokens. */
const picks = new Map<string, { path: string; purpose: string; headerRow?: number }>();

export function rememberPickedFile(path: string, purpose: string): string {
  const token = randomUUID();
  picks.set(token, { path, purpose });
  for (const old of [...picks.keys()].slice(0, -MAX_PICKS)) picks.delete(old);
  return token;
}

export function pickedFilePath(token: string, purpose: string): string | undefined {
  const pick = picks.get(token);
  return pick?.purpose === purpose ? pick.path : undefined;
}

/** The row that holds the headers, where the user had to choose it. */
export const chosenHeaderRow = (token: string): number | undefined => picks.get(token)?.headerRow;

export function chooseHeaderRow(token: string, headerRow: number): void {
  const pick = picks.get(token);
  if (pick) pick.headerRow = headerRow;
}

export const forgetPickedFile = (token: string): void => void picks.delete(token);
