import InputBase from '@mui/material/InputBase';
import MenuItem from '@mui/material/MenuItem';
import Select from '@mui/material/Select';

interface CellSelectProps {
  label: string;
  value: number;
  shown: string;
  choices: readonly { value: number; label: string }[];
  /** A first entry that does something else; without a value, no typed letter chooses it. */
  action?: { label: string; run: () => void };
  disabled?: boolean;
  onChange: (value: number) => void;
}

/** The other kinds of field take longer to draw than the rest of a line. */
const PLAIN = <InputBase disableInjectingGlobalStyles />;

/** A drop-down of a line. Its narrow cell may show less than the list does. */
export function CellSelect({ label, value, shown, choices, action, disabled, onChange }: CellSelectProps) {
  return (
    <Select
      className="cell-select"
      variant="standard"
      input={PLAIN}
      SelectDisplayProps={{ 'aria-label': label, title: shown }}
      MenuProps={{ slotProps: { list: { 'aria-label': label }, paper: { sx: { maxHeight: 360 } } } }}
      value={value}
      renderValue={() => shown}
      disabled={disabled}
      onChange={({ target }) => target.value !== undefined && onChange(target.value)}
    >
      {action && <MenuItem onClick={action.run}>{action.label}</MenuItem>}
      {choices.map((choice) => (
        <MenuItem key={choice.value} value={choice.value}>
          {choice.label}
        </MenuItem>
      ))}
    </Select>
  );
}
