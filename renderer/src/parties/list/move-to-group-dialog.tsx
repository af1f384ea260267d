import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import type { PartyGroupSummary } from '@shared/ipc/operations/parties';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';

interface MoveToGroupFormProps {
  groups: readonly PartyGroupSummary[];
  /** How many parties move. */
  count: number;
  busy: boolean;
  onMove: (group: PartyGroupSummary) => void;
  onClose: () => void;
}

export function MoveToGroupDialog({ open, ...form }: MoveToGroupFormProps & { open: boolean }) {
  const { t } = useTranslation('parties');
  return (
    <Modal open={open} onClose={form.onClose} title={t('list.move.title')} size="form-s" rawContent>
      <MoveToGroupForm {...form} />
    </Modal>
  );
}

function MoveToGroupForm({ groups, count, busy, onMove, onClose }: MoveToGroupFormProps) {
  const { t } = useTranslation('parties');
  const [picked, setPicked] = useState<PartyGroupSummary>();
  return (
    <DialogBody
      onCancel={onClose}
      primaryAction={{
        label: t('list.move.confirm'),
        onClick: () => picked && onMove(picked),
        disabled: !picked,
        loading: busy,
      }}
    >
      <DialogFormBody>
        <Typography>{t('list.move.message', { count })}</Typography>
        <TextField
          select
          autoFocus
          label={t('list.move.groupLabel')}
          value={picked?.id ?? ''}
          onChange={({ target }) => setPicked(groups.find(({ id }) => id === Number(target.value)))}
        >
          {groups.map(({ id, name }) => (
            <MenuItem key={id} value={id}>
              {name}
            </MenuItem>
          ))}
        </TextField>
      </DialogFormBody>
    </DialogBody>
  );
}
