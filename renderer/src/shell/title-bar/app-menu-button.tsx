import MenuIcon from '@mui/icons-material/Menu';
import Box from '@mui/material/Box';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { onLoneAlt } from '@renderer/foundation/input/lone-alt';
import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { popupAppMenuBelow } from '../chrome/to-core';

interface AppMenuButtonProps {
  color: string;
  /** Whether a lone Alt opens the menu too. */
  listenForAlt?: boolean;
}

/** Opens the application menu. */
export function AppMenuButton({ color, listenForAlt = true }: AppMenuButtonProps) {
  const { t } = useTranslation();
  const button = useRef<HTMLButtonElement>(null);

  useEffect(() => {
    if (listenForAlt) return onLoneAlt(() => void popupAppMenuBelow(button.current!));
  }, [listenForAlt]);

  const label = t('shell.appMenuNative');
  return (
    <Box component="span" sx={{ color }}>
      <Tooltip title={label}>
        <IconButton
          ref={button}
          color="inherit"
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
