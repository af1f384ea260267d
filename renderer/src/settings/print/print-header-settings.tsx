import { settingControlId } from '@renderer/foundation/settings/control-ids';
import { txnPrintKind } from '@shared/printing/document-kinds';
import { gstOn, tinText } from '@shared/printing/text-settings';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useTranslation } from 'react-i18next';
import { usePrintValue, useSwitch } from '../model/use-settings';
import { useControlLabel } from '../rows/control-label';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow, SwitchRows } from '../rows/switch-row';
import { TextRow } from '../rows/text-row';

const TITLE_MAX_LENGTH = 50;

/** The kinds of document whose title can be renamed, by the names of their labels. */
const CUSTOM_TXN_NAMES = {
  sale: TxnTypeConstant.TXN_TYPE_SALE,
  purchase: TxnTypeConstant.TXN_TYPE_PURCHASE,
  paymentIn: TxnTypeConstant.TXN_TYPE_CASHIN,
  paymentOut: TxnTypeConstant.TXN_TYPE_CASHOUT,
  expense: TxnTypeConstant.TXN_TYPE_EXPENSE,
  otherIncome: TxnTypeConstant.TXN_TYPE_OTHER_INCOME,
  saleOrder: TxnTypeConstant.TXN_TYPE_SALE_ORDER,
  purchaseOrder: TxnTypeConstant.TXN_TYPE_PURCHASE_ORDER,
  estimate: TxnTypeConstant.TXN_TYPE_ESTIMATE,
  deliveryChallan: TxnTypeConstant.TXN_TYPE_DELIVERY_CHALLAN,
  creditNote: TxnTypeConstant.TXN_TYPE_SALE_RETURN,
  debitNote: TxnTypeConstant.TXN_TYPE_PURCHASE_RETURN,
};

export const COMPANY_SWITCHES = [
  'print_company_name',
  'print_company_address',
  'print_company_email',
  'print_company_phone',
] as const;

export function PrintHeaderSettings() {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  const taxNumberName = usePrintValue((get) => (gstOn(get) ? 'STRN' : tinText(get)));
  const hasTaxInvoice = useSwitch('tax_invoice_enabled');
  const titleRow = (name: string, setting: string, placeholder: string) => (
    <TextRow
      key={name}
      id={settingControlId(setting)}
      label={t(`page.customNames.${name}`)}
      setting={setting}
      placeholder={placeholder}
      maxLength={TITLE_MAX_LENGTH}
    />
  );
  return (
    <>
      <SettingGroup id="settings-company-header" title={labelOf('settings-company-header')}>
        <SwitchRows settings={COMPANY_SWITCHES} />
        <SwitchRow setting="print_company_tin" label={t('page.print.tinOnSale', { label: taxNumberName })} />
      </SettingGroup>
      <SettingGroup id="settings-custom-txn-names" title={labelOf('settings-custom-txn-names')}>
        {Object.entries(CUSTOM_TXN_NAMES).map(([name, txnType]) => {
          const { customNameKey, heading } = txnPrintKind(txnType)!;
          return titleRow(name, customNameKey, heading ?? t('page.print.saleTitle'));
        })}
        {hasTaxInvoice &&
          titleRow('taxSaleInvoice', Queries.SETTING_CUSTOM_NAME_FOR_TAX_INVOICE, t('page.print.taxInvoiceTitle'))}
      </SettingGroup>
      <SettingGroup title={t('page.print.copyTitles')}>
        <SwitchRows settings={['print_bill_of_supply_non_tax', 'print_copy_titles_enabled']} />
      </SettingGroup>
    </>
  );
}
