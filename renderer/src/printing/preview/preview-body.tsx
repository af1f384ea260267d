import Edit from '@mui/icons-material/Edit';
import LocalShipping from '@mui/icons-material/LocalShipping';
import PictureAsPdf from '@mui/icons-material/PictureAsPdf';
import Print from '@mui/icons-material/Print';
import PrintOutlined from '@mui/icons-material/PrintOutlined';
import Button, { type ButtonProps } from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { endPrintWait } from '@renderer/foundation/page/leave-guards';
import { Panel } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { ewayBillInvoiceOf } from '@shared/eway-bills/eway-bill-invoice';
import { txnTypeOf } from '@shared/printing/document-kinds';
import type { InvoicePrintData } from '@shared/printing/print-data';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { EWayBillDialog } from '../eway-bill/eway-bill-dialog';
import { PrinterPicker } from '../printers/printer-picker';
import { DocumentPage } from './document-page';
import { PrintPreviewModal } from './print-preview-modal';
import { PrintSettingsPanel } from './print-settings-panel';
import { ReceiptView } from './receipt-view';
import { usePrintDesk } from './use-print-desk';

/** What the preview was opened for. It is done once. */
export type FirstAction = 'print' | 'eway';

interface PreviewBodyProps {
  data: InvoicePrintData;
  firstAction?: FirstAction;
  /** Draws the title around the buttons. */
  header: (actions: ReactNode) => ReactNode;
  onEdit?: () => void;
}

/** A loaded document with its buttons, its settings and its page. */
export function PreviewBody({ data, firstAction, header, onEdit }: PreviewBodyProps) {
  const { t } = useTranslation('printing');
  const { doc, receipt, mode, panel, picker, ...desk } = usePrintDesk(data);
  const hasEwayBill =
    useFeature('eway_bill_enabled') &&
    txnTypeOf(data) === TxnTypeConstant.TXN_TYPE_SALE &&
    getUtilitySettings().getGSTEnabled();
  const [dialog, setDialog] = useState<'eway' | 'options' | undefined>(
    firstAction === 'eway' && hasEwayBill ? 'eway' : undefined,
  );
  const closeDialog = () => setDialog(undefined);

  const printing = useAction();
  const print = () => printing.run(t('print.failed'), async () => void (await desk.print()));
  const saving = useAction();
  const savePdf = () =>
    saving.run(t('preview.pdfFailed'), async () => {
      const outcome = await desk.savePdf();
      if (outcome) showToast[outcome.kind](outcome.text);
    });

  const waitsToPrint = useRef(firstAction === 'print');
  function onDrawn() {
    if (!waitsToPrint.current) return;
    waitsToPrint.current = false;
    void print();
    endPrintWait();
  }
  useEffect(() => {
    if (receipt) onDrawn();
  });
  useEffect(() => endPrintWait, []);

  return (
    <>
      {header(
        <Stack direction="row" sx={{ justifyContent: 'flex-end', gap: 1 }}>
          {hasEwayBill && (
            <Action
              label={t('preview.ewayBill')}
              startIcon={<LocalShipping />}
              data-shortcut="CTRL_E"
              onClick={() => setDialog('eway')}
            />
          )}
          {onEdit && <Action label={t('preview.edit')} startIcon={<Edit />} onClick={onEdit} />}
          <Action label={t('preview.savePdf')} startIcon={<PictureAsPdf />} loading={saving.busy} onClick={savePdf} />
          <Action
            label={t('preview.printOptions')}
            startIcon={<PrintOutlined />}
            onClick={() => setDialog('options')}
          />
          <Action
            label={t('preview.print')}
            variant="contained"
            startIcon={<Print />}
            data-shortcut="CTRL_P"
            loading={printing.busy}
            onClick={print}
          />
        </Stack>,
      )}
      <Panel padding="sm">
        <PrintSettingsPanel
          {...panel}
          disabled={printing.busy}
          printer={<PrinterPicker {...picker} disabled={printing.busy} />}
        />
      </Panel>
      <Panel padding="none" sx={{ display: 'flex', flexDirection: 'column', minHeight: 0, overflow: 'hidden' }}>
        {receipt && (
          <ReceiptView lines={receipt.lines} rows={receipt.rows} columns={receipt.paper.columns} height={800} />
        )}
        {doc && <DocumentPage html={doc.html} page={doc.page} title={t('preview.frame')} onLoad={onDrawn} />}
      </Panel>
      {dialog === 'eway' && <EWayBillDialog open invoice={ewayBillInvoiceOf(data)} onClose={closeDialog} />}
      {dialog === 'options' && <PrintPreviewModal open invoiceData={data} initialMode={mode} onClose={closeDialog} />}
    </>
  );
}

function Action({ label, ...button }: ButtonProps & { label: string }) {
  return (
    <Button size="small" variant="outlined" loadingPosition="start" {...button} sx={{ whiteSpace: 'nowrap' }}>
      {label}
    </Button>
  );
}
