import Box from '@mui/material/Box';
import { TxnPrefixSettings } from '../editors/txn-prefix-settings';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRow } from '../rows/switch-row';

export function NumberingSection() {
  return (
    <SettingGroup>
      <SwitchRow setting="auto_numbering_enabled" />
      <Box id="settings-invoice-prefix" sx={{ mt: 1 }}>
        <TxnPrefixSettings />
      </Box>
    </SettingGroup>
  );
}
