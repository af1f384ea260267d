/*
 * Asks whether to go on with a document although its stock is low, and hands the answer to onClose
 * as true or false. The dialog is open as long as `ask` is given. A yes with the box ticked first
 * switches the warning off in the settings and then goes on.
 */
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { showToast } from '@renderer/foundation/page/toasts';
import { saveSetting } from '@renderer/foundation/settings/save-settings';
import { useLast } from '@renderer/foundation/state/use-last';
import { Queries } from '@shared/settings/keys';
import { useState } from 'react';
import { useFormTexts } from '../form-texts';
import { AskedItems } from './asked-items';
import type { StockWarning } from './low-stock';

export function LowStockConfirmDialog({ ask, onClose }: { ask?: StockWarning; onClose: (goOn: boolean) => void }) {
  const t = useFormTexts();
  const shown = useLast(ask);
  const [neverAgain, setNeverAgain] = useState(false);

  const confirm = async () => {
    // Clears the box for the next time. The check below still sees the old value, as a state
    // change shows up only in the next render.
    setNeverAgain(false);
    if (neverAgain) {
      // A failed save is merely reported; the document goes on all the same.
      const result = await saveSetting(Queries.SETTING_SHOW_LOW_STOCK_DIALOG, '0');
      if (!result.ok) showToast.warning(result.message);
    }
    onClose(true);
  };

  const message = shown && (
    <AskedItems about={t(`lowStock.${shown.message}`)} names={shown.items} question={t('lowStock.question')}>
      <FormControlLabel
        label={t('lowStock.neverAgain')}
        control={<Checkbox checked={neverAgain} onChange={(_, on) => setNeverAgain(on)} />}
      />
    </AskedItems>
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
