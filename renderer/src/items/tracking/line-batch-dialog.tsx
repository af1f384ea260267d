import Button from '@mui/material/Button';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import MenuItem from '@mui/material/MenuItem';
import Select from '@mui/material/Select';
import Stack from '@mui/material/Stack';
import Table from '@mui/material/Table';
import TableBody from '@mui/material/TableBody';
import TableCell from '@mui/material/TableCell';
import TableContainer from '@mui/material/TableContainer';
import TableHead from '@mui/material/TableHead';
import TableRow from '@mui/material/TableRow';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { useHeldSave } from '@renderer/foundation/forms/use-held-save';
import { codeMeant, isItemCode } from '@renderer/foundation/input/scans/item-codes';
import { isScanWaiting, useScans } from '@renderer/foundation/input/scans/scan-places';
import { useGrowingLines } from '@renderer/foundation/lists/use-growing-lines';
import { refuseSave } from '@renderer/foundation/page/leave-guards';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { plainAmount } from '@shared/format/plain-numbers';
import { SALE_SIDE } from '@shared/items/stock-directions';
import type { BatchRow, TrackingConfig } from '@shared/items/tracking';
import type { BatchQuantity, BatchValues } from '@shared/items/tracking-schemas';
import { type ReactNode, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { BatchFieldInputs, BatchQuantityField, batchCells } from './batch-fields';
import {
  type BatchEntries,
  type BatchPick,
  batchPicks,
  picksUnknown,
  type TypedQuantity,
  withShares,
} from './batch-picks';
import { type BatchDraft, batchDraftOf, EMPTY_BATCH_DRAFT, positiveOrNull, shownFields } from './batch-values';
import { bringsNewPieces, takesFromStock } from './serial-entries';
import { ENTRIES_SX, ErrorLine, TrackingBody, TrackingDialog, trackingTitle } from './tracking-dialog';

/** As with two clicks. */
const LONGEST_GAP_MS = 500;

interface UnitChoice {
  /** The unit's id. */
  value: number;
  shortName: string;
}

interface LineBatchFormProps {
  cfg: TrackingConfig;
  itemId: number;
  /** The document's type, or that of a stock adjustment. */
  txnType: number;
  nameId?: number | null;
  /** The saved line that is being edited. */
  lineItemId?: number | null;
  initial?: BatchValues | null;
  /** The batches that share the quantity already, in place of `initial`. */
  shares?: readonly BatchQuantity[];
  /** The line's quantity. */
  quantity: number;
  /** The base unit first. */
  units?: readonly UnitChoice[];
  /** What the line's quantity is counted in, and so what is typed here; without it the base unit. */
  unitId?: number | null;
  onClose: () => void;
  onSave: (picks: BatchPick[], hasBatches: boolean) => void;
}

/** Chooses the batches of one line, among the stored ones or by typing a new one. The caller closes it. */
export function LineBatchDialog({ open, itemName, ...form }: LineBatchFormProps & { open: boolean; itemName: string }) {
  const { t } = useTranslation('items');
  const title = trackingTitle(form.txnType, t('tracking.batches'));
  return (
    <TrackingDialog open={open} onClose={form.onClose} title={title} itemName={itemName} size="wide">
      <LineBatchForm key={[form.itemId, form.txnType, form.nameId, form.lineItemId].join()} {...form} />
    </TrackingDialog>
  );
}

function LineBatchForm({ cfg, itemId, txnType, nameId = null, lineItemId = null, ...line }: LineBatchFormProps) {
  const { t } = useTranslation(['items', 'common']);
  const units = line.units?.[0] && line.units[0].value > 0 ? line.units : [];
  const ownUnit = units.find(({ value }) => value === line.unitId) ?? units[0];
  const nothing: TypedQuantity = { text: '', unitId: ownUnit?.value };
  const [entries, setEntries] = useState<BatchEntries>(() => ({
    draft: batchDraftOf(line.initial, cfg),
    draftQuantity: nothing,
    touched: false,
    taken: {},
  }));
  const { rows: batches, loading } = useRows(async () => {
    const rows = accepted(await borvik.db.ITEM_TRACKING_BATCHES_GET({ itemId, txnType, nameId, lineItemId }));
    if (line.shares) setEntries((typed) => withShares(typed, line.shares!, rows, cfg));
    return rows;
  }, '');
  const [showZero, setShowZero] = useState(!SALE_SIDE.includes(txnType));
  const [error, setError] = useState<string>();
  /** What was typed when the user was told that it names no batch. */
  const [refused, setRefused] = useState<BatchDraft>();
  /** The same once he can have read that: some press everything twice. */
  const [warned, setWarned] = useState<BatchDraft>();
  useEffect(() => {
    const timer = setTimeout(() => setWarned(refused), LONGEST_GAP_MS);
    return () => clearTimeout(timer);
  }, [refused]);
  const { draft, draftQuantity, touched, taken } = entries;
  const [isChanged, setChanged] = useState(false);
  const change = (patch: Partial<BatchEntries>) => {
    setChanged(true);
    setEntries({ ...entries, ...patch });
  };
  const listed = batches.filter((row) => showZero || row.currentQuantity > 0 || positiveOrNull(taken[row.istId]?.text));

  const isNew = bringsNewPieces(txnType);
  const refuse = (why: string) => {
    setError(why);
    return refuseSave();
  };
  /** Every way to end the dialog with a batch: "Select" is "Save" with the `chosen` one. */
  const save = (chosen?: BatchRow) => {
    const picks = batchPicks(entries, batches, cfg, isNew, chosen);
    if (typeof picks === 'string') return refuse(picks);
    // Where one batch is in stock nobody is asked for it, so what a fast hand types here may be the quantity. Who scans
    // on has not read that.
    const isConfirmed = draft === warned && !isScanWaiting();
    if (!isNew && !chosen && touched && !isConfirmed && picksUnknown(picks, batches)) {
      setRefused(draft);
      return refuse(t('tracking.unknownBatch'));
    }
    // What a customer brings back is listed only if he has bought it under his name.
    line.onSave(picks, batches.length > 0 || !takesFromStock(txnType));
  };
  // New goods are not looked for among the stored ones; if they waited, what is typed next would join their number.
  const [saveWhenRead] = useHeldSave(loading && (!isNew || line.shares !== undefined), () => save());

  const takenFrom = ({ istId }: BatchRow) => {
    const typed = taken[istId] ?? nothing;
    const take = (patch: Partial<TypedQuantity>) => {
      const corrected = draft === refused && { draft: EMPTY_BATCH_DRAFT, draftQuantity: nothing, touched: false };
      if (corrected) setError(undefined);
      change({ taken: { ...taken, [istId]: { ...typed, ...patch } }, ...corrected });
    };
    return (
      <Stack direction="row" sx={{ gap: 1 }}>
        <BatchQuantityField ariaLabel={t('tracking.qty')} value={typed.text} onChange={(text) => take({ text })} />
        <UnitSelect units={units} value={typed.unitId} onChange={(unitId) => take({ unitId })} />
      </Stack>
    );
  };

  const codes = new Set(batches.flatMap(({ batchNumber, modelNumber }) => [batchNumber, modelNumber]));
  const batchOfCode = (text: string) => {
    const code = codeMeant(text, codes);
    const [row, another] = batches.filter(({ batchNumber, modelNumber }) => [batchNumber, modelNumber].includes(code));
    return another ? undefined : row;
  };
  const scans = useScans<HTMLDivElement>({
    // An item's code is the next item, not what its first field is to hold.
    knows: (text) => isItemCode(text) || batchOfCode(text) !== undefined,
    take(code) {
      const row = batchOfCode(code);
      if (row) save(row);
      return row !== undefined;
    },
  });

  return (
    <TrackingBody onSave={() => saveWhenRead(true)} isChanged={isChanged}>
      <Stack ref={scans} direction="row" sx={{ gap: 1, rowGap: 2, flexWrap: 'wrap' }}>
        <BatchFieldInputs autoFocus cfg={cfg} draft={draft} onChange={(draft) => change({ draft, touched: true })} />
        <BatchQuantityField
          label={t('tracking.qty')}
          placeholder={plainAmount(line.quantity)}
          value={draftQuantity.text}
          onChange={(text) => change({ draftQuantity: { ...draftQuantity, text }, touched: true })}
        />
        <UnitSelect
          units={units}
          value={draftQuantity.unitId}
          onChange={(unitId) => change({ draftQuantity: { ...draftQuantity, unitId } })}
        />
      </Stack>
      <ErrorLine text={error} />
      <Stack direction="row" sx={{ alignItems: 'center', justifyContent: 'space-between', mb: -1 }}>
        <Typography variant="subtitle2" component="h3">
          {t('tracking.itemBatches')}
        </Typography>
        <FormControlLabel
          label={t('tracking.showZero')}
          control={<Checkbox checked={showZero} onChange={(_event, on) => setShowZero(on)} />}
          sx={{ m: 0 }}
        />
      </Stack>
      {listed.length > 0 ? (
        <BatchTable
          cfg={cfg}
          batches={listed}
          baseUnit={units[0]?.shortName}
          quantityInput={takenFrom}
          onSelect={save}
        />
      ) : (
        !loading && (
          <Typography variant="secondary" color="textSecondary">
            {t('tracking.noBatches')}
          </Typography>
        )
      )}
    </TrackingBody>
  );
}

interface BatchTableProps {
  cfg: TrackingConfig;
  batches: readonly BatchRow[];
  baseUnit?: string;
  quantityInput: (row: BatchRow) => ReactNode;
  onSelect: (row: BatchRow) => void;
}

function BatchTable({ cfg, batches, baseUnit = '', quantityInput, onSelect }: BatchTableProps) {
  const { t } = useTranslation(['items', 'common']);
  const { drawn, onScroll } = useGrowingLines(batches);
  return (
    <TableContainer onScroll={onScroll} sx={ENTRIES_SX}>
      <Table size="small" stickyHeader aria-label={t('tracking.itemBatches')}>
        <TableHead>
          <TableRow>
            {shownFields(cfg).map(({ field, name }) => (
              <TableCell key={field}>{name}</TableCell>
            ))}
            <TableCell align="right">{t('tracking.currentQty')}</TableCell>
            <TableCell>{t('tracking.qty')}</TableCell>
            <TableCell />
          </TableRow>
        </TableHead>
        <TableBody>
          {drawn.map((row) => (
            <TableRow key={row.istId}>
              {batchCells(cfg, row)}
              <TableCell align="right">{`${plainAmount(row.currentQuantity)} ${baseUnit}`.trim()}</TableCell>
              <TableCell>{quantityInput(row)}</TableCell>
              <TableCell align="right">
                <Button size="small" onClick={() => onSelect(row)}>
                  {t('common:actions.select')}
                </Button>
              </TableCell>
            </TableRow>
          ))}
        </TableBody>
      </Table>
    </TableContainer>
  );
}

interface UnitSelectProps {
  units: readonly UnitChoice[];
  value?: number;
  onChange: (unitId: number) => void;
}

function UnitSelect({ units, value, onChange }: UnitSelectProps) {
  const { t } = useTranslation('items');
  if (value === undefined) return null;
  return (
    <Select
      value={value}
      onChange={({ target }) => onChange(target.value)}
      inputProps={{ 'aria-label': t('tracking.unit') }}
    >
      {units.map((unit) => (
        <MenuItem key={unit.value} value={unit.value}>
          {unit.shortName}
        </MenuItem>
      ))}
    </Select>
  );
}
