/*
 * Shows one unit with its conversions as a numbered list, and a button to add another. It holds no
 * state: the lines arrive ready to read, and adding is left to the caller. Without a callback the
 * button is not drawn.
 */
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { FILL_COLUMN_SX, Panel } from '@renderer/foundation/page/screens';
import type { ItemUnitListRow } from '@shared/ipc/operations/items';
import { useTranslation } from 'react-i18next';
import { PaneHeading } from '../pane-heading';
import type { UnitConversionLine } from './unit-rules';

interface UnitPaneProps {
  unit: ItemUnitListRow;
  /**
   * Each `text` is shown as it is, in the order given; the `id` serves as the key of its line.
   */
  conversions: readonly UnitConversionLine[];
  /** Left out for a user who may add none. */
  onAddConversion?: () => void;
}

/** One unit and what it converts to. */
export function UnitPane({ unit, conversions, onAddConversion }: UnitPaneProps) {
  const { t } = useTranslation('items', { keyPrefix: 'units' });
  // The heading stands outside the panel that scrolls, so its button stays in view above a long
  // list. Without conversions a note appears, and the list below it is empty.
  return (
    <Stack sx={{ ...FILL_COLUMN_SX, gap: 1 }}>
      <PaneHeading title={unit.unitName} subtitle={unit.shortName}>
        {onAddConversion && (
          <Button size="small" variant="outlined" onClick={onAddConversion}>
            {t('addConversion')}
          </Button>
        )}
      </PaneHeading>
      <Panel sx={{ flex: 1, overflow: 'auto' }}>
        <Typography variant="sectionTitle" component="h3" sx={{ mb: 1 }}>
          {t('conversionsTitle')}
        </Typography>
        {conversions.length === 0 && <Typography variant="secondary">{t('noConversions')}</Typography>}
        <Stack component="ol" sx={{ m: 0, gap: 1, paddingInlineStart: 3, '& ::marker': { color: 'text.secondary' } }}>
          {conversions.map(({ id, text }) => (
            <Typography key={id} component="li">
              {text}
            </Typography>
          ))}
        </Stack>
      </Panel>
    </Stack>
  );
}
