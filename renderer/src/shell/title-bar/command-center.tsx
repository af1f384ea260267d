import Search from '@mui/icons-material/Search';
import ButtonBase from '@mui/material/ButtonBase';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { KEEPS_TYPING } from '@renderer/foundation/page/left-field';
import { heights, radiusSx, titleBar } from '@renderer/theme/tokens';
import { useTranslation } from 'react-i18next';
import { useWindowActive } from '../chrome/window-state';
import { openGlobalSearch } from '../open-search';
import { Kbd } from '../shortcuts/kbd';
import { formatShortcut } from '../shortcuts/key-names';

const SHORTCUT = 'Mod+K';

/** Opens the global search; it looks like the field that it stands for. */
export function CommandCenter({ compact }: { compact: boolean }) {
  const { t } = useTranslation();
  const active = useWindowActive();
  const label = t('shell.search');
  const button = {
    ...KEEPS_TYPING,
    'aria-label': label,
    'aria-keyshortcuts': 'Control+K Meta+K',
    onClick: openGlobalSearch,
  };
  return (
    // The focus comes back from the search, and a tooltip would stay with it.
    <Tooltip disableFocusListener title={`${label} (${formatShortcut(SHORTCUT)})`}>
      {compact ? (
        <IconButton {...button}>
          <Search />
        </IconButton>
      ) : (
        <ButtonBase
          {...button}
          sx={{
            gap: 1,
            px: 1,
            width: `clamp(${titleBar.pillMinWidth}px, 100vw - 1120px, ${titleBar.pillMaxWidth}px)`,
            height: heights.control,
            border: 1,
            borderColor: 'divider',
            borderRadius: radiusSx.pill,
            bgcolor: 'action.hover',
            color: 'text.secondary',
            ...(active && {
              '&:hover': { borderColor: 'text.secondary' },
              '&.Mui-focusVisible': { borderColor: 'primary.main' },
            }),
          }}
        >
          <Search fontSize="small" />
          <Typography variant="body2" noWrap sx={{ flex: 1, textAlign: 'left' }}>
            {t('shell.searchPlaceholder')}
          </Typography>
          <Kbd combo={SHORTCUT} />
        </ButtonBase>
      )}
    </Tooltip>
  );
}
