import { renderInvoiceDocument, renderThermalReceipt } from '@shared/printing/render';
import { INVOICE_THEMES, themeRows } from '@shared/printing/themes';
import { FEATURE_SETTINGS } from '@shared/settings/feature-switches';
import { expect, it, vi } from 'vitest';
import { sampleInvoice } from './sample-invoice';

/** These act on what the sample does not have, or before and after it is drawn. */
const ACT_ELSEWHERE = [
  'print_amounts_in_delivery_challan',
  'print_party_shipping_address',
  'print_bill_of_supply_non_tax',
  'print_upi_qr',
  'thermal_auto_cutter',
  'thermal_cash_drawer',
];

const SWITCHES = Object.entries(FEATURE_SETTINGS).filter(([name]) => /^(print|thermal)_/.test(name));
const FEATURES = ['unit_conversion_enabled', 'hsn_sac_enabled', 'txn_time_enabled'] as const;
const PICTURE = 'data:image/png;base64,AAAA';
const FIRM = { firmAddress: 'Mall Road', firmPhone: '042 111', firmEmail: 'shop@example.com', firmTinNumber: '77' };

/** The page and the receipt with all switches on, or all but one. */
function printed(off?: string): string {
  const settings: Record<string, string> = { 'BORVIK.TXNPDFTHEME': '10' };
  for (const name of FEATURES) settings[FEATURE_SETTINGS[name].v8Key!] = '1';
  for (const [name, { v8Key = name }] of SWITCHES) settings[v8Key] = name === off ? '0' : '1';
  const data = sampleInvoice(settings, FIRM as never, { logo: PICTURE, signature: PICTURE });
  return renderInvoiceDocument({ data, settings }).html + renderThermalReceipt({ data, settings }).html;
}

it('has no print switch that changes nothing on paper', () => {
  vi.useFakeTimers();
  const withAll = printed();
  const idle = SWITCHES.map(([name]) => name).filter((name) => printed(name) === withAll);
  vi.useRealTimers();
  expect(idle).toEqual(ACT_ELSEWHERE);
});

it('shows the title that sales were given, in every theme', () => {
  const without = INVOICE_THEMES.filter(({ id }) => {
    const settings = { ...themeRows(id), 'BORVIK.CUSTOMNAMEFORSALE': 'Cash memo' };
    const data = sampleInvoice(settings, undefined, { logo: null, signature: null });
    return !/cash memo/i.test(renderInvoiceDocument({ data, settings }).html);
  });
  expect(without.map(({ label }) => label)).toEqual([]);
});
