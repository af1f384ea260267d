/*
 * Describes the columns of the unit list: the two names, whether a unit is built in or custom, how
 * many items use it, and a menu for each row. The user's rights and the kind of unit decide what
 * the menu offers. A click only hands the unit to the caller, which does the editing or deleting.
 */
import Delete from '@mui/icons-material/DeleteOutlined';
import Edit from '@mui/icons-material/EditOutlined';
import Chip from '@mui/material/Chip';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { menuColumn } from '@renderer/foundation/lists/row-options-menu';
import type { ItemUnitListRow } from '@shared/ipc/operations/items';
import type { TFunction } from 'i18next';
import type { ItemRights } from '../item-list-checks';

interface UnitColumnsContext {
  t: TFunction<'items'>;
  rights: ItemRights;
  onEdit: (unit: ItemUnitListRow) => void;
  onDelete: (unit: ItemUnitListRow) => void;
}

/**
 * Labels and rights are fixed at the call, so the columns have to be built again when the language
 * or the rights change.
 */
export function unitColumns({ t, rights, onEdit, onDelete }: UnitColumnsContext): GridColumn<ItemUnitListRow>[] {
  return [
    { field: 'unitName', headerName: t('units.columns.fullName'), flex: 1, minWidth: 130 },
    { field: 'shortName', headerName: t('units.columns.shortName'), width: 130 },
    {
      field: 'isCustom',
      headerName: t('units.columns.type'),
      width: 100,
      renderCell: ({ row: { isCustom } }) => (
        <Chip
          variant="outlined"
          color={isCustom ? 'primary' : 'default'}
          label={t(isCustom ? 'units.custom' : 'units.builtIn')}
        />
      ),
    },
    { field: 'itemsCount', headerName: t('units.columns.items'), type: 'number', width: 90, disableColumnMenu: true },
    menuColumn((unit) => [
      rights.unitModify && {
        key: 'edit',
        label: t('units.actions.edit'),
        icon: <Edit />,
        // Needs only the right to modify, so built-in units can be edited too.
        onClick: () => onEdit(unit),
      },
      rights.unitDelete &&
        unit.isCustom && {
          key: 'delete',
          label: t('units.actions.delete'),
          icon: <Delete />,
          color: 'error',
          // A built-in unit is not offered for deletion, even to a user who has the right.
          onClick: () => onDelete(unit),
        },
    ]),
  ];
}
