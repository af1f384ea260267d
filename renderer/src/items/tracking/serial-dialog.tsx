import Close from '@mui/icons-material/Close';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import ListItemText from '@mui/material/ListItemText';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { useHeldSave } from '@renderer/foundation/forms/use-held-save';
import { isItemCode } from '@renderer/foundation/input/scans/item-codes';
import { isScanWaiting } from '@renderer/foundation/input/scans/scan-places';
import { useGrowingLines } from '@renderer/foundation/lists/use-growing-lines';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { refuseSave } from '@renderer/foundation/page/leave-guards';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  bringsNewPieces,
  type SerialEntry,
  takesFromStock,
  tickedOf,
  withOffered,
  withTick,
  withTyped,
} from './serial-entries';
import { CodeInput, ENTRIES_SX, ErrorLine, TrackingBody, TrackingDialog, trackingTitle } from './tracking-dialog';

interface SerialFormProps {
  serialName: string;
  /** None for an item that is not saved yet. */
  itemId?: number | null;
  /** None for the opening stock. */
  txnType?: number | null;
  nameId?: number | null;
  /** The saved line that is being edited. */
  lineItemId?: number | null;
  /** The line comes from a delivery challan that is being converted. */
  convertToSale?: boolean;
  initial: readonly string[];
  onClose: () => void;
  onSave: (serials: string[]) => void;
}

/** Gathers the serial numbers of one line. The caller closes it. */
export function SerialDialog({ open, itemName, ...form }: SerialFormProps & { open: boolean; itemName: string }) {
  const title = trackingTitle(form.txnType, form.serialName);
  return (
    <TrackingDialog open={open} onClose={form.onClose} title={title} itemName={itemName} size="form-s">
      <SerialForm key={[form.itemId, form.txnType, form.nameId, form.lineItemId].join()} {...form} />
    </TrackingDialog>
  );
}

async function offeredSerials({
  itemId,
  txnType,
  nameId = null,
  lineItemId = null,
  convertToSale = false,
}: SerialFormProps) {
  if (!itemId || !txnType || bringsNewPieces(txnType)) return [];
  const offered = await borvik.db.ITEM_TRACKING_SERIALS_GET({ itemId, txnType, nameId, lineItemId, convertToSale });
  return accepted(offered).map(({ serialNumber }) => serialNumber);
}

function SerialForm(line: SerialFormProps) {
  const { t } = useTranslation('items');
  const { serialName: name, initial, onSave } = line;
  const adds = bringsNewPieces(line.txnType);
  const [entries, setEntries] = useState<SerialEntry[]>(() => initial.map((number) => ({ number, ticked: true })));
  const [typed, setTyped] = useState('');
  const field = useRef<HTMLInputElement>(null);
  const [message, setMessage] = useState<string>();
  const { loading } = useLoaded(async () => {
    const offered = await offeredSerials(line);
    setEntries((entries) => withOffered(entries, offered));
  }, '');
  /** What was entered before it is known which numbers are offered. */
  const [early, setEarly] = useState<readonly string[]>([]);
  /** What stood in the field when a number was scanned. */
  const [left, setLeft] = useState('');
  const { drawn, onScroll } = useGrowingLines(entries);

  const isListed = (code: string) => withTyped(entries, code)?.length !== entries.length + 1;
  const remarkOn = (number: string, before: SerialEntry[], next: SerialEntry[] | null) => {
    if (!number) return t('tracking.enter', { name });
    if (!next) return t(adds ? 'tracking.alreadyExists' : 'tracking.alreadySelected', { name });
    const isStranger = takesFromStock(line.txnType) && next.length > before.length;
    return isStranger ? t('tracking.notInStock', { number }) : undefined;
  };
  /** Answers the entries with the numbers, and what there is to read about these. */
  const addAll = (numbers: readonly string[]) => {
    let all = entries;
    const remarks = new Set<string>();
    for (const number of numbers) {
      const next = number ? withTyped(all, number) : null;
      const remark = remarkOn(number, all, next);
      if (remark) remarks.add(remark);
      all = next ?? all;
    }
    setEntries(all);
    const remark = [...remarks].join(' ');
    setMessage(remark);
    return { all, remark };
  };
  const enter = (numbers: readonly string[]) => {
    if (loading) setEarly([...early, ...numbers]);
    else addAll(numbers);
  };
  const add = (number: string) => enter([number]);
  const takeScan = (code: string) => {
    const isMeant = isListed(code) || !isItemCode(code);
    if (isMeant) {
      add(code);
      setLeft(typed);
    }
    return isMeant;
  };

  const saveWith = (numbers: readonly string[]) => {
    const { all, remark } = numbers.length > 0 ? addAll(numbers) : { all: entries, remark: message };
    // Who scans on is told of it, and not held up.
    if (remark && isScanWaiting()) showToast.warning(remark);
    else if (remark && numbers.length > 0) return refuseSave();
    onSave(tickedOf(all));
  };
  const [saveWhenKnown, isSaveHeld] = useHeldSave(loading, () => saveWith(early));
  useEffect(() => {
    if (loading || early.length === 0) return;
    setEarly([]);
    if (!isSaveHeld) addAll(early);
  });
  const save = () => {
    // What stood there may have been given up for the scan, and was by who scans on.
    const number = typed === left && isScanWaiting() ? '' : typed.trim();
    if (number && typed === left) {
      setMessage(t('tracking.notAdded', { number }));
      field.current?.focus();
      field.current?.select();
      return refuseSave();
    }
    setTyped('');
    if (!loading) return saveWith(number ? [number] : []);
    if (number) add(number);
    return saveWhenKnown(true);
  };

  return (
    <TrackingBody
      onSave={save}
      isChanged={typed !== '' || early.length > 0 || tickedOf(entries).join('\n') !== initial.join('\n')}
    >
      <CodeInput
        label={name}
        inputRef={field}
        typed={typed}
        onType={setTyped}
        onAdd={add}
        onAddAll={enter}
        knows={isListed}
        takeScan={takeScan}
      />
      <ErrorLine text={message} />
      {entries.length > 0 && (
        <List
          dense
          disablePadding
          aria-label={name}
          onScroll={onScroll}
          sx={{ ...ENTRIES_SX, overflowWrap: 'anywhere' }}
        >
          {drawn.map((entry) => (
            <ListItem key={entry.number} disablePadding sx={{ px: 1 }}>
              {adds ? (
                <>
                  <ListItemText primary={entry.number} sx={{ px: 0.5 }} />
                  <ActionIcon
                    label={t('tracking.remove', { name: entry.number })}
                    icon={<Close />}
                    onClick={() => setEntries(entries.filter((other) => other !== entry))}
                  />
                </>
              ) : (
                <FormControlLabel
                  label={entry.number}
                  control={
                    <Checkbox
                      checked={entry.ticked}
                      onChange={({ target }, on) => {
                        setEntries(withTick(entries, entry, on));
                        // After a tick by mouse a number is typed or scanned, often in place of the one taken out.
                        if (!target.matches(':focus-visible')) field.current?.focus();
                      }}
                    />
                  }
                  sx={{ flex: 1, m: 0 }}
                />
              )}
            </ListItem>
          ))}
        </List>
      )}
      <Typography variant="secondary" color="textSecondary">
        {t('tracking.selected', { count: tickedOf(entries).length })}
      </Typography>
    </TrackingBody>
  );
}
