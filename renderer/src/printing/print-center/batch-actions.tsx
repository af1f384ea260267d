/*
 * Takes the ticked rows through one run: check their number, load the documents, pack the
 * pictures, send the batch and report the outcome in a toast. Printing and saving share this path
 * and differ only in their entry in OUTPUTS. They also share one busy flag, so a run locks both
 * buttons, while the progress state tells which of them started it.
 */
import PictureAsPdf from '@mui/icons-material/PictureAsPdf';
import Print from '@mui/icons-material/Print';
import Button, { type ButtonProps } from '@mui/material/Button';
import LinearProgress from '@mui/material/LinearProgress';
import Stack from '@mui/material/Stack';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { useAction } from '@renderer/foundation/requests/use-action';
import type { BatchRequest, PrintCenterRow } from '@shared/ipc/operations/printing';
import { packPictures } from '@shared/printing/batch-pictures';
import { printSelectionRefusal } from '@shared/printing/print-selection';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { createInvoicePrintLoader } from '../print-data/loader';
import { currentPrintSettings } from '../print-settings';
import { printOutcomeToast, replyOf, runPrint } from '../printers/run-print';
import { loadPrintBatch } from './print-batch';

/** Documents between two steps of the progress line; drawing it for each would slow a long batch down. */
const PROGRESS_STEP = 10;

/**
 * For each output, the translation key of its failure text and the way to send the batch. Printing
 * takes no failure text here, because putOut supplies it when it words the outcome.
 */
const OUTPUTS = {
  print: {
    failure: 'print.failed',
    send: (request: BatchRequest) => runPrint('regular', () => borvik.db.PRINT_CENTER_PRINT(request), { quiet: true }),
  },
  pdf: {
    failure: 'center.pdfFailed',
    send: (request: BatchRequest, failure: string) => replyOf(() => borvik.db.PRINT_CENTER_SAVE_PDF(request), failure),
  },
};

type Output = keyof typeof OUTPUTS;

interface Progress {
  output: Output;
  loaded: number;
  total: number;
}

/** The buttons that print the ticked documents or save them as one file, with how far they have come. */
export function BatchActions({ rows, theme }: { rows: readonly PrintCenterRow[]; theme: string }) {
  const { t } = useTranslation('printing');
  const { busy, run } = useAction();
  const [progress, setProgress] = useState<Progress>();

  function putOut(output: Output) {
    const total = rows.length;
    // Checked before run, so a refused selection never makes the buttons busy.
    const refusal = printSelectionRefusal(total);
    if (refusal) return showToast.error(refusal);
    const failure = t(OUTPUTS[output].failure);
    void run(failure, async () => {
      const showProgress = (loaded: number) => {
        // With 25 documents the line is drawn at 0, 10, 20 and 25. The total passes although it is
        // no multiple of 10, because reaching it switches the text from reading to laying out.
        if (loaded % PROGRESS_STEP === 0 || loaded === total) setProgress({ output, loaded, total });
      };
      // Progress is not cleared after a run, only hidden while idle, so the old numbers have to be
      // replaced first.
      showProgress(0);
      // One unreadable document ends the run here, before anything is sent.
      const batch = await loadPrintBatch(rows, createInvoicePrintLoader(), showProgress);
      if (!batch.ok) return showToast.error(batch.message);
      // Settings are read now, after the loading, while the theme is the one shown when the button
      // was pressed.
      const reply = await OUTPUTS[output].send(
        { ...packPictures(batch), settings: currentPrintSettings(), theme },
        failure,
      );
      const { text } = printOutcomeToast(reply, failure);
      // A cancelled run is neither success nor failure and shows no toast.
      if (reply.success) showToast.success(t('center.done', { count: total, message: text }));
      else if (!reply.canceled) showToast.error(text);
    });
  }

  const count = rows.length;
  // A disabled button fires no pointer events, so the span around it carries the tooltip. With
  // rows ticked the title is false and no tooltip appears.
  const button = (output: Output, props: ButtonProps) => (
    <Tooltip title={count === 0 && t('center.selectFirst')} describeChild>
      <span>
        <Button
          {...props}
          disabled={busy || count === 0}
          loading={busy && progress?.output === output}
          loadingPosition="start"
          onClick={() => putOut(output)}
        />
      </span>
    </Tooltip>
  );
  return (
    <>
      {busy && progress && <BatchProgress {...progress} />}
      {button('pdf', { variant: 'outlined', startIcon: <PictureAsPdf />, children: t('preview.savePdf') })}
      {button('print', {
        variant: 'contained',
        startIcon: <Print />,
        children: t(count ? 'center.printCount' : 'center.print', { count }),
      })}
    </>
  );
}

function BatchProgress({ loaded, total }: Progress) {
  const { t } = useTranslation('printing');
  // Once all are loaded the bar runs without a value, as sending reports no progress. Before that,
  // 20 of 80 gives 100 * 20 / 80 = 25. The total is not 0 here, since the buttons are disabled
  // without rows.
  const isReading = loaded < total;
  const text = isReading ? t('center.reading', { loaded, total }) : t('center.layingOut', { count: total });
  return (
    <Stack role="status" sx={{ gap: 0.5, minWidth: 180 }}>
      <Typography variant="caption" color="textSecondary">
        {text}
      </Typography>
      <LinearProgress aria-label={text} {...(isReading && { variant: 'determinate', value: (100 * loaded) / total })} />
    </Stack>
  );
}
