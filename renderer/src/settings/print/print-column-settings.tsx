import Alert from '@mui/material/Alert';
import { useTranslation } from 'react-i18next';
import { useControlLabel } from '../rows/control-label';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow } from '../rows/switch-row';
import type { ColumnSwitch } from './column-moves';
import { ItemTableLayoutSettings } from './item-table-layout-settings';
import { useInvoiceTheme } from './use-invoice-theme';

/** The standard layouts have no such columns. */
const NUMBERED_ONLY: ColumnSwitch[] = ['mfg_date', 'size', 'count', 'taxable_price', 'taxable_amount', 'final_rate'];

export function PrintColumnSettings() {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  const isModern = useInvoiceTheme().family !== 'v8';
  const switches = (...names: ColumnSwitch[]) =>
    names.map((name) => (
      <SwitchRow key={name} setting={`print_show_${name}`} disabled={isModern && NUMBERED_ONLY.includes(name)} />
    ));
  return (
    <>
      {isModern && (
        <Alert id="settings-item-table-v8-only" severity="info" sx={{ mb: 1 }}>
          {labelOf('settings-item-table-v8-only')}
        </Alert>
      )}
      <SettingGroup title={t('page.print.itemColumns')} help={t('page.print.itemColumnsHelp')}>
        {switches('si_no', 'item_code', 'hsn')}
      </SettingGroup>
      <SettingGroup title={t('page.print.moreColumns')}>
        {switches('batch', 'expiry', 'mfg_date', 'mrp', 'size', 'count', 'serial_no', 'item_desc', 'tracking_serials')}
      </SettingGroup>
      <SettingGroup title={t('page.print.amountColumns')}>
        {switches('qty', 'free_qty', 'unit', 'rate', 'discount', 'discount_pct', 'taxable_price')}
        {switches('tax', 'tax_pct', 'taxable_amount', 'final_rate', 'total_amount')}
      </SettingGroup>
      <SettingGroup id="settings-item-table-layout" title={labelOf('settings-item-table-layout')}>
        <ItemTableLayoutSettings disabled={isModern} />
      </SettingGroup>
    </>
  );
}
