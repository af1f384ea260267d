import Close from '@mui/icons-material/Close';
import Button from '@mui/material/Button';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import ListItemText from '@mui/material/ListItemText';
import { borvik } from '@renderer/bridge';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { accepted } from '@renderer/foundation/requests/failures';
import type { TrackingConfig } from '@shared/items/tracking';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { batchSummary } from './batch-values';
import { type ScanEntry, scanChoices, withScanned } from './scan-entries';
import { CodeInput, ENTRIES_SX, ErrorLine, TrackingBody, TrackingDialog } from './tracking-dialog';

interface ScanFormProps {
  cfg: TrackingConfig;
  txnType: number;
  nameId?: number | null;
  onClose: () => void;
  /** The newest first. */
  onSave: (entries: ScanEntry[]) => void;
}

interface Scanned {
  entries: ScanEntry[];
  /** What the last code may stand for, when that is more than one thing. */
  choices?: ScanEntry[];
  message?: string;
}

/** Collects the lines of a document by item code, serial number or model number. The caller closes it. */
export function ScanDialog({ open, ...form }: ScanFormProps & { open: boolean }) {
  const { t } = useTranslation('items');
  return (
    <TrackingDialog open={open} onClose={form.onClose} title={t('tracking.scanTitle')} size="form-m">
      <ScanForm {...form} />
    </TrackingDialog>
  );
}

function ScanForm({ cfg, txnType, nameId = null, onClose, onSave }: ScanFormProps) {
  const { t } = useTranslation(['items', 'common']);
  const name = cfg.serialName;
  const [{ entries, choices, message }, setScanned] = useState<Scanned>({ entries: [] });
  const [typed, setTyped] = useState('');
  const update = (patch: Partial<Scanned>) => setScanned((scanned) => ({ ...scanned, ...patch }));

  // A scanner may send the next code before the last one is drawn.
  const add = (entry: ScanEntry) =>
    setScanned(({ entries }) => {
      const next = withScanned(entries, entry);
      return next ? { entries: next } : { entries, message: t('tracking.alreadySelected', { name }) };
    });

  const scan = async (code: string) => {
    update({ message: code ? undefined : t('tracking.enter', { name }) });
    if (!code) return;
    const found = await borvik.db
      .ITEM_TRACKING_SCAN_GET({ code, txnType, nameId })
      .then((answer) => scanChoices(accepted(answer)))
      .catch(() => []);
    if (found.length > 1) update({ choices: found });
    else if (found[0]) add(found[0]);
    else update({ message: t('tracking.noRecords') });
  };

  const save = () => {
    if (!typed.trim()) return onSave(entries);
    // What a code stands for is seen before it is saved.
    scan(typed.trim());
    setTyped('');
  };

  const secondLine = (entry: ScanEntry) => {
    if (entry.kind === 'serial') return `${name}: ${entry.serialNumber}`;
    return entry.kind === 'batch' ? batchSummary(entry.batch, cfg) || t('tracking.batch') : t('tracking.itemCode');
  };

  return (
    <TrackingBody onClose={onClose} onSave={save} saveDisabled={entries.length === 0} holdsMore={entries.length > 0}>
      <CodeInput label={t('tracking.scanLabel')} typed={typed} onType={setTyped} onAdd={scan} takesScan={() => true} />
      <ErrorLine text={message} />
      {choices && (
        <List dense disablePadding sx={{ ...ENTRIES_SX, bgcolor: 'action.hover' }}>
          {choices.map((choice) => (
            <ListItem key={choice.key}>
              <ListItemText primary={choice.itemName} secondary={secondLine(choice)} />
              <Button size="small" onClick={() => add(choice)}>
                {t('common:actions.select')}
              </Button>
            </ListItem>
          ))}
        </List>
      )}
      {entries.length > 0 && (
        <List dense disablePadding sx={ENTRIES_SX}>
          {entries.map((entry) => (
            <ListItem key={entry.key}>
              <ListItemText
                primary={entry.kind === 'serial' ? entry.itemName : `${entry.itemName} × ${entry.quantity}`}
                secondary={secondLine(entry)}
              />
              <ActionIcon
                label={t('tracking.remove', { name: entry.itemName })}
                icon={<Close />}
                onClick={() => update({ entries: entries.filter((other) => other !== entry) })}
              />
            </ListItem>
          ))}
        </List>
      )}
    </TrackingBody>
  );
}
