import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { type KeyboardEvent, useRef, useState } from 'react';

const ARROW = <ArrowDropDown fontSize="small" className="faint" />;

/** After this long a letter begins another name, as in the toolkit's own drop-downs. */
const PAUSE_MS = 750;

interface Choice {
  value: number;
  label: string;
}

interface CellSelectProps {
  label: string;
  value: number;
  shown: string;
  choices: readonly Choice[];
  /** A first entry that does something else; no typed letter chooses it. */
  action?: { label: string; run: () => void };
  disabled?: boolean;
  onChange: (value: number) => void;
}

/** A blank is part of a name; Enter chooses. */
const keepBlank = (event: KeyboardEvent) => event.key === ' ' && event.preventDefault();

/** The next choice that is named so. One letter again and again goes from each name with it to the next. */
export function choiceNamed(choices: readonly Choice[], typed: string, value: number): Choice | undefined {
  const name = new Set(typed).size === 1 ? typed.charAt(0) : typed;
  const current = choices.findIndex((choice) => choice.value === value);
  const first = name.length === 1 ? current + 1 : Math.max(current, 0);
  return [...choices.slice(first), ...choices.slice(0, first)].find(({ label }) =>
    label.toLowerCase().startsWith(name),
  );
}

/** A drop-down that is a plain button until it opens; the toolkit's own costs more to draw than the rest of a line. */
export function CellSelect({ label, value, shown, choices, action, disabled, onChange }: CellSelectProps) {
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const typed = useRef({ name: '', at: 0 });
  const choose = (chosen: number) => {
    setAnchor(null);
    if (chosen !== value) onChange(chosen);
  };
  const hearKey = (event: KeyboardEvent<HTMLElement>) => {
    const { key, timeStamp, ctrlKey, metaKey, altKey } = event;
    if (key === 'ArrowDown' || key === 'ArrowUp') {
      event.preventDefault();
      setAnchor(event.currentTarget);
    }
    const begun = timeStamp - typed.current.at < PAUSE_MS ? typed.current.name : '';
    if (key.length > 1 || ctrlKey || metaKey || altKey || (key === ' ' && !begun)) return;
    event.preventDefault();
    const name = begun + key.toLowerCase();
    const found = choiceNamed(choices, name, value);
    typed.current = { name: found ? name : '', at: timeStamp };
    if (found) choose(found.value);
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
        onClick={({ currentTarget }) => setAnchor(currentTarget)}
        onKeyDown={hearKey}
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
          {action && (
            <MenuItem
              role="option"
              onClick={() => {
                setAnchor(null);
                action.run();
              }}
            >
              {action.label}
            </MenuItem>
          )}
          {choices.map((choice) => (
            <MenuItem
              key={choice.value}
              role="option"
              data-value={choice.value}
              selected={choice.value === value}
              aria-selected={choice.value === value}
              onClick={() => choose(choice.value)}
              onKeyUp={keepBlank}
            >
              {choice.label}
            </MenuItem>
          ))}
        </Menu>
      )}
    </>
  );
}
