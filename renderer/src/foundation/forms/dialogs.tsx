import Close from '@mui/icons-material/Close';
import Box from '@mui/material/Box';
import Button, { type ButtonProps } from '@mui/material/Button';
import Dialog from '@mui/material/Dialog';
import DialogActions from '@mui/material/DialogActions';
import DialogContent from '@mui/material/DialogContent';
import DialogContentText from '@mui/material/DialogContentText';
import DialogTitle from '@mui/material/DialogTitle';
import { type Breakpoint, ThemeProvider } from '@mui/material/styles';
import Tooltip from '@mui/material/Tooltip';
import { isEarly } from '@renderer/foundation/input/early-press';
import { noteDialogSave } from '@renderer/foundation/input/save-dialogs';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { type LeaveGuard, useCloseOnLeave } from '@renderer/foundation/page/leave-guards';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { WrongEntries, WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { smallFields } from '@renderer/theme/default-sizes';
import {
  createContext,
  type KeyboardEvent,
  type ReactNode,
  type RefObject,
  use,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { enterSubmits } from './enter-submits';
import { FormTabContext } from './form-exit';

export const DIALOG_SIZES = { 'form-s': 'xs', 'form-m': 'sm', wide: 'md', full: false } as const satisfies Record<
  string,
  Breakpoint | false
>;

export interface DialogAction {
  label: string;
  /** A save that takes a while answers a promise. */
  onClick: () => unknown;
  disabled?: boolean;
  /** Why it is disabled. */
  disabledReason?: string;
  /** Shows a spinner and disables the button. */
  loading?: boolean;
  shortcut?: string;
}

interface PrimaryDialogAction extends DialogAction {
  icon?: ReactNode;
  color?: ButtonProps['color'];
  /** Takes the focus when the dialog opens. */
  autoFocus?: boolean;
}

interface DialogFooterProps {
  start?: ReactNode;
  /** False hides the Cancel button. */
  cancelLabel?: string | false;
  /** The Cancel button takes the focus when the dialog opens. */
  cancelFirst?: boolean;
  /** The next form waits behind the dialog. What is typed outside the dialog's fields is for that form, and cancels. */
  isBeforeForm?: boolean;
  secondaryAction?: DialogAction;
  primaryAction?: PrimaryDialogAction;
}

export interface ModalProps
  extends Pick<DialogFooterProps, 'primaryAction' | 'secondaryAction' | 'cancelLabel' | 'cancelFirst'> {
  open: boolean;
  /** Without a title there is neither title line nor close button. */
  title?: ReactNode;
  onClose?: () => void;
  children?: ReactNode;
  size?: keyof typeof DIALOG_SIZES;
  maxWidth?: Breakpoint;
  fullWidth?: boolean;
  footerStart?: ReactNode;
  /** A ready-made footer, used when no other footer option is given. */
  actions?: ReactNode;
  disableCloseButton?: boolean;
  submitOnEnter?: boolean;
  /** Without dividers above and below the content. */
  plain?: boolean;
  /** The content as it is: no content area and no footer. A form that lives in the dialog draws a `DialogBody`. */
  rawContent?: boolean;
  titleId?: string;
}

/** Mounts the dialog anew each time it opens, so that its form starts empty even if it was still fading out. */
export function Modal(options: ModalProps) {
  const [{ open, openings }, setSeen] = useState({ open: false, openings: 0 });
  if (options.open !== open) setSeen({ open: options.open, openings: openings + Number(options.open) });
  return openings > 0 && <MadeModal key={openings} {...options} />;
}

function MadeModal({
  open,
  title,
  onClose,
  children,
  size,
  maxWidth,
  fullWidth,
  footerStart,
  disableCloseButton = false,
  rawContent = false,
  titleId,
  ...body
}: ModalProps) {
  const { t } = useTranslation('forms');
  const hasTitle = title !== undefined && title !== null;
  const closeButton = hasTitle && !disableCloseButton;
  const enterAction = useRef<PrimaryDialogAction>(undefined);
  const closeGuard = useRef<CloseGuard>({});
  const [wrongEntries] = useState(() => new WrongEntries());
  const close =
    onClose &&
    (() => {
      const { isSaving, ask } = closeGuard.current;
      if (isSaving) return;
      if (ask) ask(onClose);
      else onClose();
    });
  useCloseOnLeave(() => open && onClose?.());

  const submit = (event: KeyboardEvent<HTMLElement>) => {
    if (event.key !== 'Enter' || event.shiftKey || event.ctrlKey || event.metaKey || event.altKey) return;
    if (event.defaultPrevented || event.nativeEvent.isComposing) return;
    const target = event.target as HTMLElement;
    // React also passes on key presses from popups that the dialog opened; they must not submit it.
    if (!event.currentTarget.contains(target) || !enterSubmits(target)) return;
    if (!enterAction.current || isEarly()) return;
    // A field may commit its text only on losing the focus, and that may be what enables the action.
    flushSync(() => target.blur());
    target.focus();
    const action = enterAction.current;
    if (!action || action.disabled || action.loading) return;
    event.preventDefault();
    event.stopPropagation();
    action.onClick();
  };

  return (
    <ThemeProvider theme={smallFields}>
      <Dialog
        open={open}
        // While it fades out it would still take a click, and the focus with it.
        inert={!open}
        onClose={close}
        maxWidth={size ? DIALOG_SIZES[size] : maxWidth}
        fullWidth={fullWidth}
        aria-labelledby={titleId}
        onKeyDown={submit}
        slotProps={{
          paper: { sx: size === 'full' ? { width: 'calc(100% - 64px)', height: 'calc(100% - 64px)' } : undefined },
        }}
      >
        {hasTitle && (
          <DialogTitle component="h2" sx={{ paddingInlineEnd: closeButton ? 7 : 3, overflowWrap: 'anywhere' }}>
            {title}
          </DialogTitle>
        )}
        {closeButton && (
          <Box sx={{ position: 'absolute', top: 12, insetInlineEnd: 16 }}>
            <ActionIcon label={t('dialogs.close')} icon={<Close />} onClick={() => close?.()} />
          </Box>
        )}
        <DialogCloseGuard value={open ? closeGuard : null}>
          <CloseContext value={close}>
            <EnterActionContext value={enterAction}>
              <WrongEntriesContext value={wrongEntries}>
                {rawContent ? (
                  children
                ) : (
                  <DialogBody {...body} start={footerStart}>
                    {children}
                  </DialogBody>
                )}
              </WrongEntriesContext>
            </EnterActionContext>
          </CloseContext>
        </DialogCloseGuard>
      </Dialog>
    </ThemeProvider>
  );
}

interface CloseGuard {
  /** Asked before the user closes a dialog that has unsaved changes. */
  ask?: LeaveGuard;
  isSaving?: boolean;
}

/** Undefined on a page. Null in a dialog that fades out, where nothing can be lost any more. */
export const DialogCloseGuard = createContext<RefObject<CloseGuard> | null | undefined>(undefined);

/** The user must learn how a save ended, so the dialog or tab around it stays until then. Every form sees to it itself. */
export function useOpenWhileSaving(saving: boolean): void {
  const closeGuard = use(DialogCloseGuard);
  const tab = use(FormTabContext);
  useLayoutEffect(() => (saving ? tab?.holdWork() : undefined), [tab, saving]);
  useLayoutEffect(() => {
    if (!closeGuard) return;
    const guard = closeGuard.current;
    guard.isSaving = saving;
    return () => {
      guard.isSaving = false;
    };
  }, [closeGuard, saving]);
}

/** Closes the dialog, after the question about what was typed in it. */
const CloseContext = createContext<(() => void) | undefined>(undefined);

/** The action that Enter triggers; the dialog's body sets it. */
const EnterActionContext = createContext<RefObject<PrimaryDialogAction | undefined>>({ current: undefined });

type DialogBodyProps = DialogFooterProps & Pick<ModalProps, 'actions' | 'submitOnEnter' | 'plain' | 'children'>;

/** The content and the footer of a dialog. State kept inside it lasts while the dialog is open. */
export function DialogBody({ actions, submitOnEnter = true, plain = false, children, ...given }: DialogBodyProps) {
  const enterAction = use(EnterActionContext);
  const entries = use(WrongEntriesContext);
  const { start, secondaryAction } = given;
  const { onClick } = given.primaryAction ?? {};
  // A dialog may hand over its values without a form's save.
  const primaryAction = given.primaryAction && {
    ...given.primaryAction,
    onClick: () => noteDialogSave(entries.show() || onClick?.()),
  };
  useLayoutEffect(() => {
    enterAction.current = submitOnEnter ? primaryAction : undefined;
  });
  return (
    <>
      <DialogContent dividers={!plain}>{children}</DialogContent>
      {primaryAction || secondaryAction || start || given.cancelLabel ? (
        <DialogFooter {...given} primaryAction={primaryAction} />
      ) : (
        actions && <DialogActions>{actions}</DialogActions>
      )}
    </>
  );
}

function DialogFooter({
  start,
  cancelLabel,
  cancelFirst,
  isBeforeForm,
  secondaryAction,
  primaryAction,
}: DialogFooterProps) {
  const { t } = useTranslation('forms');
  const close = use(CloseContext);
  return (
    <DialogActions>
      {start && <div style={{ marginInlineEnd: 'auto' }}>{start}</div>}
      {close && cancelLabel !== false && (
        <Button
          color="inherit"
          onClick={close}
          disabled={primaryAction?.loading}
          autoFocus={cancelFirst}
          data-shortcut={isBeforeForm ? 'TYPE_ON' : undefined}
        >
          {cancelLabel ?? t('dialogs.cancel')}
        </Button>
      )}
      {secondaryAction && <FooterButton variant="outlined" {...secondaryAction} />}
      {primaryAction && <FooterButton variant="contained" {...primaryAction} />}
    </DialogActions>
  );
}

function FooterButton(props: PrimaryDialogAction & Pick<ButtonProps, 'variant'>) {
  const { label, shortcut, icon, disabledReason, ...button } = props;
  return (
    <Tooltip title={button.disabled && disabledReason} describeChild>
      <span>
        <Button
          {...button}
          startIcon={icon}
          loadingPosition={icon ? 'start' : undefined}
          data-shortcut={shortcut}
          data-saves
        >
          {label}
        </Button>
      </span>
    </Tooltip>
  );
}

export interface ConfirmDialogProps {
  open: boolean;
  title?: string;
  /** A text becomes the dialog's paragraph, an element is shown as it is. */
  message: ReactNode;
  confirmLabel?: string;
  cancelLabel?: string;
  severity?: 'warning' | 'error' | 'info' | 'success';
  /** What was typed is lost after a yes, so Enter says no. */
  discards?: boolean;
  onConfirm: () => void;
  onCancel: () => void;
  busy?: boolean;
}

export function ConfirmDialog({
  open,
  title,
  message,
  confirmLabel,
  cancelLabel,
  severity = 'warning',
  discards = false,
  onConfirm,
  onCancel,
  busy = false,
}: ConfirmDialogProps) {
  const { t } = useTranslation('forms');
  const [seen, setSeen] = useState({ open: false, mayTakeKeys: true });
  // A question that had to wait for the core may come while the user types elsewhere; no key may answer it then.
  if (open !== seen.open) setSeen({ open, mayTakeKeys: !discards && (severity !== 'error' || !isTextEntry()) });
  return (
    <Modal
      open={open}
      title={title ?? t('dialogs.confirmTitle')}
      size="form-s"
      plain
      disableCloseButton
      onClose={busy ? () => {} : onCancel}
      cancelLabel={cancelLabel}
      cancelFirst={discards}
      submitOnEnter={seen.mayTakeKeys}
      primaryAction={{
        label: confirmLabel ?? t('dialogs.confirm'),
        onClick: onConfirm,
        loading: busy,
        autoFocus: seen.mayTakeKeys,
        color: severity === 'error' ? 'error' : 'primary',
      }}
    >
      {typeof message === 'string' ? <DialogContentText>{message}</DialogContentText> : message}
    </Modal>
  );
}
