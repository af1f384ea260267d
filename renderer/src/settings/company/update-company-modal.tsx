import BusinessOutlined from '@mui/icons-material/BusinessOutlined';
import Chip from '@mui/material/Chip';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Tooltip from '@mui/material/Tooltip';
import { borvik } from '@renderer/bridge';
import { useForm } from '@renderer/foundation/forms/use-form';
import { accepted } from '@renderer/foundation/requests/failures';
import { getCountryCode } from '@renderer/foundation/settings/business-country';
import { announceCurrencyChange } from '@renderer/foundation/settings/currency-symbol';
import { saveSettings } from '@renderer/foundation/settings/save-settings';
import { getSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import type { Firm } from '@shared/ipc/operations/settings';
import { Country } from '@shared/vocabulary/countries';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useTranslation } from 'react-i18next';
import { useMayChangeFirm } from '../model/page-right';
import { countryRowsFor } from '../model/page-values';
import { choiceItems } from '../rows/choice-row';
import { FormDialog } from '../rows/form-dialog';
import { CompanyDetailsForm, companyDetailsFromFirm } from './company-details-form';
import { companyCountryOptions, withFlag } from './countries';

/** The firm's details and the country of the business, from the header of the navigation. */
export function UpdateCompanyModal({ firmData, onClose }: { firmData: Firm; onClose: () => void }) {
  const { t } = useTranslation('settings');
  const form = useForm({
    initial: () => ({ ...companyDetailsFromFirm(firmData), country: getCountryCode() }),
    validate: ({ firmName }) => (firmName.trim() ? null : t('company.nameRequired')),
  });
  const { countryCode, countryName } =
    Country.getCountryFromCountryCode(form.values.country) ?? Country.getDefaultCountry();
  const mayChange = useMayChangeFirm();
  const failed = t('company.failed');

  const save = () =>
    form.save(failed, async ({ country, firmInvoicePrefix: _readOnly, ...details }) => {
      if (country !== getCountryCode()) {
        accepted(await saveSettings(countryRowsFor(country, getSettingsSnapshot())));
        announceCurrencyChange();
      }
      const { data } = accepted(
        await borvik.db.FIRM_UPDATE(firmData.firmId, { ...details, firmGstin: details.firmGstinNumber }),
      );
      if (data !== ErrorCode.SUCCESS) throw new Error(failed);
      onClose();
    });

  return (
    <FormDialog
      size="form-m"
      title={
        <Stack component="span" direction="row" sx={{ alignItems: 'center', gap: 1 }}>
          <BusinessOutlined color="primary" />
          {t('company.title')}
          <Tooltip describeChild title={t('company.countryTip', { country: countryName })}>
            <Chip component="span" label={withFlag(countryCode, countryCode)} sx={{ marginInlineStart: 'auto' }} />
          </Tooltip>
        </Stack>
      }
      form={form}
      saveLabel={t(form.saving ? 'common:actions.saving' : 'company.save')}
      saveDisabled={!mayChange}
      onSave={save}
      onClose={onClose}
    >
      <div>
        <CompanyDetailsForm
          variant="stacked"
          details={form.values}
          countryCode={countryCode}
          onChange={(field, text) => form.change({ [field]: text })}
          countryPicker={
            <TextField {...form.field('country')} select value={countryCode} label={t('page.labels.settings-country')}>
              {choiceItems(companyCountryOptions)}
            </TextField>
          }
        />
      </div>
    </FormDialog>
  );
}
