/** Present and pressed by keyboard shortcuts, but out of view. */
const visuallyHidden = {
  position: 'absolute',
  width: '1px',
  height: '1px',
  margin: '-1px',
  padding: 0,
  border: 0,
  overflow: 'hidden',
  clip: 'rect(0 0 0 0)',
  whiteSpace: 'nowrap',
} as const;

interface StandByProps {
  label: string;
  shortcut: string;
  disabled?: boolean;
  /** For an action that a visible control offers too. */
  'aria-hidden'?: boolean;
  onClick: () => void;
}

/** An invisible button that only its shortcut presses. */
export function StandBy({ label, shortcut, ...button }: StandByProps) {
  return (
    <button {...button} type="button" style={visuallyHidden} tabIndex={-1} data-shortcut={shortcut}>
      {label}
    </button>
  );
}
