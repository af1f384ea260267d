/*
 * Shows the theme's motion styles on four cards, with one button that switches the reloading state
 * and one that changes the figures. Each card passes its index to the entry styles, which is how
 * they can start one after the other.
 */
import TrendingUp from '@mui/icons-material/TrendingUp';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Paper from '@mui/material/Paper';
import Typography from '@mui/material/Typography';
import {
  cardEnter,
  fadeInSx,
  hoverLift,
  prefersReducedMotion,
  refreshing,
  rowEnter,
  valueChange,
} from '@renderer/theme/motion';
import { useState } from 'react';
import { Specimen } from './specimen';

/** Cards that enter one after the other, lift under the pointer, and shimmer while they reload. */
export function MotionSpecimen() {
  const [reloading, setReloading] = useState(false);
  // Each card shows this times its place: 1200 gives 1200, 2400, 3600 and 4800, and one click
  // makes them 1250, 2500, 3750 and 5000. The amount is also the key of the figure's element, so
  // React mounts a new element on each change and the value animation plays again; without the key
  // it would keep the old element.
  const [amount, setAmount] = useState(1200);
  return (
    <Specimen title="Motion">
      <Box sx={{ display: 'flex', gap: 1, mb: 1 }}>
        <Button onClick={() => setReloading(!reloading)}>{reloading ? 'Stop reloading' : 'Reload'}</Button>
        <Button onClick={() => setAmount(amount + 50)}>Change the figures</Button>
      </Box>
      <Box sx={{ display: 'grid', gridTemplateColumns: 'repeat(auto-fill, minmax(180px, 1fr))', gap: 2 }}>
        {['Sales', 'Purchases', 'Receivable', 'Payable'].map((name, index) => (
          <Box key={name} sx={cardEnter(index)}>
            <Paper sx={[refreshing(reloading), hoverLift, { p: 2 }]}>
              <TrendingUp className="kpi-icon" color="primary" />
              <Typography variant="secondary" component="p" sx={rowEnter(index)}>
                {name}
              </Typography>
              <Typography key={amount} variant="kpi" component="p" sx={valueChange}>
                {amount * (index + 1)}
              </Typography>
            </Paper>
          </Box>
        ))}
      </Box>
      {prefersReducedMotion() && (
        <Typography variant="secondary" sx={fadeInSx}>
          The system asks for reduced motion.
        </Typography>
      )}
    </Specimen>
  );
}
