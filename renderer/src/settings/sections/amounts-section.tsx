import { ConfirmModal } from '@renderer/foundation/lists/confirm-modal';
import { Queries } from '@shared/settings/keys';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isFeature } from '../model/page-values';
import { useSettingsModel, useSwitch } from '../model/use-settings';
import { ChoiceRow, choicesOf } from '../rows/choice-row';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow, SwitchRows } from '../rows/switch-row';

/** To the nearest, down and up. */
const ROUND_OFF_TYPES = ['1', '2', '3'];
const ROUND_OFF_UPTO = ['1', '10', '50', '100', '1000'];

export function AmountsSection() {
  const { t } = useTranslation('settings');
  const { get, handleSwitchChange } = useSettingsModel();
  const roundsOff = useSwitch('round_off_enabled');
  const [asking, setAsking] = useState(false);

  function onTransactionTaxChange(on: boolean): void {
    const taxesItems = (['gst_enabled', 'item_wise_tax_enabled'] as const).every((key) => isFeature(get().values, key));
    if (on && taxesItems) setAsking(true);
    else handleSwitchChange('transaction_tax_enabled', on);
  }

  return (
    <SettingGroup>
      <SwitchRow setting="enable_previous_balance" help={t('page.amounts.previousBalanceHelp')} />
      <ChoiceRow
        id="settings-amount-decimals"
        setting={Queries.SETTING_AMOUNT_DECIMAL}
        fallback="2"
        choices={choicesOf(['1', '2', '3', '4', '5'], (places) => `${places} (${(0).toFixed(Number(places))})`)}
      />
      <SwitchRow setting="transaction_tax_enabled" onChange={onTransactionTaxChange} />
      <SwitchRows settings={['transaction_discount_enabled', 'round_off_enabled']} />
      {roundsOff && (
        <>
          <ChoiceRow
            indent
            id="settings-round-off-type"
            setting={Queries.SETTING_ROUND_OFF_TYPE}
            fallback="1"
            choices={choicesOf(ROUND_OFF_TYPES, (kind) => t(`page.amounts.roundOff.${kind}`))}
          />
          <ChoiceRow
            indent
            id="settings-round-off-upto"
            setting={Queries.SETTING_ROUND_OFF_UPTO}
            fallback="1"
            choices={choicesOf(ROUND_OFF_UPTO)}
          />
        </>
      )}
      <ConfirmModal
        open={asking}
        message={t('page.amounts.taxOnTax')}
        onCancel={() => setAsking(false)}
        onConfirm={() => {
          setAsking(false);
          handleSwitchChange('transaction_tax_enabled', true);
        }}
      />
    </SettingGroup>
  );
}
