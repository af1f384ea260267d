/*
 * Lists the users in a grid with a search field above it and a menu of actions on each row. It
 * changes no user itself: edit and delete are handed to the parent through callbacks, and opening
 * a row counts as edit. Only the search text is kept here, and it narrows the rows on the way to
 * the grid by name and contact.
 */
import DeleteOutlined from '@mui/icons-material/DeleteOutlined';
import EditOutlined from '@mui/icons-material/EditOutlined';
import Stack from '@mui/material/Stack';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { type RowAction, RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { searchRows } from '@renderer/foundation/lists/search-rows';
import { StatusText } from '@renderer/foundation/page/screens';
import type { Role, UserRow } from '@shared/ipc/operations/users';
import { PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';

interface UserListProps {
  /**
   * Users and roles may be absent, as they are before the parent has loaded them; the component
   * then works with empty lists.
   */
  users?: readonly UserRow[];
  roles?: readonly Role[];
  /**
   * Loading, error and onRetry are not used here but go straight on to the grid with the rest of
   * the props.
   */
  loading: boolean;
  error: string | null;
  onRetry: () => void;
  onEdit: (user: UserRow) => void;
  onDelete: (user: UserRow) => void;
}

/**
 * Stands outside the component, so the grid gets the same function at each render.
 */
const idOf = ({ user_id }: UserRow) => user_id;

export function UserList({ users = [], roles = [], onEdit, onDelete, ...grid }: UserListProps) {
  const { t } = useTranslation('settings');
  const [search, setSearch] = useState('');
  // A user with the primary admin role can be edited but not deleted: the entry stays in the menu,
  // disabled and with its reason.
  const actionsOf = (user: UserRow): RowAction[] => [
    { key: 'edit', label: t('users.edit'), icon: <EditOutlined />, divider: true, onClick: () => onEdit(user) },
    {
      key: 'delete',
      label: t('users.delete'),
      icon: <DeleteOutlined />,
      color: 'error',
      disabled: user.user_role_id === PRIMARY_ADMIN_ROLE_ID,
      disabledReason: t('users.adminStays'),
      onClick: () => onDelete(user),
    },
  ];
  const columns: GridColumn<UserRow>[] = [
    { field: 'user_name', headerName: t('users.name'), flex: 1.5, minWidth: 160 },
    { field: 'user_phone_or_emaill', headerName: t('users.contactInfo'), flex: 1.5, minWidth: 180 },
    {
      field: 'user_role_id',
      headerName: t('users.role'),
      width: 150,
      // The row holds only the role's id, so the name is looked up in the roles. An id that is not
      // among them, or one seen before the roles are there, shows the text for none.
      valueGetter: (id) => roles.find(({ roleId }) => roleId === id)?.roleName ?? t('page.none'),
    },
    {
      field: 'user_is_active',
      headerName: t('common:columns.status'),
      width: 130,
      // The value is a number in the row, and 0 or a missing value shows as inactive.
      renderCell: ({ value }) => (
        <StatusText
          status={value ? 'ACTIVE' : 'INACTIVE'}
          label={t(`common:status.${value ? 'active' : 'inactive'}`)}
        />
      ),
    },
    { ...actionsCol<UserRow>((user) => <RowOptionsMenu actions={() => actionsOf(user)} />, 90), align: 'center' },
  ];
  return (
    <>
      <FilterToolbar
        search={search}
        onSearchChange={setSearch}
        searchPlaceholder={t('users.search')}
        hasActiveFilters={search !== ''}
        onClearAll={() => setSearch('')}
      />
      <Stack sx={{ height: 400 }}>
        <BusinessDataGrid
          {...grid}
          gridId="user_management_list"
          columns={columns}
          rows={searchRows(users, search, (user) => [user.user_name, user.user_phone_or_emaill])}
          getRowId={idOf}
          totalCount={users.length}
          onRowOpen={onEdit}
          emptyTitle={t('users.empty')}
          emptyDescription={t('users.emptyText')}
        />
      </Stack>
    </>
  );
}
