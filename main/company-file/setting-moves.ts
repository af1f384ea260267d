import type { DataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { writeSettings } from '@main/repositories/settings/settings-store';
import { errorText } from '@main/support/error-text';
import { Queries } from '@shared/settings/keys';

type Settings = Map<string, string | null>;
type Rows = readonly (readonly [key: string, value: string])[];

const OLDER_ROWS_MOVED = 'modern_rows_moved_to_v8';
const THERMAL_SWITCHES_MOVED = 'thermal_print_switches_moved';
const COPY_TITLES_MOVED = 'print_copy_titles_moved';
const ASK_ON_LAUNCH = 'app_lock_ask_on_launch';

const THERMAL_SWITCH_MOVES = [
  ['thermal_print_address', [Queries.SETTING_PRINT_COMPANY_ADDRESS_ON_TXN_PDF]],
  [
    'thermal_print_contact',
    [Queries.SETTING_PRINT_COMPANY_NUMBER_ON_TXN_PDF, Queries.SETTING_PRINT_COMPANY_EMAIL_ON_PDF],
  ],
  ['thermal_print_gstin', [Queries.SETTING_PRINT_TINNUMBER]],
  ['thermal_print_party_balance', [Queries.SETTING_SHOW_CURRENT_BALANCE_OF_PARTY]],
] as const;

const GSTIN_LENGTH = 32;

const readSettings = (ds: DataSource): Settings =>
  new Map(
    ds
      .all<{ key: string; value: string | null }>('select setting_key as key, setting_value as value from kb_settings')
      .map(({ key, value }) => [key, value]),
  );

const writeSetting = (ds: DataSource, key: string, value: string): void => writeSettings(ds, [{ key, value }]);

/** Puts a tax number that was kept as a setting into the default firm, where that has none. */
function moveTaxNumber(ds: DataSource, settings: Settings): string | undefined {
  const number = settings.get('user_gstin')?.trim();
  if (!number) return undefined;
  const firm = Number(settings.get(Queries.SETTING_DEFAULT_FIRM_ID)) || 1;
  const column = settings.get(Queries.SETTING_GST_ENABLED) === '1' ? 'firm_gstin_number' : 'firm_tin_number';
  const { changes } = ds.run(
    `update kb_firms set ${column} = ? where firm_id = ? and trim(coalesce(${column}, '')) = ''`,
    number.slice(0, GSTIN_LENGTH),
    firm,
  );
  return changes > 0 ? `user_gstin -> kb_firms.${column} (firm ${firm})` : undefined;
}

/** Carries over what earlier builds kept in rows of their own; answers what moved. */
function moveModernSettingRows(ds: DataSource): string[] {
  const settings = readSettings(ds);
  if (settings.get(OLDER_ROWS_MOVED) === '1') return [];
  const moved: string[] = [];
  const move = (from: string, to: string, value: string) => {
    if (settings.get(to)?.trim()) return;
    writeSetting(ds, to, value);
    moved.push(`${from} -> ${to}`);
  };
  ds.transaction(() => {
    if (settings.get('is_tax_inclusive') === '1') {
      move('is_tax_inclusive', Queries.SETTING_INCLUSIVE_TAX_ON_OUTWARD_TXN, '1');
      move('is_tax_inclusive', Queries.SETTING_INCLUSIVE_TAX_ON_INWARD_TXN, '1');
    }
    const days = settings.get('backup_reminder_days')?.trim() ?? '';
    if (/^\d+$/.test(days) && Number(days) >= 1 && Number(days) <= 999) {
      move('backup_reminder_days', Queries.SETTING_BACKUP_REMINDER_DAYS, String(Number(days)));
    }
    const taxNumber = moveTaxNumber(ds, settings);
    if (taxNumber) moved.push(taxNumber);
    writeSetting(ds, OLDER_ROWS_MOVED, '1');
  });
  if (moved.length > 0) logger.info(`settings: moved older modern rows into v8's: ${moved.join('; ')}`);
  return moved;
}

function thermalSwitchMoveRows(settings: Settings): Rows {
  if (settings.get(THERMAL_SWITCHES_MOVED) === '1') return [];
  const rows = THERMAL_SWITCH_MOVES.flatMap(([old, keys]) => {
    const value = settings.get(old);
    if (!value) return [];
    return keys.filter((key) => !settings.get(key)).map((key) => [key, value === '1' ? '1' : '0'] as const);
  });
  return [...rows, [THERMAL_SWITCHES_MOVED, '1']];
}

function copyTitlesMoveRows(settings: Settings): Rows {
  if (settings.get(COPY_TITLES_MOVED) === '1' || settings.get('print_copy_titles_enabled') !== '1') return [];
  const copies = settings.get(Queries.SETTING_PRINT_COPY_NUMBER);
  if (copies && copies !== '0') return [];
  return [
    [Queries.SETTING_PRINT_COPY_NUMBER, '1'],
    [COPY_TITLES_MOVED, '1'],
  ];
}

function askOnLaunchMoveRows(settings: Settings): Rows {
  const old = settings.get('hide_user_level_passcode_enabled');
  if (old === undefined || settings.has(ASK_ON_LAUNCH)) return [];
  return [[ASK_ON_LAUNCH, old === '1' ? '1' : '0']];
}

const windowMoves = [
  ['thermal switches', thermalSwitchMoveRows],
  ['copy titles', copyTitlesMoveRows],
  ['ask on launch', askOnLaunchMoveRows],
] as const;

/** Carries over switches that the window kept for itself; answers the written keys. */
function moveRendererSettingRows(ds: DataSource): string[] {
  const settings = readSettings(ds);
  const written: string[] = [];
  for (const [label, rowsOf] of windowMoves) {
    const rows = rowsOf(settings);
    try {
      ds.transaction(() => {
        for (const [key, value] of rows) writeSetting(ds, key, value);
      });
      written.push(...rows.map(([key]) => key));
    } catch (error) {
      const text = errorText(error);
      logger.warn(`settings: the ${label} move did not run (retried at the next start): ${text}`);
    }
  }
  if (written.length > 0) logger.info(`settings: one-time moves wrote ${written.join(', ')}`);
  return written;
}

/**
 * Carries choices that earlier builds kept under other keys over to the keys read now, once for a company file and never
 * over a choice that is there. Answers the keys whose change is to be announced.
 */
export function runOneTimeSettingMoves(ds: DataSource): string[] {
  const attempt = (move: (ds: DataSource) => string[]): string[] => {
    try {
      return move(ds);
    } catch (error) {
      logger.error(error);
      return [];
    }
  };
  const older = attempt(moveModernSettingRows).length > 0 ? [OLDER_ROWS_MOVED] : [];
  return [...older, ...attempt(moveRendererSettingRows)];
}
