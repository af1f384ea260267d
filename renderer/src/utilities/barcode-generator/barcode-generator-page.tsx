/*
 * Builds a queue of label rows and prints them as one job on the chosen paper. The page owns the
 * queue, the label layout and the paper, and passes them with change callbacks to the panels
 * around it. An added item is turned into a finished row with the layout and company name of that
 * moment, so a later change of layout applies to the items added after it. Paper works the other
 * way: it is read when counting and printing, and so applies to the whole queue.
 */
import Print from '@mui/icons-material/Print';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { loadFirms, pickFirm } from '@renderer/foundation/settings/firms';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { usePrinterState } from '@renderer/printing/printers/printer-state';
import { runPrint } from '@renderer/printing/printers/run-print';
import { fieldWidth } from '@renderer/theme/tokens';
import { BARCODE_FORMATS, type LabelSheetType } from '@shared/printing/barcodes/label-formats';
import {
  addToBarcodeQueue,
  type BarcodeQueueRow,
  barcodeCounts,
  barcodeCountText,
  barcodePrintRequest,
  queueLabels,
  queueRowTextWarning,
} from '@shared/printing/barcodes/label-queue';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AddItemPanel } from './add-item-panel';
import { LabelLayoutButton } from './label-layout-button';
import { FIRST_LAYOUT, queueRowOf } from './label-texts';
import { QueuePanel } from './queue-panel';
import { SampleLabel } from './sample-label';

/**
 * The order of the keys in BARCODE_FORMATS is the order of the choices. The cast is needed because
 * Object.keys answers plain strings.
 */
const SHEET_TYPES = Object.keys(BARCODE_FORMATS) as LabelSheetType[];

/** What the labels are printed on. An empty `labelPrinter` asks every time. */
interface Paper {
  /**
   * Selects the list of sizes in BARCODE_FORMATS and decides whether the label printer can be
   * chosen.
   */
  type: LabelSheetType;
  /**
   * Position in the size list of the type, counted from 1: format 1 is the entry at index 0,
   * format 2 the one at index 1. It means nothing without the type.
   */
  format: number;
  /**
   * Stays as it is when the type changes, so a user who comes back to labels finds the earlier
   * choice.
   */
  labelPrinter: string;
}

/**
 * Answers undefined when there is no firm to pick; the page then works with an empty name.
 */
const loadCompanyName = async () => pickFirm(await loadFirms())?.firmName;

/** Collects items with the number of their labels, and prints them as one job. */
export function BarcodeGenerator() {
  const { t } = useTranslation('utilities', { keyPrefix: 'barcode' });
  const { t: navText } = useTranslation('nav');
  const { value: companyName = '' } = useLoaded(loadCompanyName, '');
  const [queue, setQueue] = useState<BarcodeQueueRow[]>([]);
  const [layout, setLayout] = useState(FIRST_LAYOUT);
  const [paper, setPaper] = useState<Paper>({ type: 'regular', format: 1, labelPrinter: '' });
  const { type, format, labelPrinter } = paper;

  // Too long a text only brings a warning, and the row is queued all the same. The success message
  // follows in both cases.
  function add(item: ItemOption, count: number): void {
    const row = queueRowOf(item, count, layout, companyName);
    if (queueRowTextWarning(row)) showToast.warning(t('longText'));
    // The new queue is worked out from the queue of this render, and addToBarcodeQueue decides how
    // the row joins the rows already there.
    setQueue(addToBarcodeQueue(queue, row));
    showToast.success(t('added', { count, name: item.itemName }));
  }

  const { busy, run } = useAction();
  // Runs inside the shared action, whose busy flag puts the button into its loading state. The
  // queue isn't cleared afterwards, so the same labels can be printed again.
  const print = () =>
    run(t('printFailed'), async () => {
      const labels = queueLabels(queue);
      // The button is disabled only for a queue without rows. This check looks at the labels the
      // rows come to, so a queue whose rows yield none ends with a message instead of an empty
      // print job.
      if (labels.length === 0) throw new Error(t('noLabels'));
      // The printer name is read back from the finished request, so what runPrint is told matches
      // what is sent to the core.
      const request = barcodePrintRequest(labels, type, format, labelPrinter);
      await runPrint('regular', () => borvik.db.PRINT_BARCODE_LABELS(request), {
        requested: request.printerName,
        failure: t('printFailed'),
      });
    });

  // The count in the toolbar is worked out on each render from the queue, type and format, so it
  // can't fall behind either. The sample shows the first row of the queue only, and disappears
  // when the queue is empty. Changes of paper arrive as parts and are merged into the whole.
  return (
    <PageShell>
      <PageHeader
        title={navText('utilities.barcode')}
        info={t('info')}
        primaryAction={
          <Tooltip title={queue.length === 0 && t('addFirst')} describeChild>
            <span>
              <Button
                variant="contained"
                startIcon={<Print />}
                disabled={queue.length === 0}
                loading={busy}
                loadingPosition="start"
                onClick={print}
              >
                {t('print')}
              </Button>
            </span>
          </Tooltip>
        }
      />
      <FilterToolbar>
        <PaperChoices paper={paper} onChange={(change) => setPaper({ ...paper, ...change })} />
        <LabelLayoutButton layout={layout} onChange={setLayout} />
        <Typography variant="secondary" role="status" sx={{ order: 1, px: 1 }}>
          {barcodeCountText(barcodeCounts(queue, type, format), (what, count) => t(`count.${what}`, { count }))}
        </Typography>
      </FilterToolbar>
      <Box
        sx={{
          display: 'grid',
          gap: 2,
          alignItems: 'start',
          gridTemplateColumns: { xs: 'minmax(0, 1fr)', md: 'repeat(2, minmax(0, 1fr))' },
        }}
      >
        <AddItemPanel onAdd={add}>{queue[0] && <SampleLabel row={queue[0]} />}</AddItemPanel>
        <QueuePanel queue={queue} onChange={setQueue} />
      </Box>
    </PageShell>
  );
}

/**
 * Reports only the fields that change. A new type also sets the format back to 1 in the same
 * change, because a position in one type's list of sizes may not exist in another's. The selects
 * work with strings, so the entry at index 2 has the value '3' and is reported as the number 3.
 */
function PaperChoices({ paper, onChange }: { paper: Paper; onChange: (change: Partial<Paper>) => void }) {
  const { t } = useTranslation('utilities', { keyPrefix: 'barcode' });
  // Until the printer state has arrived the list is empty, and the select offers only to ask every
  // time.
  const printers = usePrinterState().value?.printers ?? [];
  return (
    <>
      <FilterSelect
        label={t('printerType')}
        value={paper.type}
        options={SHEET_TYPES.map((value) => ({ value, label: t(`types.${value}`) }))}
        onChange={(type) => onChange({ type, format: 1 })}
      />
      <FilterSelect
        label={t('size')}
        value={String(paper.format)}
        options={BARCODE_FORMATS[paper.type].map(({ text }, index) => ({ value: String(index + 1), label: text }))}
        onChange={(format) => onChange({ format: Number(format) })}
        width={fieldWidth.lg}
      />
      {paper.type === 'label' && (
        <Tooltip title={t('labelPrinterTip')} placement="top" describeChild>
          <div>
            <FilterSelect
              label={t('types.label')}
              value={paper.labelPrinter}
              options={[
                { value: '', label: t('askEveryTime') },
                ...printers.map(({ name }) => ({ value: name, label: name })),
              ]}
              onChange={(labelPrinter) => onChange({ labelPrinter })}
              width={fieldWidth.lg}
            />
          </div>
        </Tooltip>
      )}
    </>
  );
}
