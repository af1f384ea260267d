import type { FeatureName } from './feature-switches';
import { Queries, type SettingKey } from './keys';

type Switches = Partial<Record<FeatureName | SettingKey, '0' | '1'>>;

/** The rows that change together with the GST switch. */
const gstSwitchSettings = (on: boolean): Record<string, '0' | '1'> =>
  on
    ? ({
        hsn_sac_enabled: '1',
        item_wise_tax_enabled: '1',
        tin_number_enabled: '1',
        print_company_tin: '1',
        [Queries.SETTING_ENABLE_PLACE_OF_SUPPLY]: '1',
      } satisfies Switches)
    : ({
        hsn_sac_enabled: '0',
        [Queries.SETTING_ENABLE_PLACE_OF_SUPPLY]: '0',
        additional_cess_enabled: '0',
        is_rcm_enabled: '0',
        eway_bill_enabled: '0',
        is_composition_scheme: '0',
      } satisfies Switches);

export const gstSwitchPatch = (on: boolean): Record<string, '0' | '1'> => ({
  gst_enabled: on ? '1' : '0',
  ...gstSwitchSettings(on),
});
