/*
 * Shows the permissions of one role at a time and saves the edits made to them. The role list
 * feeds a picker, and the picked role's id goes to the table below, whose form loads that role's
 * lines from the core. Edits come back from the permission groups as whole lines and replace their
 * counterparts in the form, so the form holds the single copy that is drawn, counted as unsaved
 * and sent. After a save the sent lines are marked as saved, and the session is read again if the
 * signed-in user has this role.
 */
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Paper from '@mui/material/Paper';
import Stack from '@mui/material/Stack';
import Table from '@mui/material/Table';
import TableBody from '@mui/material/TableBody';
import TableCell from '@mui/material/TableCell';
import TableHead from '@mui/material/TableHead';
import TableRow from '@mui/material/TableRow';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { useForm } from '@renderer/foundation/forms/use-form';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, GENERIC_FAILURE } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { PickRow } from '../rows/choice-row';
import {
  groupPermissions,
  PERMISSION_COLUMNS,
  type PermissionRow,
  permissionsPayload,
  savedLine,
} from './permission-grid';
import { PermissionGroup } from './permission-group';
import { readRoles, roleChoices } from './roles';

export function RolePermissions() {
  const { t } = useTranslation('settings');
  const { rows: roles, error } = useRows(readRoles, t('roles.loadFailed'));
  const [chosenId, setChosenId] = useState<number>();
  // Until a role is picked the first one of the list counts as chosen, without being stored in the
  // state. With an empty list the id stays undefined and no table is drawn.
  const roleId = chosenId ?? roles[0]?.roleId;
  return (
    <div id="settings-roles">
      <PickRow
        id="settings-role"
        label={t('users.role')}
        value={String(roleId)}
        choices={roleChoices(roles)}
        onPick={(id) => setChosenId(Number(id))}
      />
      {error && <Alert severity="error">{error}</Alert>}
      {roleId && <PermissionTable roleId={roleId} />}
    </div>
  );
}

function PermissionTable({ roleId }: { roleId: number }) {
  const { t } = useTranslation('settings');
  const { user, refresh } = useUrpSession();
  // The form starts without lines and takes them from the load below, which is tied to the role's
  // id. The save button and the empty notice wait for form.loaded, so the empty start is not taken
  // for an answer.
  const form = useForm<{ lines: PermissionRow[] }, PermissionRow[]>({
    initial: { lines: [] },
    stored: {
      id: roleId,
      load: async () => accepted(await borvik.db.URP_PERMISSIONS_GET(roleId)).data ?? [],
      toValues: (lines) => ({ lines }),
      failed: t('roles.loadFailed'),
    },
    onFailure: (reason) => showToast.error(t('roles.notSaved', { reason })),
  });
  const { lines } = form.values;
  // Counts lines, not single ticks: two changed boxes in one dirty line add 1.
  const unsaved = lines.filter(({ dirty }) => dirty).length;

  const replace = (changed: readonly PermissionRow[]) =>
    form.change({
      lines: lines.map(
        (line) => changed.find((other) => other.permissionResourceId === line.permissionResourceId) ?? line,
      ),
    });
  const save = () =>
    form.save(GENERIC_FAILURE, async (values) => {
      accepted(await borvik.db.URP_PERMISSIONS_SAVE({ roleId, permissions: permissionsPayload(values.lines) }));
      showToast.success(t('roles.saved'));
      // The set compares by identity. A line that was replaced by another object while the request
      // was under way is not in it, so that later edit is not marked as saved.
      const saved = new Set(values.lines);
      // Works on the lines that the form holds now, not on those of the render in which the save
      // began.
      form.change(({ lines }) => ({ lines: lines.map((line) => (saved.has(line) ? savedLine(line) : line)) }));
      // The signed-in user's own rights may just have changed, so his session is read again; other
      // roles do not touch it.
      if (roleId === user?.roleId) await refresh();
    });

  return (
    <>
      {form.loadError && <Alert severity="error">{form.loadError}</Alert>}
      <Paper variant="outlined" sx={{ overflowX: 'auto' }}>
        <Table size="small" sx={{ '& td': { py: 0 } }}>
          <TableHead>
            <TableRow>
              <TableCell>{t('roles.module')}</TableCell>
              {PERMISSION_COLUMNS.map((column) => (
                <TableCell key={column} align="center" sx={{ width: 76 }}>
                  {t(`roles.columns.${column}`)}
                </TableCell>
              ))}
            </TableRow>
          </TableHead>
          <TableBody>
            {groupPermissions(lines).map((group) => (
              <PermissionGroup key={group.category} {...group} onChange={replace} />
            ))}
          </TableBody>
        </Table>
        {form.loaded && lines.length === 0 && <EmptyState compact title={t('roles.empty')} />}
      </Paper>
      <Stack
        direction="row"
        sx={{
          position: 'sticky',
          bottom: 0,
          zIndex: 1,
          py: 1,
          gap: 2,
          alignItems: 'center',
          justifyContent: 'flex-end',
          bgcolor: 'background.default',
        }}
      >
        {unsaved > 0 && <Typography variant="secondary">{t('roles.unsaved', { count: unsaved })}</Typography>}
        <Button variant="contained" disabled={form.saving || !form.loaded} data-shortcut="CTRL_S" onClick={save}>
          {t('roles.save')}
        </Button>
      </Stack>
    </>
  );
}
