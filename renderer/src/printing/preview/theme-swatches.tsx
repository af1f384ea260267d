/*
 * Shows a fixed palette as round radio buttons, twelve to a row, and reports the one picked. The
 * mark follows from the color prop alone, so it moves only when the owner passes the new colour
 * back.
 */
import Box from '@mui/material/Box';
import Radio from '@mui/material/Radio';
import RadioGroup from '@mui/material/RadioGroup';
import Tooltip from '@mui/material/Tooltip';
import { V8_THEME_COLORS } from '@shared/printing/theme-colors';
import { useTranslation } from 'react-i18next';

/**
 * With border-box the swatch stays 20 pixels wide when choosing it widens the border from 1 to 3,
 * so the grid does not shift.
 */
const SWATCH_SX = {
  width: 20,
  height: 20,
  borderRadius: '50%',
  boxSizing: 'border-box',
  borderStyle: 'solid',
} as const;
const RADIO_SX = {
  p: 0,
  '&.Mui-disabled': { opacity: 0.5 },
  '&.Mui-focusVisible': { outline: 2, outlineOffset: 1 },
} as const;

interface ThemeSwatchesProps {
  color: string;
  disabled?: boolean;
  onChange: (color: string) => void;
}

/** The colours that a theme in one colour can have. */
export function ThemeSwatches({ color, disabled, onChange }: ThemeSwatchesProps) {
  const { t } = useTranslation('printing');
  // Upper and lower case count as equal: '#AABBCC' finds '#aabbcc', and the palette's own spelling
  // becomes the value that a radio must match. A colour outside the palette gives '', which marks
  // none.
  const chosen = V8_THEME_COLORS.find((swatch) => swatch.toLowerCase() === color.toLowerCase()) ?? '';
  return (
    <RadioGroup
      aria-label={t('panel.themeColour')}
      value={chosen}
      onChange={(_event, swatch) => onChange(swatch)}
      sx={{ display: 'grid', gridTemplateColumns: 'repeat(12, auto)', gap: '2px' }}
    >
      {V8_THEME_COLORS.map((swatch) => (
        <Tooltip key={swatch} title={swatch} describeChild>
          <Radio
            value={swatch}
            disabled={disabled}
            sx={RADIO_SX}
            slotProps={{ input: { 'aria-label': swatch } }}
            icon={<Box sx={{ ...SWATCH_SX, bgcolor: swatch, borderWidth: 1, borderColor: 'divider' }} />}
            checkedIcon={<Box sx={{ ...SWATCH_SX, bgcolor: swatch, borderWidth: 3, borderColor: 'text.primary' }} />}
          />
        </Tooltip>
      ))}
    </RadioGroup>
  );
}
