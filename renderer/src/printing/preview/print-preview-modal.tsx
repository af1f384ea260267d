import PictureAsPdf from '@mui/icons-material/PictureAsPdf';
import Print from '@mui/icons-material/Print';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { DialogBody, Modal, useOpenWhileSaving } from '@renderer/foundation/forms/dialogs';
import type { InvoicePrintData } from '@shared/printing/print-data';
import type { PrintKind } from '@shared/printing/print-target';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { PrinterPicker } from '../printers/printer-picker';
import { type PrintNotice, printOutcomeToast } from '../printers/run-print';
import { DocumentPage } from './document-page';
import { PrintSettingsPanel } from './print-settings-panel';
import { ReceiptView } from './receipt-view';
import { usePrintDesk } from './use-print-desk';

interface PrintOptionsProps {
  onClose: () => void;
  invoiceData: InvoicePrintData;
  initialMode?: PrintKind;
}

/** "Print options": the settings of a print with a preview of their own. It tells outcomes itself and stays open. */
export function PrintPreviewModal({ open, ...options }: PrintOptionsProps & { open: boolean }) {
  const { t } = useTranslation('printing');
  return (
    <Modal open={open} onClose={options.onClose} title={t('options.title')} size="wide" rawContent>
      <PrintOptions {...options} />
    </Modal>
  );
}

function PrintOptions({ onClose, invoiceData, initialMode }: PrintOptionsProps) {
  const { t } = useTranslation('printing');
  const { doc, receipt, mode, panel, picker, print, savePdf } = usePrintDesk(invoiceData, initialMode);
  const [status, setStatus] = useState<PrintNotice>();
  const [busy, setBusy] = useState(false);
  useOpenWhileSaving(busy);

  async function run(work: () => Promise<PrintNotice | undefined>) {
    setStatus(undefined);
    setBusy(true);
    setStatus(await work());
    setBusy(false);
  }

  const actions = (
    <>
      <Button color="inherit" disabled={busy} onClick={onClose}>
        {t('options.close')}
      </Button>
      <Button variant="outlined" startIcon={<PictureAsPdf />} disabled={busy} onClick={() => run(savePdf)}>
        {t('preview.savePdf')}
      </Button>
      <Button
        variant="contained"
        startIcon={<Print />}
        disabled={busy}
        data-shortcut="CTRL_P"
        onClick={() => run(() => print({ quiet: true }).then(printOutcomeToast))}
      >
        {t(`options.print.${mode}`)}
      </Button>
    </>
  );

  return (
    <DialogBody actions={actions}>
      {/* The preview gives way in a low window, so that the dialog itself need not scroll. */}
      <Stack sx={{ gap: 1.5, maxHeight: 'calc(100vh - 232px)' }}>
        <PrintSettingsPanel
          {...panel}
          disabled={busy}
          showDisablePreview={false}
          printer={<PrinterPicker {...picker} disabled={busy} />}
        />
        {status && (
          <Alert severity={status.kind} sx={{ flexShrink: 0, overflowWrap: 'anywhere' }}>
            {status.text}
          </Alert>
        )}
        <Box sx={{ display: 'flex', flexDirection: 'column', minHeight: 0 }}>
          {receipt && (
            <ReceiptView lines={receipt.lines} rows={receipt.rows} columns={receipt.paper.columns} height={520} />
          )}
          {doc && <DocumentPage html={doc.html} page={doc.page} title={t('preview.frame')} height={560} />}
        </Box>
      </Stack>
    </DialogBody>
  );
}
