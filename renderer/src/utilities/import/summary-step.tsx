import CheckCircle from '@mui/icons-material/CheckCircle';
import Alert from '@mui/material/Alert';
import AlertTitle from '@mui/material/AlertTitle';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { CenteredCard } from '@renderer/foundation/page/screens';
import { NO_VALID_ROWS } from '@shared/imports/limits';
import { useNavigate } from 'react-router';
import { IMPORT_KINDS, PREVIEW_ROW_LIMIT } from './import-kinds';
import type { StepProps } from './use-sheet-import';

const CREATED = ['createdGroups', 'createdCategories', 'createdUnits'] as const;
const SWITCHES = ['switchedOn', 'stillOff'] as const;

export function ImportSummary({ work }: StepProps) {
  const { t, kind } = work;
  const navigate = useNavigate();
  const result = work.result!;
  const { message, failedRows } = result;
  return (
    <>
      {result.success ? (
        <CenteredCard>
          <CheckCircle color="success" sx={{ fontSize: '3.5rem' }} />
          <Typography variant="detailTitle" component="h2">
            {t('done')}
          </Typography>
          <Typography sx={{ my: 1 }}>
            {t('doneText', { imported: result.importedCount, total: result.totalRows })}
          </Typography>
          {CREATED.filter((key) => result[key]?.length).map((key) => (
            <Typography key={key} variant="body2" color="textSecondary">
              {t(key, { names: result[key]?.join(', ') })}
            </Typography>
          ))}
          {SWITCHES.filter((key) => result[key].length > 0).map((key) => (
            <Typography key={key} variant="body2" color="textSecondary">
              {t(key, { names: result[key].map((name) => t(`switch.${name}`)).join(', ') })}
            </Typography>
          ))}
        </CenteredCard>
      ) : (
        <Alert severity="error">
          {message === NO_VALID_ROWS ? t('noValidRows') : t('importFailed', { error: message })}
        </Alert>
      )}
      {failedRows.length > 0 && (
        <Alert severity="warning" sx={{ '& .MuiAlert-message': { flex: 1 } }}>
          <AlertTitle>{t('failedRows', { count: failedRows.length })}</AlertTitle>
          <Box sx={{ maxHeight: 240, overflow: 'auto' }}>
            {failedRows.slice(0, PREVIEW_ROW_LIMIT).map(({ rowNumber, name, errors }) => (
              <div key={rowNumber}>
                {t('failedRow', { row: rowNumber, name, errors: errors.map((code) => t(`error.${code}`)).join(' ') })}
              </div>
            ))}
          </Box>
        </Alert>
      )}
      <Stack direction="row" sx={{ justifyContent: 'center', gap: 1 }}>
        <Button variant="outlined" onClick={() => work.change({ step: 'upload' })}>
          {t('another')}
        </Button>
        <Button variant="contained" onClick={() => navigate(`/${kind}`)}>
          {t(IMPORT_KINDS[kind].viewList)}
        </Button>
      </Stack>
    </>
  );
}
