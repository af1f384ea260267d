import { visuallyHidden } from './form-action-bar';

/** An invisible button that only its shortcut presses. */
export function StandBy({ label, shortcut, onClick }: { label: string; shortcut: string; onClick: () => void }) {
  return (
    <button type="button" style={visuallyHidden} tabIndex={-1} data-shortcut={shortcut} onClick={onClick}>
      {label}
    </button>
  );
}
