/*
 * Builds the header buttons by which a list is exported or printed, and tells the user how that
 * went. Both buttons pass on the title, columns and rows of the current render, and both hand
 * their result to the same function, which turns it into a toast.
 */
import Download from '@mui/icons-material/Download';
import Print from '@mui/icons-material/Print';
import { useTranslation } from 'react-i18next';
import type { PageAction } from '../page-header';
import { showToast } from '../toasts';
import { type ExportColumn, exportListToExcel, type ListOutputResult, printList } from './list-output';

interface ListOutputOptions {
  kind?: PageAction['kind'];
  /** False leaves the print out. */
  print?: boolean;
  /** The period the list shows, for the printed page. */
  period?: string;
}

/**
 * A result without a message, or with any other status, passes silently.
 */
function report({ status, message }: ListOutputResult): void {
  if (status === 'saved' && message) showToast.success(message);
  if (status === 'failed' && message) showToast.error(message);
}

/** "Export to Excel" and "Print" of a list's header, for the rows it now shows. */
export function useListOutputActions<Row>(
  title: string,
  columns: readonly ExportColumn<Row>[],
  rows: readonly Row[],
  { kind = 'secondary', print = true, period }: ListOutputOptions = {},
): PageAction[] {
  const { t } = useTranslation();
  // With no rows both buttons are disabled, so neither output is started for an empty list.
  const shared = { kind, disabled: rows.length === 0 };
  const exporting: PageAction = {
    ...shared,
    id: 'export',
    label: t('list.export'),
    icon: <Download />,
    testId: 'list-export',
    onClick: async () => report(await exportListToExcel(title, columns, rows)),
  };
  const printing: PageAction = {
    ...shared,
    id: 'print',
    label: t('list.print'),
    icon: <Print />,
    testId: 'list-print',
    onClick: async () => report(await printList(title, columns, rows, period)),
  };
  // Export stays first, whether or not print is left out.
  return print ? [exporting, printing] : [exporting];
}
