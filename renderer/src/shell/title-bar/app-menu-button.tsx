/*
 * An icon button that opens the application menu below itself by passing its own element to
 * `popupAppMenuBelow`. Its `data-shortcut` mark ties it to the Alt key and is left out if
 * `listenForAlt` is false; the icon inherits its colour from the surrounding span.
 */
import MenuIcon from '@mui/icons-material/Menu';
import Box from '@mui/material/Box';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { useTranslation } from 'react-i18next';
import { popupAppMenuBelow } from '../chrome/to-core';

interface AppMenuButtonProps {
  color: string;
  /** Whether a lone Alt presses it, too. */
  listenForAlt?: boolean;
}

/** Opens the application menu. */
export function AppMenuButton({ color, listenForAlt = true }: AppMenuButtonProps) {
  const label = useTranslation().t('shell.appMenuNative');
  return (
    <Box component="span" sx={{ color }}>
      <Tooltip title={label}>
        <IconButton
          color="inherit"
          data-shortcut={listenForAlt ? 'ALT' : undefined}
          aria-label={label}
          aria-haspopup="menu"
          onClick={({ currentTarget }) => void popupAppMenuBelow(currentTarget)}
        >
          <MenuIcon />
        </IconButton>
      </Tooltip>
    </Box>
  );
}
