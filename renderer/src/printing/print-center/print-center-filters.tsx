/*
 * Holds the filter controls of a transaction list and works out which types they may offer.
 * PrintCenterFilters keeps no filter values itself: it shows those it is given and reports each
 * edit as a partial change. It loads the firms and parties on its own, but the types come from the
 * owner, who gets them from useOfferedTypes.
 */
import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { AutoSuggest } from '@renderer/foundation/lists/auto-suggest';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { type AccessCheck, useUrpAccess } from '@renderer/foundation/rights/access';
import { loadFirms } from '@renderer/foundation/settings/firms';
import { fieldWidth } from '@renderer/theme/tokens';
import { ymd } from '@shared/format/days';
import { TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';
import { PRINT_CENTER_FILTER_TYPES, PRINT_CENTER_TXN_TYPES } from '@shared/printing/print-selection';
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

/**
 * The range ends today, not at the end of the month: 17 March gives 1 March to 17 March. The
 * default is evaluated at each call, so a call after midnight uses the new day.
 */
export const thisMonthRange = (today = new Date()): Pick<Filters, 'fromDate' | 'toDate'> => ({
  fromDate: ymd(new Date(today.getFullYear(), today.getMonth(), 1)),
  toDate: ymd(today),
});

/**
 * A party without a name gets an empty label, because the label has to be a string.
 */
const loadParties = async () =>
  accepted(await borvik.db.PARTIES_GET_LIST()).map(({ id, name, code }) => ({ id, label: name ?? '', code }));

interface Option {
  value: number;
  label: string;
}

/**
 * One view check for each filter type, built once when the module loads. The "!" only silences the
 * type checker, so a type added to PRINT_CENTER_FILTER_TYPES needs its entry in
 * TXN_TYPE_URP_RESOURCE as well.
 */
const VIEW_CHECKS: Readonly<Record<number, AccessCheck>> = Object.fromEntries(
  PRINT_CENTER_FILTER_TYPES.map((type) => [type, { resource: TXN_TYPE_URP_RESOURCE.get(type)!, action: 'view' }]),
);

/**
 * The types that the user may list, with all of them together as the first; nothing until his rights are known. All of
 * them can only be listed by someone who may see each.
 */
export function useOfferedTypes(): readonly Option[] {
  const { t } = useTranslation('printing', { keyPrefix: 'center' });
  const { ready, allowed } = useUrpAccess(VIEW_CHECKS);
  if (!ready) return [];
  const types = TxnTypeConstant.getPrintCenterFilterOptions().filter(({ value }) => allowed[value]);
  // A single type without the right removes the "all" entry. The first allowed type then leads the
  // list, and the page falls back on the first entry when its chosen type is not offered.
  const hasAll = PRINT_CENTER_TXN_TYPES.every((type) => allowed[type]);
  return hasAll ? [{ value: 0, label: t('allTransactions') }, ...types] : types;
}

export function PrintCenterFilters({
  filters,
  types,
  onChange,
}: {
  filters: Filters;
  types: readonly Option[];
  /**
   * Gets only the fields that changed; the owner merges them into the rest.
   */
  onChange: (change: Partial<Filters>) => void;
}) {
  const { t } = useTranslation('printing', { keyPrefix: 'center' });
  const { rows: firms } = useRows(loadFirms, '');
  // A nameId that is not among these rows shows as an empty party field, while the filter itself
  // keeps the id. Clearing the field reports 0.
  const { rows: parties } = useRows(loadParties, '');

  // The picker works with strings and the filters with numbers, so values are converted both ways:
  // firm 12 is shown as '12' and comes back as 12, and '0' comes back as 0, which stands for all.
  // The field name becomes the key of the change, so the other filters stay as they are.
  const choice = (field: 'firmId' | 'txnType', options: readonly Option[]) => ({
    value: String(filters[field]),
    options: options.map(({ value, label }) => ({ value: String(value), label })),
    onChange: (value: string) => onChange({ [field]: Number(value) }),
  });

  return (
    <>
      <FilterSelect
        label={t('firm')}
        {...choice('firmId', [
          { value: 0, label: t('allFirms') },
          ...firms.map(({ firmId, firmName }) => ({ value: firmId, label: firmName })),
        ])}
      />
      <FilterSelect label={t('transactions')} {...choice('txnType', types)} />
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
