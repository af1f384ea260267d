import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import ButtonGroup from '@mui/material/ButtonGroup';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { useTheme } from '@mui/material/styles';
import Tooltip from '@mui/material/Tooltip';
import { readStored, writeStored } from '@renderer/local-storage';
import { heights } from '@renderer/theme/tokens';
import { type ReactNode, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { StandBy } from './stand-by';

const FORM_ACTION_BAR_HEIGHT = heights.actionBar;

/** One way to save, such as "Save & Print". */
export interface SplitAction {
  /**
   * This is what gets stored as the last choice, so a stored id that no longer matches a variant
   * falls back to the default.
   */
  id: string;
  label: string;
  run: () => void;
  /**
   * Set as data-shortcut on the main button and the menu entry, and it also gives the variant a
   * StandBy.
   */
  shortcut?: string;
}

export interface FormActionBarProps {
  start?: ReactNode;
  /** A row of `SummaryFigure`. */
  summary?: ReactNode;
  /**
   * Delete, Cancel and Save are each drawn only if their handler is given.
   */
  onCancel?: () => void;
  cancelLabel?: string;
  onDelete?: () => void;
  deleteLabel?: string;
  onSave?: () => void;
  saveLabel?: string;
  /**
   * Blocks Delete, Cancel and the variants, and shows the Save button as loading.
   */
  saving?: boolean;
  saveDisabled?: boolean;
  /** Why saving is disabled. */
  disabledReason?: string;
  /** Whether the user has the right to save. */
  maySave?: boolean;
  /**
   * An empty list draws no group, and a single variant gets a button without the menu arrow.
   */
  split?: readonly SplitAction[];
  /** Where the window's local storage keeps the variant used last. */
  splitRememberKey?: string;
  /**
   * The id of a variant, used while no remembered id matches; if it matches none either, the first
   * variant is taken.
   */
  splitDefault?: string;
}

/** The variant on the main button: the remembered one, else the default, else the first. */
export const splitMainAction = (
  split: readonly SplitAction[],
  remembered?: string | null,
  fallback?: string,
): SplitAction | undefined =>
  split.find(({ id }) => id === remembered) ?? split.find(({ id }) => id === fallback) ?? split[0];

export function FormActionBar({
  start,
  summary,
  onCancel,
  cancelLabel,
  onDelete,
  deleteLabel,
  onSave,
  saveLabel,
  saving = false,
  saveDisabled = false,
  disabledReason,
  maySave = true,
  split = [],
  splitRememberKey,
  splitDefault,
}: FormActionBarProps) {
  const { t } = useTranslation('forms');
  // A running save is left out here, so it brings up no tooltip; the variants add it to their own
  // condition below.
  const disabled = saveDisabled || !maySave;
  // A missing right outranks the form's own reason, since mending the entries would not enable
  // saving then.
  const reason = maySave ? disabledReason : t('shell.noRight');
  return (
    <Box
      sx={{
        display: 'flex',
        flexWrap: 'wrap',
        alignItems: 'center',
        gap: 2,
        px: 2,
        py: 1,
        minHeight: FORM_ACTION_BAR_HEIGHT,
        flexShrink: 0,
        borderTop: 1,
        borderColor: 'divider',
      }}
    >
      {start && (
        <Box data-bar-start sx={{ display: 'flex', alignItems: 'center', gap: 1 }}>
          {start}
        </Box>
      )}
      {summary && <Box sx={{ display: 'flex', alignItems: 'center', gap: 3 }}>{summary}</Box>}
      <Tooltip title={disabled ? reason : undefined} describeChild>
        <Box sx={{ position: 'relative', display: 'flex', alignItems: 'center', gap: 1, marginInlineStart: 'auto' }}>
          {onDelete && (
            <Button color="error" onClick={onDelete} disabled={saving}>
              {deleteLabel ?? t('shell.delete')}
            </Button>
          )}
          {onCancel && (
            <Button color="inherit" onClick={onCancel} disabled={saving} data-shortcut="CTRL_W">
              {cancelLabel ?? t('shell.cancel')}
            </Button>
          )}
          {split.length > 0 && (
            <SplitGroup
              split={split}
              disabled={saving || disabled}
              rememberKey={splitRememberKey}
              fallback={splitDefault}
            />
          )}
          {onSave && (
            <Button
              variant="contained"
              onClick={onSave}
              disabled={disabled}
              loading={saving}
              data-shortcut="CTRL_S"
              data-saves
            >
              {saveLabel ?? t('shell.save')}
            </Button>
          )}
        </Box>
      </Tooltip>
    </Box>
  );
}

interface SplitGroupProps {
  split: readonly SplitAction[];
  /**
   * True during a save as well as when saving is not possible.
   */
  disabled: boolean;
  rememberKey?: string;
  fallback?: string;
}

/**
 * Keeps the last choice in state and, given a key, in local storage too.
 */
function SplitGroup({ split, disabled, rememberKey, fallback }: SplitGroupProps) {
  const { t } = useTranslation('forms');
  // Storage is read on the first render only, so another key given later does not load another
  // choice.
  const [remembered, setRemembered] = useState(() => (rememberKey ? readStored(rememberKey) : null));
  // Holds both whether the menu is open and where: null is closed, otherwise it is the element of
  // the whole button group, so the menu lines up with the group and not with the small arrow.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  // The menu's origins name physical sides, so the end of the line has to be turned round for
  // right-to-left text.
  const end = useTheme().direction === 'rtl' ? 'left' : 'right';
  // Worked out on every render, so a variant picked from the menu moves to the main button at
  // once. With "new" and "print" and nothing remembered, "new" is offered until "print" has been
  // run.
  const main = splitMainAction(split, remembered, fallback);
  // The choice is remembered before the action runs and whatever comes of it, so a refused save
  // still changes the main button.
  const run = (action: SplitAction) => {
    // A closing menu hands the focus back, which must come before a refused save moves it to the field to mend.
    flushSync(() => setAnchor(null));
    setRemembered(action.id);
    // Without a key the choice lasts only as long as this group stays mounted.
    if (rememberKey) writeStored(rememberKey, action.id);
    action.run();
  };
  // Menu entries exist only while the menu is open, so each variant with a shortcut also gets a
  // StandBy that is there all the time, disabled together with the group.
  return (
    <>
      <ButtonGroup variant="outlined" disabled={disabled}>
        {main && (
          <Button data-saves data-shortcut={main.shortcut} onClick={() => run(main)}>
            {main.label}
          </Button>
        )}
        {split.length > 1 && (
          <Button
            aria-label={t('shell.moreSaveActions')}
            aria-haspopup="menu"
            aria-expanded={Boolean(anchor)}
            onClick={(event) => setAnchor(event.currentTarget.parentElement)}
            sx={{ px: 0.5 }}
          >
            <ArrowDropDown fontSize="small" />
          </Button>
        )}
      </ButtonGroup>
      <Menu
        open={Boolean(anchor)}
        anchorEl={anchor}
        onClose={() => setAnchor(null)}
        anchorOrigin={{ vertical: 'top', horizontal: end }}
        transformOrigin={{ vertical: 'bottom', horizontal: end }}
      >
        {split.map((action) => (
          <MenuItem
            key={action.id}
            selected={action.id === main?.id}
            data-shortcut={action.shortcut}
            onClick={() => run(action)}
          >
            {action.label}
          </MenuItem>
        ))}
      </Menu>
      {split.map(
        (action) =>
          action.shortcut && (
            <StandBy
              key={action.id}
              label={action.label}
              shortcut={action.shortcut}
              disabled={disabled}
              aria-hidden
              data-saves
              onClick={() => run(action)}
            />
          ),
      )}
    </>
  );
}
