import { SettingGroup } from '../rows/setting-group';
import { SwitchRows } from '../rows/switch-row';

const SWITCHES = [
  'estimate_enabled',
  'order_form_enabled',
  'delivery_challan_enabled',
  'delivery_challan_return_enabled',
  'print_amounts_in_delivery_challan',
  'other_income_enabled',
  'credit_note_enabled',
  'debit_note_enabled',
] as const;

export function OtherTransactionsSection() {
  return (
    <SettingGroup>
      <SwitchRows settings={SWITCHES} />
    </SettingGroup>
  );
}
