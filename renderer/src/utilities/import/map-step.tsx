import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Chip from '@mui/material/Chip';
import MenuItem from '@mui/material/MenuItem';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { Panel } from '@renderer/foundation/page/screens';
import { ImportStepNav } from './step-nav';
import type { StepProps } from './use-sheet-import';

const NO_COLUMN = 0;

export function ImportMapStep({ work }: StepProps) {
  const { t, mapping } = work;
  const { fileName, headers, headerRow, headerChoices, fields, rowCount } = work.file!;
  const columns = headers.map((header, at) => ({ n: at + 1, header: header || '-' }));
  const taken = Object.values(mapping);
  const leftOut = headers.filter((header, at) => header && !taken.includes(at + 1));
  return (
    <>
      <Panel sx={{ display: 'grid', gap: 2.5 }}>
        <Stack direction="row" sx={{ alignItems: 'center', gap: 1, flexWrap: 'wrap' }}>
          <Typography variant="sectionTitle" component="h2" sx={{ overflowWrap: 'anywhere' }}>
            {t('mapTitle', { file: fileName })}
          </Typography>
          <Chip label={t('columnsDetected', { count: headers.length, rows: rowCount })} />
        </Stack>
        <TextField
          select
          size="small"
          label={t('headerRow')}
          disabled={work.busy}
          value={headerRow}
          onChange={({ target }) => work.chooseHeaderRow(Number(target.value))}
          sx={{ '& .MuiSelect-select': { overflow: 'hidden', textOverflow: 'ellipsis' } }}
        >
          {headerChoices.map(({ rowNumber, text }) => (
            <MenuItem key={rowNumber} value={rowNumber}>
              {t('headerOption', { row: rowNumber, text })}
            </MenuItem>
          ))}
        </TextField>
        <Box sx={{ display: 'grid', gap: 2.5, gridTemplateColumns: 'repeat(auto-fill, minmax(260px, 1fr))' }}>
          {fields.map(({ field }) => (
            <TextField
              key={field}
              select
              size="small"
              label={t(`field.${field}`)}
              disabled={work.busy}
              value={mapping[field] ?? (field === 'name' ? '' : NO_COLUMN)}
              onChange={({ target }) => work.mapColumn(field, Number(target.value))}
              // The name's label has its star already.
              slotProps={{ select: { required: field === 'name' } }}
            >
              {field !== 'name' && <MenuItem value={NO_COLUMN}>{t('skipField')}</MenuItem>}
              {columns.map((column) => (
                <MenuItem key={column.n} value={column.n}>
                  {t('columnOption', column)}
                </MenuItem>
              ))}
            </TextField>
          ))}
        </Box>
        {!mapping.name && <Alert severity="warning">{t('nameRequired')}</Alert>}
        {leftOut.length > 0 && (
          <Typography variant="body2">{t('leftOut', { columns: leftOut.join(' · ') })}</Typography>
        )}
        <Typography variant="caption" color="textSecondary">
          {t('signHint')}
        </Typography>
      </Panel>
      <ImportStepNav work={work} backTo="upload" disabled={!mapping.name} onClick={work.check}>
        {t('checkBtn')}
      </ImportStepNav>
    </>
  );
}
