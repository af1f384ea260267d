import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import type { ItemUnitListRow } from '@shared/ipc/operations/items';

interface UnitSelectProps {
  label: string;
  units: readonly ItemUnitListRow[];
  value: number | undefined;
  onChange: (unitId: number) => void;
  error?: boolean;
  autoFocus?: boolean;
}

export function UnitSelect({ units, value, onChange, ...field }: UnitSelectProps) {
  const isKnown = units.some(({ id }) => id === value);
  return (
    <TextField {...field} select value={isKnown ? value : ''} onChange={({ target }) => onChange(Number(target.value))}>
      {units.map(({ id, unitName, shortName }) => (
        <MenuItem key={id} value={id}>{`${unitName} (${shortName})`}</MenuItem>
      ))}
    </TextField>
  );
}
