/*
 * Turns a report document into an Excel file or a print and tells the user how it went.
 * useDocumentActions joins the build callback with a busy state, and ReportDocumentActions puts
 * two buttons on top of it. Both kinds go through runReportDocumentAction, which waits for the
 * outcome and picks the toast.
 */
import Download from '@mui/icons-material/Download';
import Print from '@mui/icons-material/Print';
import Button from '@mui/material/Button';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { tr } from '@renderer/foundation/grid/report-texts';
import { showToast } from '@renderer/foundation/page/toasts';
import { exportReportExcel, printReportDocument } from '@renderer/foundation/reports/send-report';
import { useAction } from '@renderer/foundation/requests/use-action';
import { runPrint } from '@renderer/printing/printers/run-print';
import type { ReportDocument } from '@shared/reports/report-document';
import type { TFunction } from 'i18next';
import { useTranslation } from 'react-i18next';

type DocumentKind = 'excel' | 'print';

/**
 * Serves twice: as the text handed to useAction along with the action, and as the toast for a
 * failure that brings no message.
 */
const FAILED = 'The report could not be exported.';

/**
 * Gives copies, so the columns passed in keep their own headers. A column without a headerName is
 * looked up as an empty text.
 */
export const withTranslatedHeaders = (t: TFunction<'reports'>, columns: readonly GridColumn[]): GridColumn[] =>
  columns.map((column) => ({ ...column, headerName: tr(t, 'columns', column.headerName ?? '') }));

async function runReportDocumentAction(kind: DocumentKind, document: ReportDocument): Promise<void> {
  const { success, canceled, message } = await (kind === 'excel'
    ? exportReportExcel(document)
    : runPrint('regular', () => printReportDocument(document), { quiet: true }));
  // A success without a message stays silent, and so does a canceled action, which is no failure
  // to the user.
  if (success && message) showToast.success(message);
  if (!success && !canceled) showToast.error(message || FAILED);
}

export interface DocumentActions {
  disabled: boolean;
  run(kind: DocumentKind): void;
}

/** Export and print, one at a time. The document is built only when one starts. */
export function useDocumentActions(build: () => ReportDocument, disabled = false): DocumentActions {
  const { busy, run } = useAction();
  // Both kinds are held back while either one runs, as well as while the caller disables them.
  return { disabled: disabled || busy, run: (kind) => run(FAILED, () => runReportDocumentAction(kind, build())) };
}

/** The two buttons, for a document outside the frame's header. */
export function ReportDocumentActions({ build, disabled }: { build: () => ReportDocument; disabled?: boolean }) {
  const { t } = useTranslation('reports');
  const actions = useDocumentActions(build, disabled);
  const button = (kind: DocumentKind) =>
    ({ variant: 'outlined', disabled: actions.disabled, onClick: () => actions.run(kind) }) as const;
  return (
    <>
      <Button {...button('excel')} startIcon={<Download />}>
        {t('layout.exportExcel')}
      </Button>
      <Button {...button('print')} startIcon={<Print />}>
        {t('layout.print')}
      </Button>
    </>
  );
}
