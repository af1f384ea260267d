import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import { borvik } from '@renderer/bridge';
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useLast } from '@renderer/foundation/state/use-last';
import type { TaxCodeListRow } from '@shared/ipc/operations/settings';
import { TaxCodeConstants } from '@shared/vocabulary/tax-codes';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AddBar, type RecordColumn, RecordTable } from '../rows/record-table';
import { TaxGroupDialog, TaxRateDialog } from './tax-dialogs';

const CHECKS = { modify: { resource: 'TAXES_AND_GST_SETTINGS', action: 'modify' } } as const;

const isGroup = ({ type }: TaxCodeListRow) => type === TaxCodeConstants.taxGroup;

/** Where a code is used, in the order in which that is told. */
const usesOf = (code: TaxCodeListRow): string[] =>
  [code.usedInTransaction && 'transactions', code.usedInItem && 'items', code.usedInGroup && 'groups'].filter(
    (place) => place !== false,
  );

function deleteBlockOf(code: TaxCodeListRow): string | undefined {
  if (!isGroup(code) && code.rateType === TaxCodeConstants.Exempted) return 'exempted';
  return ['transactions', 'groups', 'items'].find((place) => usesOf(code).includes(place));
}

export function TaxRatesSettings() {
  const { t } = useTranslation('settings');
  const {
    value: codes,
    error,
    reload,
  } = useLoaded(async () => accepted(await borvik.db.TAX_RATES_GET_LIST()), t('taxRates.loadFailed'));
  const rates = codes?.filter((code) => !isGroup(code));
  const [edited, setEdited] = useState<{ asGroup: boolean; code?: TaxCodeListRow }>();
  const [doomed, setDoomed] = useState<TaxCodeListRow>();
  const asked = useLast(doomed);

  const mayChange = useUrpAccess(CHECKS).allowed.modify;
  const { runFor } = useAction();
  const remove = ({ id }: TaxCodeListRow) => {
    setDoomed(undefined);
    return runFor(id, t('taxRates.deleteFailed'), async () => {
      showToast.success(accepted(await borvik.db.TAX_RATE_DELETE({ id })).data!.message);
      await reload();
    });
  };
  const onClose = () => setEdited(undefined);
  const onSaved = (message: string) => {
    showToast.success(message);
    onClose();
    void reload();
  };

  const nameOfId = (id: number) => codes?.find((code) => code.id === id)?.name ?? `#${id}`;
  const nameColumn = (head: string): RecordColumn<TaxCodeListRow> => ({ head, cell: ({ name }) => name });
  const rateColumn: RecordColumn<TaxCodeListRow> = {
    head: t('taxRates.ratePercent'),
    align: 'right',
    cell: ({ rate }) => rate,
  };
  const membersColumn: RecordColumn<TaxCodeListRow> = {
    head: t('taxRates.taxes'),
    cell: ({ memberIds }) => memberIds.map(nameOfId).join(', '),
  };
  const usesColumn: RecordColumn<TaxCodeListRow> = {
    head: t('taxRates.usedIn'),
    cell: (code) =>
      usesOf(code)
        .map((place) => t(`taxRates.uses.${place}`))
        .join(', ') || '-',
  };
  const table = {
    idOf: ({ id }: TaxCodeListRow) => id,
    nameOf: ({ name }: TaxCodeListRow) => name,
    deleteBlock: (code: TaxCodeListRow) => deleteBlockOf(code) && t(`taxRates.blocks.${deleteBlockOf(code)}`),
    onEdit: mayChange ? (code: TaxCodeListRow) => setEdited({ asGroup: isGroup(code), code }) : undefined,
    onDelete: mayChange ? setDoomed : undefined,
  };

  return (
    <>
      {error && (
        <Alert severity="error" sx={{ mb: 1 }}>
          {error}
        </Alert>
      )}
      <Box sx={{ display: 'flex', flexWrap: 'wrap', gap: 2 }}>
        <Box sx={{ flex: '1 1 300px' }}>
          <AddBar
            title={t('taxRates.rates')}
            label={t('taxRates.addRate')}
            disabled={!mayChange}
            onAdd={() => setEdited({ asGroup: false })}
          />
          <RecordTable
            {...table}
            records={rates}
            columns={[nameColumn(t('taxRates.name')), rateColumn, usesColumn]}
            empty={t('taxRates.noRates')}
          />
        </Box>
        <Box sx={{ flex: '1 1 400px' }}>
          <AddBar
            title={t('taxRates.groups')}
            label={t('taxRates.addGroup')}
            disabled={!mayChange || !rates?.length}
            onAdd={() => setEdited({ asGroup: true })}
          />
          <RecordTable
            {...table}
            records={codes?.filter(isGroup)}
            columns={[nameColumn(t('taxRates.group')), rateColumn, membersColumn, usesColumn]}
            empty={t('taxRates.noGroups')}
          />
        </Box>
      </Box>
      {edited &&
        (edited.asGroup ? (
          <TaxGroupDialog code={edited.code} rates={rates ?? []} onSaved={onSaved} onClose={onClose} />
        ) : (
          <TaxRateDialog code={edited.code} onSaved={onSaved} onClose={onClose} />
        ))}
      <ConfirmDialog
        open={Boolean(doomed)}
        severity="error"
        title={t(asked && isGroup(asked) ? 'taxRates.deleteGroup' : 'taxRates.deleteRate')}
        message={t('taxRates.deleteQuestion', { name: asked?.name })}
        confirmLabel={t('common:actions.delete')}
        onConfirm={() => doomed && remove(doomed)}
        onCancel={() => setDoomed(undefined)}
      />
    </>
  );
}
