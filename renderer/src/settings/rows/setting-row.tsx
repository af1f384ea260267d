import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { WrongEntries, WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { fieldWidth, sp } from '@renderer/theme/tokens';
import type { ReactNode } from 'react';

export const SETTING_CONTROL_WIDTH = fieldWidth.lg;
export const SETTING_ROW_HEIGHT = 48;

/** Each setting is saved by itself, so a wrong one holds no form, such as that of a dialog over the page. */
const WRONG_SETTINGS = new WrongEntries();

/** The element that describes a control. */
export const helpIdOf = (controlId: string): string => `${controlId}-help`;

export interface SettingRowProps {
  id?: string;
  label: ReactNode;
  help?: ReactNode;
  /** The control that the label names. */
  htmlFor?: string;
  labelId?: string;
  /** The control under the label, as wide as the row. */
  stacked?: boolean;
  /** For a row that depends on the one above. */
  indent?: boolean;
  /** Greys the label. */
  disabled?: boolean;
  controlWidth?: number | 'auto';
  /** The control. */
  children?: ReactNode;
}

/** One row of a settings page. The page's search highlights rows by their class. */
export function SettingRow({
  id,
  label,
  help,
  htmlFor,
  labelId,
  stacked = false,
  indent = false,
  controlWidth = SETTING_CONTROL_WIDTH,
  disabled = false,
  children,
}: SettingRowProps) {
  return (
    <Box
      id={id}
      className="setting-row"
      sx={{
        display: 'flex',
        flexDirection: stacked ? 'column' : 'row',
        alignItems: stacked ? 'stretch' : 'center',
        gap: stacked ? sp.xs : sp.md,
        minHeight: SETTING_ROW_HEIGHT,
        py: 0.75,
        // Room for the highlight, beside the text.
        mx: -sp.xs,
        px: sp.xs,
        ...(indent && { paddingInlineStart: sp.xs + sp.lg }),
      }}
    >
      <Box sx={{ flex: stacked ? 'none' : 1, minWidth: 0 }}>
        <Typography
          id={labelId}
          variant="body1"
          {...(htmlFor ? { component: 'label', htmlFor } : { component: 'div' })}
          color={disabled ? 'textDisabled' : undefined}
          sx={{ display: 'block' }}
        >
          {label}
        </Typography>
        {help && (
          <Typography id={htmlFor && helpIdOf(htmlFor)} variant="caption" component="div" color="textSecondary">
            {help}
          </Typography>
        )}
      </Box>
      {children && (
        <Box sx={stacked ? { maxWidth: '100%' } : { width: controlWidth, maxWidth: '48%', flexShrink: 0 }}>
          <WrongEntriesContext value={WRONG_SETTINGS}>{children}</WrongEntriesContext>
        </Box>
      )}
    </Box>
  );
}
