import Button from '@mui/material/Button';
import { AMOUNT_IN_WORDS_FORMATS } from '@shared/printing/amount-in-words';
import { DEFAULT_TERMS_TEXT, TERMS_BY_TYPE, termsFor } from '@shared/printing/terms';
import { Queries } from '@shared/settings/keys';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { usePrintValue, useSwitch } from '../model/use-settings';
import { ChoiceRow } from '../rows/choice-row';
import { useControlLabel } from '../rows/control-label';
import { SettingGroup } from '../rows/setting-group';
import { SettingRow } from '../rows/setting-row';
import { SwitchRow, SwitchRows } from '../rows/switch-row';
import { SettingField, TextRow } from '../rows/text-row';

export const BALANCE_SWITCHES = [
  'print_show_received_amount',
  'print_show_balance_amount',
  'print_show_party_balance',
  'print_tax_details',
  'print_amount_grouping',
] as const;

export function PrintFooterSettings() {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  const navigate = useNavigate();
  const groupsAmounts = useSwitch('print_amount_grouping');
  return (
    <>
      <SettingGroup id="settings-bank-print" title={labelOf('settings-bank-print')}>
        <SettingRow stacked label={t('bankPrint.chosenOnAccount')}>
          <Button size="small" variant="outlined" onClick={() => navigate('/cash-bank/bank-accounts')}>
            {t('bankPrint.open')}
          </Button>
        </SettingRow>
        <SwitchRow setting="print_payment_mode" />
        <SwitchRow setting="print_upi_qr" help={t('bankPrint.qrIdHelp')} />
      </SettingGroup>
      <SettingGroup title={t('page.print.totals')}>
        <SwitchRows settings={['print_show_payment_status', 'print_show_total_items_count', ...BALANCE_SWITCHES]} />
        {groupsAmounts && (
          <ChoiceRow
            indent
            id="settings-amount-in-words"
            setting={Queries.SETTING_AMOUNT_IN_WORD_FORMAT}
            fallback="0"
            choices={AMOUNT_IN_WORDS_FORMATS.map(({ value, label }) => ({ value: String(value), label }))}
          />
        )}
        <SwitchRow setting="print_amount_with_decimal" />
      </SettingGroup>
      <SettingGroup title={labelOf('settings-terms')}>
        <SwitchRows settings={['print_txn_description', 'print_acknowledgement', 'print_terms_enabled']} />
        <TextRow
          id="settings-terms"
          setting={Queries.SETTING_TERMS_AND_CONDITIONS}
          minRows={3}
          placeholder={DEFAULT_TERMS_TEXT}
        />
        <TextRow
          id="settings-footer-note"
          setting="print_thank_you_note"
          minRows={1}
          placeholder={t('page.print.thankYou')}
        />
      </SettingGroup>
      <SettingGroup id="settings-terms-per-type" title={labelOf('settings-terms-per-type')}>
        {TERMS_BY_TYPE.map((terms) => (
          <DocumentTerms key={terms.txnType} {...terms} />
        ))}
      </SettingGroup>
    </>
  );
}

function DocumentTerms({ txnType, switchKey, textKey, label }: (typeof TERMS_BY_TYPE)[number]) {
  const { t } = useTranslation('settings');
  const isOn = usePrintValue((get) => termsFor(get, txnType)!.on);
  return (
    <>
      <SwitchRow setting={switchKey} checked={isOn} label={t('page.print.printOn', { type: label })} />
      <SettingField
        setting={textKey}
        minRows={2}
        name={t('page.print.termsOf', { type: label })}
        placeholder={t('page.print.generalTerms')}
      />
    </>
  );
}
