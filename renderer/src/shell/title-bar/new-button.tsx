import Add from '@mui/icons-material/Add';
import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import Tooltip from '@mui/material/Tooltip';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { featureOn, useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { titleBar } from '@renderer/theme/tokens';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { Kbd } from '../shortcuts/kbd';
import { BarMenu } from './bar-menu';
import { NEW_MENU_CHECKS, visibleNewMenuEntries } from './new-menu-entries';

/** Opens a new document or record of any kind that the user may add. The filled button of a screen is the page's own. */
export function NewButton({ compact }: { compact: boolean }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { allowed } = useUrpAccess(NEW_MENU_CHECKS);
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  useSettingsSnapshot();
  const entries = visibleNewMenuEntries(allowed, featureOn);
  if (entries.length === 0) return null;

  const label = t('shell.new.button');
  const open = (route: string) => {
    setAnchor(null);
    requestLeave(() => navigate(route));
  };
  return (
    <>
      <Tooltip title={compact ? label : undefined}>
        <Button
          variant="outlined"
          size="small"
          aria-label={label}
          aria-haspopup="menu"
          aria-expanded={anchor !== null}
          data-shortcut="CTRL_ENTER"
          onClick={({ currentTarget }) => setAnchor(currentTarget)}
          sx={{ gap: 0.5, px: 1, minWidth: titleBar.newButtonCompact }}
        >
          <Add fontSize="small" />
          {!compact && label}
          <ArrowDropDown fontSize="small" />
        </Button>
      </Tooltip>
      <BarMenu anchor={anchor} onClose={() => setAnchor(null)}>
        {entries.map(({ id, labelKey, route, shortcut }) => (
          <MenuItem key={id} onClick={() => open(route)}>
            <Box component="span" sx={{ flex: 1 }}>
              {t(labelKey)}
            </Box>
            <Kbd combo={shortcut} />
          </MenuItem>
        ))}
      </BarMenu>
    </>
  );
}
