import { escapeText } from '../format/html';
import { getCurrencySymbol } from '../format/my-double';
import type { SettingsMap } from '../settings/stored-settings';
import {
  createUtilitySettings,
  getUtilitySettings,
  setUtilitySettingsProvider,
  UTILITY_SETTING_KEYS,
} from '../settings/utility-settings';

interface PrintContext {
  symbol?: string;
  /** Amounts are rounded, grouped and spelt by these instead of the company's own. */
  settings?: SettingsMap;
  /** The currency symbol is free text: in a page it must not count as markup. */
  html?: boolean;
}

let inForce: { symbol: string; printed: string } | undefined;

/** The currency symbol of the document that is being drawn. */
export const printSymbol = (): string => inForce?.printed ?? getCurrencySymbol();

function withEscapedSymbol(settings: SettingsMap): SettingsMap {
  const key = UTILITY_SETTING_KEYS.currencySymbol;
  return typeof settings[key] === 'string' ? { ...settings, [key]: escapeText(settings[key]) } : settings;
}

/** The context holds for the whole process, so `render` must not wait for anything. */
export function withPrintContext<Result>({ symbol, settings, html }: PrintContext, render: () => Result): Result {
  const outer = inForce;
  const outerSettings = getUtilitySettings();
  const chosen = String(symbol ?? outer?.symbol ?? getCurrencySymbol());
  inForce = { symbol: chosen, printed: html ? escapeText(chosen) : chosen };
  if (settings) setUtilitySettingsProvider(createUtilitySettings(html ? withEscapedSymbol(settings) : settings));
  try {
    return render();
  } finally {
    inForce = outer;
    setUtilitySettingsProvider(outerSettings);
  }
}
