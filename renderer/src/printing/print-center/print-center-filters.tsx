import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { toYmd } from '@renderer/foundation/dates/day-keys';
import { AutoSuggest } from '@renderer/foundation/lists/auto-suggest';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { loadFirms } from '@renderer/foundation/settings/firms';
import { fieldWidth } from '@renderer/theme/tokens';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useTranslation } from 'react-i18next';

/** An empty day is no limit; an id or type of 0 stands for all. */
export interface Filters {
  fromDate: string;
  toDate: string;
  firmId: number;
  txnType: number;
  nameId: number;
}

export const thisMonthRange = (today = new Date()): Pick<Filters, 'fromDate' | 'toDate'> => ({
  fromDate: toYmd(new Date(today.getFullYear(), today.getMonth(), 1)),
  toDate: toYmd(today),
});

const loadParties = async () =>
  accepted(await borvik.db.PARTIES_GET_LIST()).map(({ id, name, code }) => ({ id, label: name ?? '', code }));

export function PrintCenterFilters({
  filters,
  onChange,
}: {
  filters: Filters;
  onChange: (change: Partial<Filters>) => void;
}) {
  const { t } = useTranslation('printing', { keyPrefix: 'center' });
  const { rows: firms } = useRows(loadFirms, '');
  const { rows: parties } = useRows(loadParties, '');

  const choice = (field: 'firmId' | 'txnType', all: string, options: { value: number; label: string }[]) => ({
    value: String(filters[field]),
    options: [{ value: 0, label: all }, ...options].map(({ value, label }) => ({ value: String(value), label })),
    onChange: (value: string) => onChange({ [field]: Number(value) }),
  });

  return (
    <>
      <FilterSelect
        label={t('firm')}
        {...choice(
          'firmId',
          t('allFirms'),
          firms.map(({ firmId, firmName }) => ({ value: firmId, label: firmName })),
        )}
      />
      <FilterSelect
        label={t('transactions')}
        {...choice('txnType', t('allTransactions'), TxnTypeConstant.getPrintCenterFilterOptions())}
      />
      {(['fromDate', 'toDate'] as const).map((field) => (
        <Box key={field} sx={{ width: 184 }}>
          <AppDateInput
            label={t(field)}
            clearable
            fullWidth
            value={filters[field]}
            onChange={(day) => onChange({ [field]: day })}
          />
        </Box>
      ))}
      <Box sx={{ width: fieldWidth.lg }}>
        <AutoSuggest
          label={t('party')}
          placeholder={t('selectParty')}
          options={parties}
          value={parties.find(({ id }) => id === filters.nameId) ?? null}
          onChange={(party) => onChange({ nameId: party?.id ?? 0 })}
          getOptionLabel={({ label }) => label}
          getOptionCode={({ code }) => code}
          renderOptionContent={({ label, code }) => (
            <span>
              {label}{' '}
              <Typography variant="caption" color="textSecondary">
                {code}
              </Typography>
            </span>
          )}
        />
      </Box>
    </>
  );
}
