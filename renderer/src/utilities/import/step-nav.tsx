import Button, { type ButtonProps } from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import type { StepProps } from './use-sheet-import';

/** The way back, and the button that leads on. */
export function ImportStepNav({ work, backTo, ...action }: StepProps & ButtonProps & { backTo: 'upload' | 'map' }) {
  return (
    <Stack direction="row" sx={{ justifyContent: 'space-between' }}>
      <Button color="inherit" disabled={work.busy} onClick={() => work.change({ step: backTo })}>
        {work.t('back')}
      </Button>
      <Button variant="contained" loading={work.busy} {...action} />
    </Stack>
  );
}
