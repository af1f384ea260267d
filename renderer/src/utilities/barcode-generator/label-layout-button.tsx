/*
 * Lets the user decide what each line of a label says, either from fixed choices or as text of
 * their own. The layout belongs to the caller, and each choice or keystroke is reported at once as
 * a complete new layout, so there is nothing to confirm and closing the popover discards nothing.
 * The only state here is the element the popover hangs on.
 */
import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import Button from '@mui/material/Button';
import Popover from '@mui/material/Popover';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { fieldWidth } from '@renderer/theme/tokens';
import { barcodeTextTooLong } from '@shared/printing/barcodes/label-queue';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type LabelLayout, type LabelLine, type LabelTextChoice, LINE_CHOICES } from './label-texts';

/**
 * The order of the keys in LINE_CHOICES sets the order of the rows.
 */
const LINES = Object.keys(LINE_CHOICES) as LabelLine[];

/** Opens the choice of what a label's three lines say. */
export function LabelLayoutButton({
  layout,
  onChange,
}: {
  layout: LabelLayout;
  onChange: (layout: LabelLayout) => void;
}) {
  const { t } = useTranslation('utilities', { keyPrefix: 'barcode' });
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  // Merges on two levels, so the other lines and the other field of this line survive. A line with
  // the custom text 'Sale' that is switched to another choice keeps 'Sale', and shows it again
  // when CUSTOM is chosen once more.
  const change = (line: LabelLine, to: Partial<LabelLayout[LabelLine]>) =>
    onChange({ ...layout, [line]: { ...layout[line], ...to } });
  // The text field exists only for a line set to CUSTOM. Too long a text brings a hint under the
  // field but is still passed on.
  return (
    <>
      <Button
        size="small"
        variant="outlined"
        endIcon={<ArrowDropDown />}
        aria-haspopup="true"
        onClick={({ currentTarget }) => setAnchor(currentTarget)}
      >
        {t('layout')}
      </Button>
      <Popover
        open={anchor !== null}
        anchorEl={anchor}
        onClose={() => setAnchor(null)}
        anchorOrigin={{ vertical: 'bottom', horizontal: 'left' }}
      >
        <Stack sx={{ p: 2, gap: 2 }}>
          <Typography variant="sectionTitle">{t('labelText')}</Typography>
          {LINES.map((line) => (
            <Stack key={line} direction="row" sx={{ gap: 1, alignItems: 'flex-start' }}>
              <FilterSelect<LabelTextChoice>
                label={t(`lines.${line}`)}
                value={layout[line].choice}
                options={LINE_CHOICES[line].map((value) => ({ value, label: t(`choices.${value}`) }))}
                onChange={(choice) => change(line, { choice })}
              />
              {layout[line].choice === 'CUSTOM' && (
                <TextField
                  label={t('choices.CUSTOM')}
                  value={layout[line].custom}
                  onChange={({ target }) => change(line, { custom: target.value })}
                  helperText={barcodeTextTooLong(layout[line].custom) && t('longText')}
                  sx={{ width: fieldWidth.lg }}
                />
              )}
            </Stack>
          ))}
        </Stack>
      </Popover>
    </>
  );
}
