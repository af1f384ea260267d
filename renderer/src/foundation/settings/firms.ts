import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import type { Firm } from '@shared/ipc/operations/settings';
import { Queries } from '@shared/settings/keys';
import { settingValue } from './snapshot';

/** A business of the company, with whatever else its row holds. */
export interface FirmOption extends Record<string, unknown> {
  firmId: number;
  firmName: string;
}

type Fields = Record<string, unknown>;

/** The firms in an answer; rows without a usable id are dropped. */
function firmListFrom(answer: unknown): FirmOption[] {
  const rows = Array.isArray(answer) ? answer : (answer as { data?: unknown } | null | undefined)?.data;
  if (!Array.isArray(rows)) return [];
  return rows
    .map((row: Fields) => ({
      ...row,
      firmId: Number(row.firmId ?? row.firm_id ?? row.id ?? Number.NaN),
      firmName: String(row.firmName ?? row.firm_name ?? row.name ?? ''),
    }))
    .filter(({ firmId }) => Number.isFinite(firmId));
}

export async function loadFirms(): Promise<FirmOption[]> {
  return firmListFrom(await borvik?.db?.FIRM_GET_LIST?.());
}

/** The firms with all their columns; raises when the core refuses. */
export const readFirms = async (): Promise<Firm[]> => accepted(await borvik.db.FIRM_GET_LIST()).data ?? [];

/** The wanted firm, else the company's default firm, else the first. */
export function pickFirm<Row extends { firmId: number }>(
  firms: readonly Row[],
  wantedId?: number | null,
): Row | undefined {
  const defaultId = Number(settingValue(Queries.SETTING_DEFAULT_FIRM_ID) ?? 0);
  const find = (id: number) => firms.find(({ firmId }) => firmId === id);
  return (wantedId && wantedId > 0 ? find(wantedId) : undefined) ?? find(defaultId) ?? firms[0];
}
