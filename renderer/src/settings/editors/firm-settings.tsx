import Chip from '@mui/material/Chip';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { ConfirmModal } from '@renderer/foundation/lists/confirm-modal';
import { type RowAction, RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { readFirms } from '@renderer/foundation/settings/firms';
import type { Firm } from '@shared/ipc/operations/settings';
import { Queries } from '@shared/settings/keys';
import { Country } from '@shared/vocabulary/countries';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useMayChange, useMayChangeFirm } from '../model/page-right';
import { useCountryCode } from '../model/use-settings';
import { AddBar } from '../rows/record-table';
import { FirmDialog } from './firm-dialog';

interface FirmSettingsProps {
  defaultId: number;
  onMakeDefault: (firmId: number) => void;
}

const CHECKS = { delete: { resource: 'COMPANY', action: 'delete' } } as const;

const idOf = ({ firmId }: Firm) => firmId;

export function FirmSettings({ defaultId, onMakeDefault }: FirmSettingsProps) {
  const { t } = useTranslation('settings');
  const { rows: firms, loading, error, reload } = useRows(readFirms, t('firm.loadFailed'));
  const taxLabel = t(`parties:form.taxLabel.${Country.isCountryIndia(useCountryCode()) ? 'gstin' : 'strn'}`);
  const [edited, setEdited] = useState<{ firm?: Firm }>();
  const [doomed, setDoomed] = useState<Firm>();

  const mayChange = useMayChangeFirm();
  const mayMakeDefault = useMayChange(Queries.SETTING_DEFAULT_FIRM_ID);
  const mayDelete = useUrpAccess(CHECKS).allowed.delete;
  const { runFor } = useAction();
  const remove = ({ firmId }: Firm) => {
    const failed = t('firm.deleteFailed');
    setDoomed(undefined);
    return runFor(firmId, failed, async () => {
      if (accepted(await borvik.db.FIRM_DELETE(firmId)).data !== ErrorCode.SUCCESS) throw new Error(failed);
      await reload();
    });
  };

  const actionsOf = (firm: Firm): RowAction[] => [
    {
      key: 'edit',
      label: t('common:actions.edit'),
      disabled: !mayChange,
      onClick: () => setEdited({ firm }),
    },
    ...(firm.firmId === defaultId
      ? []
      : [
          {
            key: 'default',
            label: t('firm.makeDefault'),
            disabled: !mayMakeDefault,
            onClick: () => onMakeDefault(firm.firmId),
          },
        ]),
    {
      key: 'delete',
      label: t('common:actions.delete'),
      color: 'error',
      disabled: !mayDelete,
      onClick: () => setDoomed(firm),
    },
  ];
  const columns: GridColumn<Firm>[] = [
    {
      field: 'firmName',
      headerName: t('firm.name'),
      flex: 1,
      renderCell: ({ row }) => (
        <>
          <Typography noWrap variant="inherit" component="span">
            {row.firmName}
          </Typography>
          {row.firmId === defaultId && (
            <Chip color="primary" label={t('firm.default')} sx={{ flexShrink: 0, marginInlineStart: 1 }} />
          )}
        </>
      ),
    },
    { field: 'firmEmail', headerName: t('common:columns.email'), width: 180 },
    { field: 'firmPhone', headerName: t('common:columns.phone'), width: 130 },
    { field: 'firmGstinNumber', headerName: taxLabel, width: 150 },
    {
      ...actionsCol<Firm>((firm) => <RowOptionsMenu actions={() => actionsOf(firm)} />, 100),
      headerName: t('common:columns.actions'),
    },
  ];

  return (
    <>
      <AddBar label={t('firm.addBtn')} disabled={!mayChange} onAdd={() => setEdited({})} />
      <Stack sx={{ height: 300 }}>
        <BusinessDataGrid
          columns={fitToContent(columns, firms)}
          sx={NARROW_CELLS_SX}
          rows={firms}
          getRowId={idOf}
          loading={loading}
          error={error}
          onRetry={reload}
          onRowOpen={mayChange ? (firm) => setEdited({ firm }) : undefined}
          emptyTitle={t('firm.empty')}
          emptyDescription=""
        />
      </Stack>
      {edited && (
        <FirmDialog
          firm={edited.firm}
          firms={firms}
          taxLabel={taxLabel}
          onSaved={reload}
          onClose={() => setEdited(undefined)}
        />
      )}
      <ConfirmModal
        destructive
        open={Boolean(doomed)}
        title={t('firm.deleteTitle')}
        message={t('firm.deleteQuestion')}
        onConfirm={() => doomed && remove(doomed)}
        onCancel={() => setDoomed(undefined)}
      />
    </>
  );
}
