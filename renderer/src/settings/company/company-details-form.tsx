import Box from '@mui/material/Box';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { atMost } from '@renderer/foundation/forms/at-most';
import { FIELD_FULL_ROW } from '@renderer/foundation/forms/forms';
import type { Firm } from '@shared/ipc/operations/settings';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { TAX_NUMBER_MAX_LENGTH } from '../model/firm-fields';
import { SettingGroup } from '../rows/setting-group';
import { SettingRow } from '../rows/setting-row';
import { useHeldText } from '../rows/use-held-text';

/** The fields of each group, with the element ids that the search of the settings knows them by. */
const COMPANY_FIELD_GROUPS = {
  general: {
    firmName: 'settings-business-name',
    firmPhone: 'settings-business-phone',
    firmEmail: 'settings-business-email',
    firmAddress: 'settings-business-address',
  },
  tax: {
    firmGstinNumber: 'settings-business-tax-id',
    firmTinNumber: 'settings-business-national-id',
    firmState: 'settings-state',
    firmInvoicePrefix: 'settings-business-invoice-prefix',
  },
  bank: {
    firmBankName: 'settings-business-bank-name',
    firmBankAccountNumber: 'settings-business-bank-account',
    firmBankIfscCode: 'settings-business-bank-code',
  },
} as const;

type Groups = typeof COMPANY_FIELD_GROUPS;
export type CompanyField = { [Group in keyof Groups]: keyof Groups[Group] }[keyof Groups];
export type CompanyDetails = Record<CompanyField, string>;

const FIELDS = Object.values(COMPANY_FIELD_GROUPS).flatMap(Object.keys) as CompanyField[];

export const companyDetailsFromFirm = (firm: Firm | undefined): CompanyDetails =>
  Object.fromEntries(FIELDS.map((field) => [field, firm?.[field] ?? ''])) as CompanyDetails;

interface CompanyDetailsFormProps {
  /** Labelled fields in two columns for a dialog, or the rows of the settings page. */
  variant: 'stacked' | 'rows';
  details: CompanyDetails;
  /** Decides what the tax fields are called. */
  countryCode: string;
  nameError?: string;
  disabled?: boolean;
  /** Stands last among the general fields. */
  countryPicker?: ReactNode;
  onChange: (field: CompanyField, text: string) => void;
}

/** Room for a long name or an IBAN. */
const WIDE_CONTROL = 300;
const GRID_SX = { display: 'grid', gridTemplateColumns: { xs: '1fr', sm: '1fr 1fr' }, gap: 2, pt: 1 } as const;

export function CompanyDetailsForm({ countryPicker, ...form }: CompanyDetailsFormProps) {
  const { t } = useTranslation('settings');
  return Object.entries(COMPANY_FIELD_GROUPS).map(([group, fields]) => (
    <SettingGroup key={group} title={t(`company.groups.${group}`)}>
      <Box sx={form.variant === 'stacked' ? GRID_SX : undefined}>
        {Object.entries<string>(fields).map(([field, id]) => (
          <DetailField key={field} {...form} field={field as CompanyField} id={id} />
        ))}
        {group === 'general' && countryPicker}
      </Box>
    </SettingGroup>
  ));
}

function DetailField({
  variant,
  details,
  countryCode,
  nameError,
  disabled,
  onChange,
  field,
  id,
}: CompanyDetailsFormProps & { field: CompanyField; id: string }) {
  const { t } = useTranslation('settings');
  const label = t(`company.fields.${field}`, { context: countryCode });
  const isName = field === 'firmName';
  const isAddress = field === 'firmAddress';
  const isPrefix = field === 'firmInvoicePrefix';
  const isTaxNumber = field === 'firmGstinNumber' || field === 'firmTinNumber';
  const help = isPrefix && t('company.prefixHelp');
  const error = isName && nameError;
  const longest = isTaxNumber ? TAX_NUMBER_MAX_LENGTH : undefined;
  const input: TextFieldProps = {
    fullWidth: true,
    disabled,
    multiline: isAddress,
    ...useHeldText(details[field], longest, (text) => onChange(field, text)),
    error: Boolean(error),
    ...atMost(longest, { input: { readOnly: isPrefix } }),
  };
  return variant === 'rows' ? (
    <SettingRow
      disabled={disabled}
      label={label}
      htmlFor={id}
      help={help}
      stacked={isAddress}
      controlWidth={WIDE_CONTROL}
    >
      <TextField {...input} id={id} minRows={2} helperText={error} />
    </SettingRow>
  ) : (
    <TextField
      {...input}
      label={label}
      required={isName}
      autoFocus={isName}
      minRows={3}
      helperText={error || help}
      sx={isAddress ? FIELD_FULL_ROW : undefined}
    />
  );
}
