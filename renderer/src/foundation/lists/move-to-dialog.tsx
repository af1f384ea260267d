import Typography from '@mui/material/Typography';
import { ChoiceField } from '@renderer/foundation/forms/choice-field';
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
  /** Where they go unless the user says otherwise. */
  startId?: number;
  /** What they leave is deleted. */
  destructive?: boolean;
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

function MoveToForm({ targets, texts, startId = 0, destructive, busy, onMove }: MoveToFormProps) {
  const [pickedId, setPickedId] = useState(startId);
  const picked = targets.find(({ id }) => id === pickedId);
  return (
    <DialogBody
      primaryAction={{
        label: texts.confirm,
        onClick: () => picked && onMove(picked),
        color: destructive ? 'error' : undefined,
        disabled: !picked,
        loading: busy,
      }}
    >
      <DialogFormBody>
        <Typography>{texts.message}</Typography>
        <ChoiceField autoFocus label={texts.target} choices={targets} value={pickedId} onChange={setPickedId} />
      </DialogFormBody>
    </DialogBody>
  );
}
