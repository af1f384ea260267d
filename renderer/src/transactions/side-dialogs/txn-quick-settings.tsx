import Close from '@mui/icons-material/Close';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Divider from '@mui/material/Divider';
import Drawer from '@mui/material/Drawer';
import FormControlLabel from '@mui/material/FormControlLabel';
import Switch from '@mui/material/Switch';
import Typography from '@mui/material/Typography';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { useSettingsRight } from '@renderer/foundation/rights/settings-right';
import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { heights } from '@renderer/theme/tokens';
import { Queries } from '@shared/settings/keys';
import { getter, isOne, notZero } from '@shared/settings/stored-settings';
import { useId, useState } from 'react';
import { useFormTexts } from '../form-texts';
import { TXN_FORM_SETTING_KEYS } from '../kinds/setting-keys';
import { saveFormSetting } from './save-form-setting';

const KEYS = { ...TXN_FORM_SETTING_KEYS, printCopy: Queries.SETTING_PRINT_COPY_NUMBER };
type Entry = keyof typeof KEYS;

const SECTIONS: Readonly<Record<string, readonly Entry[]>> = {
  transaction: [
    'quickEntry',
    'txnRefNo',
    'txnTime',
    'discount',
    'roundOff',
    'poDetails',
    'displayName',
    'paymentTerm',
    'placeOfSupply',
    'ewayBill',
    'billToBill',
    'printCopy',
  ],
  columns: [
    'freeQty',
    'itemDescription',
    'itemCount',
    'itemwiseDiscount',
    'showItemCode',
    'showItemCategory',
    'showItemHsn',
    'lastFiveSalePrice',
  ],
};

const ON_UNLESS_ZERO: readonly Entry[] = ['poDetails', 'placeOfSupply', 'ewayBill', 'printCopy'];

interface TxnQuickSettingsProps {
  open: boolean;
  onClose: () => void;
  onOpenExtras?: () => void;
}

/** The form's settings at its side; each is saved at once, for the whole company. */
export function TxnQuickSettings({ open, onClose, onOpenExtras }: TxnQuickSettingsProps) {
  const t = useFormTexts();
  const titleId = useId();
  const maySet = useSettingsRight();
  return (
    <Drawer
      anchor="right"
      open={open}
      onClose={onClose}
      slotProps={{ paper: { role: 'dialog', 'aria-labelledby': titleId, sx: { width: 320 } } }}
    >
      <Box
        sx={{
          display: 'flex',
          alignItems: 'center',
          justifyContent: 'space-between',
          py: 1,
          paddingInline: '16px 8px',
        }}
      >
        <Typography id={titleId} variant="pageTitle" component="h2">
          {t('quickSettings.title')}
        </Typography>
        <ActionIcon label={t('quickSettings.close')} icon={<Close />} onClick={onClose} />
      </Box>
      <Box sx={{ px: 2, pb: 2, overflow: 'auto' }}>
        {onOpenExtras && (
          <Button fullWidth variant="outlined" onClick={onOpenExtras}>
            {t('extraFields.title')}
          </Button>
        )}
        {Object.entries(SECTIONS).map(([section, entries]) => (
          <Box key={section} sx={{ mt: 2 }}>
            <Typography variant="overline" component="h3" color="textSecondary">
              {t(`quickSettings.${section}`)}
            </Typography>
            <Divider sx={{ my: 0.5 }} />
            {entries.map((entry) => (
              <SettingSwitch key={entry} entry={entry} disabled={!maySet(KEYS[entry])} />
            ))}
          </Box>
        ))}
      </Box>
    </Drawer>
  );
}

/** Shows what is stored, not what was clicked. */
function SettingSwitch({ entry, disabled }: { entry: Entry; disabled: boolean }) {
  const t = useFormTexts();
  const settings = useSettingsSnapshot();
  const [busy, setBusy] = useState(false);
  const isOn = (ON_UNLESS_ZERO.includes(entry) ? notZero : isOne)(getter(settings), KEYS[entry]);
  const save = async (on: boolean) => {
    if (busy) return;
    setBusy(true);
    await saveFormSetting(KEYS[entry], on);
    setBusy(false);
  };
  return (
    <FormControlLabel
      label={t(`quickSettings.${entry}`)}
      labelPlacement="start"
      disabled={disabled}
      // A switch that was really disabled would lose the focus.
      control={
        <Switch
          size="small"
          checked={isOn}
          onChange={(_, on) => save(on)}
          slotProps={{ input: { role: 'switch', 'aria-disabled': busy } }}
        />
      }
      slotProps={{ typography: { variant: 'body2' } }}
      sx={{ display: 'flex', justifyContent: 'space-between', m: 0, minHeight: heights.control }}
    />
  );
}
