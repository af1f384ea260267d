import Alert from '@mui/material/Alert';
import Step from '@mui/material/Step';
import StepLabel from '@mui/material/StepLabel';
import Stepper from '@mui/material/Stepper';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell } from '@renderer/foundation/page/screens';
import { MAX_ROW } from '@shared/imports/limits';
import { ImportCheckStep } from './check-step';
import type { ImportKind } from './import-kinds';
import { ImportMapStep } from './map-step';
import { ImportPickStep } from './pick-step';
import { ImportSummary } from './summary-step';
import { STEPS, type StepProps, useSheetImport } from './use-sheet-import';

const STEP_VIEWS = { upload: ImportPickStep, map: ImportMapStep, preview: ImportCheckStep, summary: ImportSummary };

export const ImportPartiesPage = () => <ImportPage kind="parties" />;
export const ImportItemsPage = () => <ImportPage kind="items" />;

/** Leads through the import of a workbook: choose it, map its columns, check its rows, read the outcome. */
function ImportPage({ kind }: { kind: ImportKind }) {
  const work = useSheetImport(kind);
  const { t, step, error, change } = work;
  const StepView = STEP_VIEWS[step];
  useUnsavedChanges(step === 'map' || step === 'preview', {
    title: t('leaveTitle'),
    message: t('leaveMessage'),
    confirmLabel: t('leaveConfirm'),
    cancelLabel: t('leaveCancel'),
  });
  const unreadRows = step !== 'upload' && (work.result ?? work.file)?.unreadRows;
  return (
    <PageShell fill={step === 'preview'}>
      <PageHeader title={t('title')} info={t('description')} backTo={{ label: t('list'), href: `/${kind}` }} />
      <ImportStepper work={work} />
      {error && (
        <Alert severity="error" onClose={() => change({ error: '' })}>
          {error}
        </Alert>
      )}
      {Boolean(unreadRows) && <Alert severity="warning">{t('unreadRows', { count: unreadRows, last: MAX_ROW })}</Alert>}
      <StepView work={work} />
    </PageShell>
  );
}

function ImportStepper({ work: { t, step } }: StepProps) {
  return (
    <Stepper activeStep={STEPS.indexOf(step)}>
      {STEPS.map((name) => (
        <Step key={name}>
          <StepLabel>{t(`steps.${name}`)}</StepLabel>
        </Step>
      ))}
    </Stepper>
  );
}
