/*
 * Gives the form's top bar a labelled switch that leaves the focus in the field being typed in,
 * and a reverse-charge switch built on it that shows only while both of its features are on.
 */
import FormControlLabel from '@mui/material/FormControlLabel';
import Switch from '@mui/material/Switch';
import { KEEPS_TYPING } from '@renderer/foundation/page/left-field';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import type { MouseEvent } from 'react';
import { useFormTexts } from '../form-texts';

interface SwitchProps {
  checked: boolean;
  onChange: (on: boolean) => void;
}

/** A switch of a form's top bar. */
export function BarSwitch({ label, checked, disabled, onChange }: SwitchProps & { label: string; disabled?: boolean }) {
  /** The label itself would take the focus from the field in use. */
  const turn = (event: MouseEvent) => {
    // Keeps the browser from passing the click on to the switch, which would report a second
    // change.
    event.preventDefault();
    if (!disabled) onChange(!checked);
  };
  return (
    <FormControlLabel
      label={label}
      disabled={disabled}
      control={<Switch size="small" checked={checked} onChange={(_, on) => onChange(on)} />}
      {...KEEPS_TYPING}
      slotProps={{ typography: { variant: 'body2', noWrap: true, onClick: turn } }}
      sx={{ m: 0, gap: 0.5 }}
    />
  );
}

export function ReverseChargeSwitch(props: SwitchProps) {
  const t = useFormTexts();
  // Both features are read before the `&&` below, since hooks must run in the same order at every
  // render.
  const inUse = useFeature('is_rcm_enabled');
  const gstOn = useFeature('gst_enabled');
  return inUse && gstOn && <BarSwitch label={t('footer.reverseCharge')} {...props} />;
}
