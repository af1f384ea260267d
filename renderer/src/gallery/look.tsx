/*
 * Shows the look of the window on one page: the language and colour scheme controls, colour
 * swatches, a sample line in each type variant, and the motion specimen. Colours are given as
 * theme paths and not as fixed values, so the swatches follow the scheme chosen at the top. The
 * type samples are taken from the keys of the type tokens, so a variant added there turns up
 * without a change here.
 */
import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { LanguageSwitcher } from '@renderer/settings/sections/language-switcher';
import { ColorModeSelector } from '@renderer/theme/color-mode-selector';
import { radiusSx, type TypeVariant, type } from '@renderer/theme/tokens';
import { MotionSpecimen } from './motion';
import { Specimen } from './specimen';

/**
 * Each entry is used three times: as the background of its swatch, as the caption beside it and as
 * the React key, so a path may appear just once. A new token has to be added by hand, unlike a new
 * type variant.
 */
const COLORS = [
  'tokens.canvas',
  'tokens.surfacePaper',
  'tokens.surfaceSubtle',
  'tokens.border',
  'tokens.outline',
  'tokens.positive',
  'tokens.negative',
  'tokens.sale',
  'tokens.purchase',
  'tokens.warningTone',
  'tokens.infoTone',
  'tokens.brand',
  'tokens.chipBlue',
  'tokens.chipViolet',
  'tokens.chipGreen',
  'tokens.chipRed',
  'tokens.chipAmber',
  'tokens.chart3',
  'nav.bg',
  'nav.accent',
];

/** Language, colour scheme, colours and type. */
export function LookGroup() {
  // The type list is a grid of two columns. Each variant's wrapper has display set to contents, so
  // it makes no box of its own and its name and sample become cells of that grid; with a normal
  // box the names and samples would not line up. The cast is needed because Object.keys is typed
  // as plain strings.
  return (
    <PageShell maxWidth={1200}>
      <Specimen title="Language and colour scheme">
        <Panel>
          <ColorModeSelector />
          <Box sx={{ mt: 2 }}>
            <LanguageSwitcher />
          </Box>
        </Panel>
      </Specimen>
      <Specimen title="Colours">
        <Box sx={{ display: 'grid', gridTemplateColumns: 'repeat(auto-fill, minmax(150px, 1fr))', gap: 1 }}>
          {COLORS.map((path) => (
            <Box key={path} sx={{ display: 'flex', alignItems: 'center', gap: 1 }}>
              <Box
                sx={{
                  width: 32,
                  height: 32,
                  flexShrink: 0,
                  bgcolor: path,
                  border: 1,
                  borderColor: 'divider',
                  borderRadius: radiusSx.control,
                }}
              />
              <Typography variant="caption" noWrap>
                {path}
              </Typography>
            </Box>
          ))}
        </Box>
      </Specimen>
      <Specimen title="Type">
        <Panel>
          <Box
            sx={{
              display: 'grid',
              gridTemplateColumns: 'minmax(90px, auto) 1fr',
              columnGap: 3,
              rowGap: 1,
              alignItems: 'baseline',
            }}
          >
            {(Object.keys(type) as TypeVariant[]).map((variant) => (
              <Box key={variant} sx={{ display: 'contents' }}>
                <Typography variant="caption" color="textSecondary">
                  {variant}
                </Typography>
                <Typography variant={variant} component="div" noWrap>
                  Sale invoice 1,234,567.89
                </Typography>
              </Box>
            ))}
          </Box>
        </Panel>
      </Specimen>
      <MotionSpecimen />
    </PageShell>
  );
}
