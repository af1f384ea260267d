import { useRows } from '@renderer/foundation/requests/use-loaded';
import { readIfAllowed } from '@renderer/foundation/rights/access';
import { ItemType } from '@shared/items/item-types';
import { Queries } from '@shared/settings/keys';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchExtraCharges } from '../editors/extra-charges-settings';
import { isFeature, type PageValues, switchText } from '../model/page-values';
import { usePageState, useSettingsModel, useSwitch } from '../model/use-settings';
import { TxnPasscodeDialog } from '../passcodes/txn-passcode-dialog';
import type { TxnPasscodeMode } from '../passcodes/txn-passcode-form';
import { RowButton } from '../rows/row-button';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow, SwitchRows } from '../rows/switch-row';

const EXCLUSIVE = String(ItemType.ITEM_TXN_TAX_EXCLUSIVE);

export function TransactionFormSection() {
  const { t } = useTranslation('settings');
  const { change } = useSettingsModel();
  const hasTaxInvoice = usePageState(
    ({ values, hadTaxInvoice }) => hadTaxInvoice || isFeature(values, 'tax_invoice_enabled'),
  );
  const hasTime = useSwitch('txn_time_enabled');
  const hasEwayBill = useSwitch('eway_bill_enabled');
  return (
    <>
      <SettingGroup title={t('page.transactions.header')}>
        {hasTaxInvoice && <SwitchRow setting="tax_invoice_enabled" />}
        <SwitchRows settings={['txn_ref_no_enabled', 'txn_time_enabled']} />
        {hasTime && <SwitchRow indent setting="print_txn_time_enabled" />}
        <SwitchRow
          setting="default_cash_sale_enabled"
          onChange={(on) => change({ default_cash_sale_enabled: switchText(on), direct_barcode_scan_enabled: '0' })}
        />
        <SwitchRows settings={['display_name_enabled', 'po_details_enabled']} />
      </SettingGroup>
      <SettingGroup title={t('page.transactions.items')}>
        <SwitchRow
          setting="inclusive_exclusive_tax_enabled"
          onChange={(on) =>
            change({
              inclusive_exclusive_tax_enabled: switchText(on),
              [Queries.SETTING_INCLUSIVE_TAX_ON_INWARD_TXN]: EXCLUSIVE,
              [Queries.SETTING_INCLUSIVE_TAX_ON_OUTWARD_TXN]: EXCLUSIVE,
            })
          }
        />
        <SwitchRows
          settings={[
            'show_purchase_price_in_picker',
            'last_five_sale_price_enabled',
            'free_qty_enabled',
            'item_count_enabled',
          ]}
        />
      </SettingGroup>
      <SettingGroup title={t('page.transactions.more')}>
        <SwitchRows settings={['quick_entry_enabled', 'disable_invoice_preview']} />
        <TxnPasscodeRows />
        <SwitchRows settings={['discount_in_payments_enabled', 'bill_to_bill_enabled', 'auto_link_payment']} />
        <AdditionalChargeRows />
      </SettingGroup>
      <SettingGroup title={t('page.transactions.logistics')}>
        <SwitchRow setting="eway_bill_enabled" />
        {hasEwayBill && <SwitchRow indent setting="generate_eway_bill_enabled" />}
        <SwitchRow setting="vehicle_no_enabled" />
      </SettingGroup>
    </>
  );
}

/** The switch writes nothing: it follows what the core has stored. */
function TxnPasscodeRows() {
  const { t } = useTranslation('settings');
  const isOn = useSwitch('txn_passcode_enabled');
  const [mode, setMode] = useState<TxnPasscodeMode>();
  return (
    <>
      <SwitchRow setting="txn_passcode_enabled" onChange={(on) => setMode(on ? 'set' : 'clear')} />
      {isOn && (
        <RowButton setting="txn_passcode_enabled" onClick={() => setMode('change')}>
          {t('page.txnPasscode.changeButton')}
        </RowButton>
      )}
      {mode && <TxnPasscodeDialog mode={mode} onClose={() => setMode(undefined)} />}
    </>
  );
}

const ANY_CHARGE = 'additional_charges_enabled';
const CHARGES = ([1, 2, 3] as const).map((id) => ({ id, key: `additional_charge_${id}_enabled` as const }));

/** The first switch is on exactly while one of the three is. */
function AdditionalChargeRows() {
  const { get, change } = useSettingsModel();
  const isAnyOn = useSwitch(ANY_CHARGE);
  const { rows: names } = useRows(
    async () => (await readIfAllowed('TRANSACTION_SETTINGS', fetchExtraCharges)) ?? [],
    '',
  );
  const anyIn = (values: PageValues) => CHARGES.some(({ key }) => isFeature(values, key));

  function onAdditionalChargesChange(on: boolean): void {
    const following = on && anyIn(get().values) ? [] : CHARGES;
    change(Object.fromEntries([ANY_CHARGE, ...following.map(({ key }) => key)].map((key) => [key, switchText(on)])));
  }

  function onAdditionalChargeChange(key: string, on: boolean): void {
    const own = { [key]: switchText(on) };
    change({ ...own, [ANY_CHARGE]: switchText(anyIn({ ...get().values, ...own })) });
  }

  return (
    <>
      <SwitchRow setting={ANY_CHARGE} onChange={onAdditionalChargesChange} />
      {isAnyOn &&
        CHARGES.map(({ id, key }) => (
          <SwitchRow
            key={key}
            indent
            setting={key}
            label={names.find(({ extraChargesId }) => extraChargesId === id)?.extraChargesName || undefined}
            onChange={(on) => onAdditionalChargeChange(key, on)}
          />
        ))}
    </>
  );
}
