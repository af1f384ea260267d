import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { GroupNameDialog } from '../groups/group-name-dialog';
import { renameIsNoop } from '../groups/party-group-rules';
import { usePartyGroupList } from '../groups/use-party-group-list';
import type { PartyFormState } from './use-party-form';

export function GroupField({ form }: { form: PartyFormState }) {
  const { t } = useTranslation('parties');
  const { rows: groups, error, reload } = usePartyGroupList();
  const [naming, setNaming] = useState(false);
  const { nameGroupId } = form.values;
  const isListed = groups.some(({ id }) => id === nameGroupId);

  const pickCreated = async (name: string) => {
    const created = (await reload())?.find((group) => renameIsNoop(group.name, name));
    if (created) form.change({ nameGroupId: created.id });
  };

  return (
    <>
      <TextField
        select
        label={t('form.group')}
        value={isListed ? nameGroupId : ''}
        disabled={!form.canChangeGroup}
        error={error !== null}
        helperText={error ?? (form.canChangeGroup ? undefined : t('form.groupLocked'))}
        onChange={({ target }) => target.value && form.change({ nameGroupId: Number(target.value) })}
      >
        {/* Without a value, no typed letter chooses it. */}
        {form.canAddGroup && <MenuItem onClick={() => setNaming(true)}>{t('form.newGroup')}</MenuItem>}
        {groups.map(({ id, name }) => (
          <MenuItem key={id} value={id}>
            {name}
          </MenuItem>
        ))}
      </TextField>
      <NewGroupDialog open={naming} onClose={() => setNaming(false)} onCreated={pickCreated} />
    </>
  );
}

interface NewGroupDialogProps {
  open: boolean;
  onClose: () => void;
  onCreated: (name: string) => Promise<void>;
}

function NewGroupDialog({ onCreated, ...dialog }: NewGroupDialogProps) {
  const { t } = useTranslation('parties');
  const create = async (name: string) => {
    accepted(await borvik.partyGroups.create(name));
    await onCreated(name);
  };
  return (
    <GroupNameDialog
      {...dialog}
      title={t('form.newGroupTitle')}
      label={t('form.newGroupName')}
      failed={t('form.errors.groupFailed')}
      onSave={create}
    />
  );
}
