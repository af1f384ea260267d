/*
 * Shows the checked rows of an import on two tabs, valid and faulty, before the import is started.
 * All state lives in the shared work object: this step reads the preview, tab and current edit
 * from it and reports tab changes and the start of the import back. The import button stays
 * disabled while no row is valid.
 */
import Alert from '@mui/material/Alert';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { PageTabs } from '@renderer/foundation/page/page-tabs';
import { FILL_COLUMN_SX } from '@renderer/foundation/page/screens';
import { IMPORT_KINDS, PREVIEW_ROW_LIMIT } from './import-kinds';
import { RowsTable } from './rows-table';
import { ImportStepNav } from './step-nav';
import type { StepProps } from './use-sheet-import';

export function ImportCheckStep({ work }: StepProps) {
  const { t, tab, editing } = work;
  // The step relies on an existing preview and must not be rendered before there is one. The
  // counts come from the preview and not from the filtered rows, so a row held on the tab by an
  // edit does not change them.
  const { rows, validCount, invalidCount } = work.preview!;
  // A row that another correction has made right stays until what is typed in it is done.
  const ofTab = rows.filter(({ valid, rowNumber }) => valid === (tab === 'valid') || rowNumber === editing?.rowNumber);
  const caption = (text: string) => (
    <Typography variant="caption" color="textSecondary">
      {text}
    </Typography>
  );
  // The table takes at most PREVIEW_ROW_LIMIT rows, and a caption gives the tab's full number when
  // there are more. Keying the table by tab mounts it anew on a switch, so its local state does
  // not carry over.
  return (
    <>
      <Stack sx={{ ...FILL_COLUMN_SX, gap: 1, '& > *': { flexShrink: 0 } }}>
        <PageTabs
          label={t('steps.preview')}
          value={tab}
          onChange={(tab) => work.change({ tab })}
          tabs={[
            { value: 'valid', label: t('validTab', { count: validCount }) },
            { value: 'errors', label: t('errorTab', { count: invalidCount }) },
          ]}
        />
        {invalidCount > 0 && <Alert severity="info">{t('errorsSkipped')}</Alert>}
        {IMPORT_KINDS[work.kind].correctable && caption(t('editHint'))}
        <RowsTable key={tab} work={work} rows={ofTab.slice(0, PREVIEW_ROW_LIMIT)} />
        {ofTab.length > PREVIEW_ROW_LIMIT && caption(t('rowsShown', { shown: PREVIEW_ROW_LIMIT, count: ofTab.length }))}
      </Stack>
      <ImportStepNav work={work} backTo="map" disabled={validCount === 0} onClick={work.runImport}>
        {t('importBtn', { count: validCount })}
      </ImportStepNav>
    </>
  );
}
