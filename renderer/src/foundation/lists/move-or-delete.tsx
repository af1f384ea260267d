import Delete from '@mui/icons-material/DeleteOutlined';
import DriveFileMove from '@mui/icons-material/DriveFileMoveOutlined';
import { showToast } from '@renderer/foundation/page/toasts';
import type { useAction } from '@renderer/foundation/requests/use-action';
import { useState } from 'react';
import { BulkButton, type BulkResult, BulkResultDialog } from './bulk-actions';
import { ConfirmModal } from './confirm-modal';
import { type MoveTarget, MoveToDialog } from './move-to-dialog';
import type { BulkOutcome } from './run-per-row';

interface MoveOrDelete {
  /** Shared with the list's other bulk actions, so that one runs at a time. */
  action: ReturnType<typeof useAction>;
  /** Of the rows that it acts on. */
  count: number;
  move: {
    offered: boolean;
    texts: Record<'button' | 'title' | 'message' | 'target' | 'confirm' | 'failed', string>;
    targets: readonly MoveTarget[];
    onOpen?: () => void;
    /** Answers what the user is told. */
    send: (target: MoveTarget) => Promise<string>;
  };
  remove: {
    offered: boolean;
    texts: Record<'button' | 'title' | 'message' | 'verb' | 'failed', string>;
    send: () => Promise<BulkOutcome>;
  };
  onDone: () => unknown;
}

/** Moves or deletes the ticked rows of a list. The buttons go into its bar; the dialogs outlast the bar. */
export function useMoveOrDelete({ action: { busy, run }, count, move, remove, onDone }: MoveOrDelete) {
  const [asked, setAsked] = useState<'move' | 'delete' | null>(null);
  const [result, setResult] = useState<BulkResult | null>(null);
  const close = () => setAsked(null);

  const askWhereTo = () => {
    setAsked('move');
    move.onOpen?.();
  };
  const moveTo = (target: MoveTarget) =>
    run(move.texts.failed, async () => {
      showToast.success(await move.send(target));
      close();
      await onDone();
    });
  const deleteAll = () => {
    const { title, verb, failed } = remove.texts;
    close();
    void run(failed, async () => {
      setResult({ title, verb, outcome: await remove.send() });
      await onDone();
    });
  };

  const disabled = busy || count === 0;
  const buttons = (
    <>
      {move.offered && (
        <BulkButton label={move.texts.button} icon={<DriveFileMove />} disabled={disabled} onClick={askWhereTo} />
      )}
      {remove.offered && (
        <BulkButton
          label={remove.texts.button}
          icon={<Delete />}
          color="error"
          disabled={disabled}
          onClick={() => setAsked('delete')}
        />
      )}
    </>
  );
  const dialogs = (
    <>
      <MoveToDialog
        open={asked === 'move'}
        texts={move.texts}
        targets={move.targets}
        busy={busy}
        onMove={moveTo}
        onClose={close}
      />
      <ConfirmModal
        open={asked === 'delete'}
        destructive
        title={remove.texts.title}
        message={remove.texts.message}
        onConfirm={deleteAll}
        onCancel={close}
      />
      <BulkResultDialog result={result} onClose={() => setResult(null)} />
    </>
  );
  return { buttons, dialogs };
}
