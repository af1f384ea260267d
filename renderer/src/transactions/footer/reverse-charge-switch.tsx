import FormControlLabel from '@mui/material/FormControlLabel';
import Switch from '@mui/material/Switch';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { useFormTexts } from '../form-texts';

interface SwitchProps {
  checked: boolean;
  onChange: (on: boolean) => void;
}

/** A switch of a form's top bar. */
export function BarSwitch({ label, checked, disabled, onChange }: SwitchProps & { label: string; disabled?: boolean }) {
  return (
    <FormControlLabel
      label={label}
      disabled={disabled}
      control={<Switch size="small" checked={checked} onChange={(_, on) => onChange(on)} />}
      slotProps={{ typography: { variant: 'body2', noWrap: true } }}
      sx={{ m: 0, gap: 0.5 }}
    />
  );
}

export function ReverseChargeSwitch(props: SwitchProps) {
  const t = useFormTexts();
  const inUse = useFeature('is_rcm_enabled');
  const gstOn = useFeature('gst_enabled');
  return inUse && gstOn && <BarSwitch label={t('footer.reverseCharge')} {...props} />;
}
