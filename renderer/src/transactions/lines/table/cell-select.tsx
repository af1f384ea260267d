import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { BEFORE_NUMBER } from '@renderer/foundation/forms/typed-choices';
import { useState } from 'react';

const ARROW = <ArrowDropDown fontSize="small" className="faint" />;

interface CellSelectProps {
  label: string;
  value: number;
  shown: string;
  choices: readonly { value: number; label: string }[];
  disabled?: boolean;
  /** A figure that is typed on it is meant for the number behind it. */
  isBeforeNumber?: boolean;
  onChange: (value: number) => void;
}

/** A drop-down that is a plain button until it opens; the toolkit's own costs more to draw than the rest of a line. */
export function CellSelect({ label, value, shown, choices, disabled, isBeforeNumber, onChange }: CellSelectProps) {
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const choose = (chosen: number) => {
    setAnchor(null);
    if (chosen !== value) onChange(chosen);
  };
  return (
    <>
      <button
        type="button"
        role="combobox"
        className="cell-select side-by-side"
        aria-label={label}
        aria-haspopup="listbox"
        aria-expanded={anchor !== null}
        title={shown}
        value={shown}
        disabled={disabled}
        {...(isBeforeNumber && BEFORE_NUMBER)}
        onClick={({ currentTarget }) => setAnchor(currentTarget)}
        onKeyDown={(event) => {
          if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
          event.preventDefault();
          setAnchor(event.currentTarget);
        }}
      >
        <span>{shown}</span>
        {ARROW}
      </button>
      {anchor && (
        <Menu
          open
          anchorEl={anchor}
          onClose={() => setAnchor(null)}
          slotProps={{ list: { role: 'listbox', 'aria-label': label }, paper: { sx: { maxHeight: 360 } } }}
        >
          {choices.map((choice) => (
            <MenuItem
              key={choice.value}
              role="option"
              selected={choice.value === value}
              aria-selected={choice.value === value}
              onClick={() => choose(choice.value)}
            >
              {choice.label}
            </MenuItem>
          ))}
        </Menu>
      )}
    </>
  );
}
