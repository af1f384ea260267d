import Download from '@mui/icons-material/Download';
import Print from '@mui/icons-material/Print';
import type { GridApi } from '@mui/x-data-grid';
import { rowsAsShown } from '@renderer/foundation/grid/rows-as-shown';
import type { PageAction } from '@renderer/foundation/page/page-header';
import { showToast } from '@renderer/foundation/page/toasts';
import { useAction } from '@renderer/foundation/requests/use-action';
import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import {
  type ExportColumn,
  exportListToExcel,
  type ListOutputResult,
  printList,
  type WorkbookColumns,
} from './list-output';

interface ListOutputOptions<Row> {
  kind?: PageAction['kind'];
  /** False leaves the print out. */
  print?: boolean;
  /** The period the list shows, for the printed page. */
  period?: string;
  /** The firm whose rows the list shows, for its heading; without one it is the company's default firm. */
  firmId?: number;
  workbook?: WorkbookColumns<Row>;
  /** The grid that shows the rows; the output follows its sort and its column filters. */
  grid?: RefObject<GridApi | null>;
}

function report({ status, message }: ListOutputResult): void {
  if (status === 'saved' && message) showToast.success(message);
  if (status === 'failed' && message) showToast.error(message);
}

/** "Export to Excel" and "Print" of a list's header, for the rows it now shows. */
export function useListOutputActions<Row>(
  title: string,
  columns: readonly ExportColumn<Row>[],
  rows: readonly Row[],
  { kind = 'secondary', print = true, period, firmId, workbook = () => columns, grid }: ListOutputOptions<Row> = {},
): PageAction[] {
  const { t } = useTranslation();
  const { busy, run } = useAction();
  const shared = { kind, disabled: busy || rows.length === 0 };
  const exporting: PageAction = {
    ...shared,
    id: 'export',
    label: t('list.export'),
    icon: <Download />,
    testId: 'list-export',
    onClick: () =>
      run(t('errors.generic'), async () =>
        report(await exportListToExcel(title, await workbook(), rowsAsShown(rows, grid), firmId)),
      ),
  };
  const printing: PageAction = {
    ...shared,
    id: 'print',
    label: t('list.print'),
    icon: <Print />,
    testId: 'list-print',
    onClick: () =>
      run('', async () => report(await printList(title, columns, rowsAsShown(rows, grid), period, firmId))),
  };
  return print ? [exporting, printing] : [exporting];
}
