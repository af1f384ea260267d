import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { showToast } from '@renderer/foundation/page/toasts';
import { saveSetting } from '@renderer/foundation/settings/save-settings';
import { useLast } from '@renderer/foundation/state/use-last';
import { weight } from '@renderer/theme/tokens';
import { Queries } from '@shared/settings/keys';
import { useState } from 'react';
import { useFormTexts } from '../form-texts';
import type { StockWarning } from './low-stock';

export function LowStockConfirmDialog({ ask, onClose }: { ask?: StockWarning; onClose: (goOn: boolean) => void }) {
  const t = useFormTexts();
  const shown = useLast(ask);
  const [neverAgain, setNeverAgain] = useState(false);

  const confirm = async () => {
    setNeverAgain(false);
    if (neverAgain) {
      const result = await saveSetting(Queries.SETTING_SHOW_LOW_STOCK_DIALOG, '0');
      if (!result.ok) showToast.warning(result.message);
    }
    onClose(true);
  };

  const message = shown && (
    <Stack sx={{ gap: 1 }}>
      <Typography>{t(`lowStock.${shown.message}`)}</Typography>
      <Typography sx={{ fontWeight: weight.bold, whiteSpace: 'pre-line', maxHeight: '40vh', overflow: 'auto' }}>
        {shown.items.join('\n')}
      </Typography>
      <Typography>{t('lowStock.question')}</Typography>
      <FormControlLabel
        label={t('lowStock.neverAgain')}
        control={<Checkbox checked={neverAgain} onChange={(_, on) => setNeverAgain(on)} />}
      />
    </Stack>
  );
  return (
    <ConfirmDialog
      open={ask !== undefined}
      title={t('lowStock.title')}
      message={message}
      confirmLabel={t('lowStock.yes')}
      cancelLabel={t('lowStock.no')}
      onConfirm={confirm}
      onCancel={() => onClose(false)}
    />
  );
}
