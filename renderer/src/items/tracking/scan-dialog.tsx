import Close from '@mui/icons-material/Close';
import Button from '@mui/material/Button';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import ListItemText from '@mui/material/ListItemText';
import { borvik } from '@renderer/bridge';
import { asWritten } from '@renderer/foundation/input/scans/hear-keys';
import { codeMeant } from '@renderer/foundation/input/scans/item-codes';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { accepted } from '@renderer/foundation/requests/failures';
import type { TrackingConfig } from '@shared/items/tracking';
import { useState } from 'react';
import { flushSync } from 'react-dom';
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
  /** What each code may stand for that means more than one thing, until one of them is selected. */
  choices: ScanEntry[][];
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

function ScanForm({ cfg, txnType, nameId = null, onSave }: ScanFormProps) {
  const { t } = useTranslation(['items', 'common']);
  const name = cfg.serialName;
  const [{ entries, choices, message }, setScanned] = useState<Scanned>({ entries: [], choices: [] });
  const [typed, setTyped] = useState('');
  const update = (patch: Partial<Scanned>) => setScanned((scanned) => ({ ...scanned, ...patch }));

  // A scanner may send the next code before the last one is drawn.
  const add = (entry: ScanEntry, choice?: ScanEntry[]) =>
    setScanned(({ entries, choices }) => {
      const next = withScanned(entries, entry);
      const message = next ? undefined : t('tracking.alreadySelected', { name });
      // A box bears the code of its item, and the number that says which piece is meant.
      const answered = choice ?? choices.find((offered) => offered.some(({ key }) => key === entry.key));
      return { entries: next ?? entries, choices: choices.filter((other) => other !== answered), message };
    });

  const scan = async (code: string): Promise<boolean> => {
    update({ message: code ? undefined : t('tracking.enter', { name }) });
    if (!code) return false;
    const find = (code: string) =>
      borvik.db
        .ITEM_TRACKING_SCAN_GET({ code, txnType, nameId })
        .then((answer) => scanChoices(accepted(answer)))
        .catch(() => []);
    const written = asWritten(code);
    let found = await find(codeMeant(code));
    if (found.length === 0 && written !== code) found = await find(written);
    // A save may follow at once.
    flushSync(() => {
      if (found.length > 1) setScanned((scanned) => ({ ...scanned, choices: [...scanned.choices, found] }));
      else if (found[0]) add(found[0]);
      else update({ message: t('tracking.noRecords') });
    });
    return found.length > 0;
  };

  // What a code stands for is seen before it is saved.
  const save = () => {
    const code = typed.trim();
    setTyped('');
    if (code) scan(code);
    else if (choices.length > 0) update({ message: t('tracking.selectFirst') });
    else onSave(entries);
  };

  const secondLine = (entry: ScanEntry) => {
    if (entry.kind === 'serial') return `${name}: ${entry.serialNumber}`;
    return entry.kind === 'batch' ? batchSummary(entry.batch, cfg) || t('tracking.batch') : t('tracking.itemCode');
  };

  return (
    <TrackingBody
      onSave={save}
      saveDisabled={entries.length === 0}
      isChanged={typed !== '' || entries.length + choices.length > 0}
    >
      <CodeInput label={t('tracking.scanLabel')} typed={typed} onType={setTyped} onAdd={scan} takeScan={scan} />
      <ErrorLine text={message} />
      {choices.map((choice, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same code may be scanned twice
        <List key={at} dense disablePadding sx={{ ...ENTRIES_SX, bgcolor: 'action.hover' }}>
          {choice.map((entry) => (
            <ListItem key={entry.key}>
              <ListItemText primary={entry.itemName} secondary={secondLine(entry)} />
              <Button size="small" onClick={() => add(entry, choice)}>
                {t('common:actions.select')}
              </Button>
            </ListItem>
          ))}
        </List>
      ))}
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
