import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useState } from 'react';

export interface MoveTarget {
  id: number;
  name: string;
}

interface MoveToFormProps {
  targets: readonly MoveTarget[];
  texts: Record<'title' | 'message' | 'target' | 'confirm', string>;
  busy: boolean;
  onMove: (target: MoveTarget) => void;
  onClose: () => void;
}

/** Asks to which group or category the ticked rows go. */
export function MoveToDialog({ open, ...form }: MoveToFormProps & { open: boolean }) {
  return (
    <Modal open={open} onClose={form.onClose} title={form.texts.title} size="form-s" rawContent>
      <MoveToForm {...form} />
    </Modal>
  );
}

function MoveToForm({ targets, texts, busy, onMove, onClose }: MoveToFormProps) {
  const [picked, setPicked] = useState<MoveTarget>();
  return (
    <DialogBody
      onCancel={onClose}
      primaryAction={{
        label: texts.confirm,
        onClick: () => picked && onMove(picked),
        disabled: !picked,
        loading: busy,
      }}
    >
      <DialogFormBody>
        <Typography>{texts.message}</Typography>
        <TextField
          select
          autoFocus
          label={texts.target}
          value={picked?.id ?? ''}
          onChange={({ target }) => setPicked(targets.find(({ id }) => id === Number(target.value)))}
        >
          {targets.map(({ id, name }) => (
            <MenuItem key={id} value={id}>
              {name}
            </MenuItem>
          ))}
        </TextField>
      </DialogFormBody>
    </DialogBody>
  );
}
