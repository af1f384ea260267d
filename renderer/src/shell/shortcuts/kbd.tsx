import Box from '@mui/material/Box';
import { radiusSx } from '@renderer/theme/tokens';
import { type ShortcutPlatform, shortcutParts } from './key-names';

const CAP_HEIGHT = { small: 20, medium: 24 } as const;
const CAP_PADDING = { small: 4, medium: 8 } as const;

interface KbdProps {
  /** Such as "Alt+S" or "Mod+K". */
  combo: string;
  platform?: ShortcutPlatform;
  size?: keyof typeof CAP_HEIGHT;
}

/** A combination of keys, drawn as key caps. */
export function Kbd({ combo, platform, size = 'small' }: KbdProps) {
  const parts = shortcutParts(combo, platform);
  return (
    <Box
      component="span"
      role="img"
      dir="ltr"
      aria-label={parts.join(' ')}
      sx={{ display: 'inline-flex', flexShrink: 0, gap: '4px' }}
    >
      {parts.map((part) => (
        <Box
          key={part}
          component="kbd"
          data-key={part}
          sx={{
            display: 'inline-flex',
            alignItems: 'center',
            justifyContent: 'center',
            boxSizing: 'border-box',
            height: CAP_HEIGHT[size],
            minWidth: CAP_HEIGHT[size],
            px: `${CAP_PADDING[size]}px`,
            border: 1,
            borderBottomWidth: 2,
            borderColor: 'divider',
            borderRadius: radiusSx.control,
            bgcolor: 'background.paper',
            color: 'text.secondary',
            typography: 'caption',
            fontWeight: 'fontWeightMedium',
            // Part of the picture, so that it does not count as the wording of a button around it.
            '&::before': { content: 'attr(data-key)' },
          }}
        />
      ))}
    </Box>
  );
}
