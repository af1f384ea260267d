import Sell from '@mui/icons-material/SellOutlined';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { AmountTextField } from '@renderer/foundation/forms/numeric-fields';
import { useForm } from '@renderer/foundation/forms/use-form';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { AutoSuggest } from '@renderer/foundation/lists/auto-suggest';
import { moneyCol } from '@renderer/foundation/reports/report-columns';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import type { ItemListRow } from '@shared/ipc/operations/items';
import type { PartyItemRate } from '@shared/ipc/operations/party-item-rates';
import { isWalkIn } from '@shared/parties/walk-in';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { RecordsBody, RecordsDialog } from '../records-dialog';
import { partyRateForm } from './party-rate-form';

const CHECKS = {
  saleModify: { resource: 'ITEM_SALE_PRICE', action: 'modify' },
  saleDelete: { resource: 'ITEM_SALE_PRICE', action: 'delete' },
  purchaseView: { resource: 'ITEM_PURCHASE_PRICE', action: 'view' },
  purchaseModify: { resource: 'ITEM_PURCHASE_PRICE', action: 'modify' },
} as const;

interface PartyRatesProps {
  item: ItemListRow;
  onClose: () => void;
}

interface PartyChoice {
  id: number;
  name: string;
}

const EMPTY = { party: null as PartyChoice | null, saleRate: '', purchaseRate: '' };

const idOf = ({ partyItemRateId }: PartyItemRate) => partyItemRateId;

/** A user who may not see the parties still sees the rates. */
async function readParties(): Promise<PartyChoice[]> {
  const parties = await borvik.db.GET_NAMES_LIST();
  if (!Array.isArray(parties)) return [];
  return parties.map(({ nameId, fullName }) => ({ id: nameId, name: fullName || 'Unknown Party' }));
}

/** The prices that are remembered for one item, party by party. */
export function PartyItemRatesModal({ open, item, onClose }: PartyRatesProps & { open: boolean }) {
  const { t } = useTranslation('items', { keyPrefix: 'partyRates' });
  const title = `${t('title')} ${t('subtitle', { name: item.itemName })}`;
  return (
    <RecordsDialog open={open} onClose={onClose} icon={<Sell color="primary" />} title={title}>
      <PartyRates item={item} />
    </RecordsDialog>
  );
}

function PartyRates({ item: { id: itemId, taxId } }: Pick<PartyRatesProps, 'item'>) {
  const { t } = useTranslation('items');
  const { allowed: rights } = useUrpAccess(CHECKS);
  const inUse = useFeature('party_wise_item_rate_enabled');
  const parties = useRows(readParties, t('partyRates.loadFailed'));
  const rates = useRows(
    async () => accepted(await borvik.db.PARTY_ITEM_RATES_GET({ itemId })),
    t('partyRates.loadFailed'),
    itemId,
  );
  const form = useForm({
    initial: EMPTY,
    validate: ({ saleRate, purchaseRate }) =>
      partyRateForm(saleRate, purchaseRate) ? null : t('common:errors.invalidValue'),
  });
  const { party, saleRate, purchaseRate } = form.values;
  const choices = useMemo(() => parties.rows.filter(({ name }) => !isWalkIn(name)), [parties.rows]);
  const save = () =>
    form.save(t('partyRates.saveFailed'), async ({ party, saleRate, purchaseRate }) => {
      const prices = partyRateForm(saleRate, purchaseRate);
      accepted(await borvik.db.PARTY_ITEM_RATE_SAVE({ partyId: party!.id, itemId, ...prices }));
      form.reset(EMPTY);
    });

  const remove = useMemo(
    () => ({
      label: t('partyRates.deleteRate'),
      failed: t('partyRates.deleteFailed'),
      send: (rateId: number) => borvik.db.PARTY_ITEM_RATE_DELETE(rateId),
    }),
    [t],
  );
  const columns = useMemo((): GridColumn<PartyItemRate>[] => {
    const names = new Map<number | null, string>(parties.rows.map(({ id, name }) => [id, name]));
    const valueGetter = (price: number | null) => price ?? 0;
    const purchase = moneyCol('partyItemRatePurchasePrice', t('partyRates.columns.purchaseRate'), {
      valueGetter,
      width: 160,
    });
    return [
      {
        field: 'party',
        headerName: t('partyRates.columns.party'),
        flex: 1,
        minWidth: 140,
        valueGetter: (_value, { partyItemRatePartyId: id }) => names.get(id) ?? t('partyRates.unknownParty', { id }),
      },
      moneyCol('partyItemRateSalePrice', t('partyRates.columns.saleRate'), {
        valueGetter,
        renderCell: ({ formattedValue }) => (
          <Typography variant="inherit" sx={{ fontWeight: 'fontWeightBold', color: 'primary.700' }}>
            {formattedValue}
          </Typography>
        ),
      }),
      ...(rights.purchaseView ? [purchase] : []),
    ];
  }, [t, parties.rows, rights.purchaseView]);

  // Also for an item whose own price holds its tax.
  const hint = taxId ? t('partyRates.beforeTax') : undefined;
  const rateField = (name: 'saleRate' | 'purchaseRate') => {
    const field = form.figure(name);
    const label = t(`partyRates.${name}`);
    return <AmountTextField label={label} {...field} helperText={field.helperText ?? hint} sx={{ width: 140 }} />;
  };

  return (
    <RecordsBody
      // Without the names, the rows would show numbers for a moment.
      loaded={parties.loading || parties.error ? { ...parties, rows: [] } : rates}
      idOf={idOf}
      columns={columns}
      emptyText={t('partyRates.noRates')}
      notice={!inUse && <Alert severity="info">{t('partyRates.settingOff')}</Alert>}
      form={form}
      add={{
        label: t('partyRates.setRateBtn'),
        disabled: !party || !(saleRate || purchaseRate),
        run: save,
      }}
      remove={rights.saleDelete ? remove : undefined}
    >
      <Box sx={{ flex: '1 1 220px' }}>
        <AutoSuggest
          autoFocus
          label={t('partyRates.selectParty')}
          placeholder={t('partyRates.searchParty')}
          options={choices}
          getOptionLabel={({ name }) => name}
          value={choices.find(({ id }) => id === party?.id) ?? null}
          onChange={(party) => form.change({ party })}
        />
      </Box>
      {rights.saleModify && rateField('saleRate')}
      {rights.purchaseModify && rateField('purchaseRate')}
    </RecordsBody>
  );
}
