import Alert, { type AlertColor } from '@mui/material/Alert';
import AlertTitle from '@mui/material/AlertTitle';
import Portal from '@mui/material/Portal';
import Snackbar from '@mui/material/Snackbar';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { dropToast, outdateToasts, raiseToast, type Toast, timeOf, toastQueue } from './toast-queue';

const raise = (severity: AlertColor) => (message: string, title?: string) => raiseToast(severity, message, title);

/** A short notice at the top right of the window, from anywhere in the page. */
export const showToast = {
  success: raise('success'),
  error: raise('error'),
  warning: raise('warning'),
  info: raise('info'),
};

const AFTER_RELOAD = 'borvik.after-reload';

/** For a message that cannot be read before the window loads itself anew. */
export const showAfterReload = (message: string): void => sessionStorage.setItem(AFTER_RELOAD, message);

function showHandedOver(): void {
  const message = sessionStorage.getItem(AFTER_RELOAD);
  sessionStorage.removeItem(AFTER_RELOAD);
  if (message) showToast.info(message);
}

/** For what the user takes for a screen of its own: what was told on another one goes when he turns to it. */
export function useToastsOf(screen: string | number): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: its change is what outdates them
  useEffect(outdateToasts, [screen]);
}

/** Shows one toast at a time; mounted once, beside the application. */
export function ToastHost() {
  const [current, next] = toastQueue.use();
  useEffect(showHandedOver, []);
  return current && <ShownToast key={current.key} toast={current} next={next} />;
}

function ShownToast({ toast, next }: { toast: Toast; next?: Toast }) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(true);
  // Not by the clock: set back meanwhile, it would keep this toast before all later ones.
  const [since] = useState(() => performance.now());
  const isSuccess = toast.severity === 'success';
  const stays = timeOf(toast, next);
  // The toolkit's timer rests under the mouse, which would keep a success over the button that the mouse came for, and
  // an old refusal before the newest outcome.
  const isRead = !isSuccess && stays === toast.timeOut;
  useEffect(() => {
    if (isRead) return;
    const timer = setTimeout(() => setOpen(false), since + stays - performance.now());
    return () => clearTimeout(timer);
  }, [isRead, since, stays]);

  return (
    // Beside the dialogs, or an open dialog would hide it from screen readers.
    <Portal>
      <Snackbar
        open={isOpen && !toast.isOver}
        autoHideDuration={isRead ? stays : null}
        anchorOrigin={{ vertical: 'top', horizontal: 'right' }}
        // Neither a click elsewhere nor the Escape that closes a dialog takes it away unread.
        onClose={(_event, reason) => {
          if (reason === 'timeout') setOpen(false);
        }}
        // A success lets a click through to the button under it. Any other is there to be read, or copied.
        sx={isSuccess ? { pointerEvents: 'none', '& button': { pointerEvents: 'auto' } } : undefined}
        slotProps={{ transition: { onExited: dropToast } }}
      >
        <Alert
          severity={toast.severity}
          variant="filled"
          elevation={3}
          closeText={t('actions.close')}
          onClose={() => setOpen(false)}
          sx={{ minWidth: 280, maxWidth: 480, overflowWrap: 'anywhere' }}
        >
          {toast.title && <AlertTitle>{toast.title}</AlertTitle>}
          {toast.message}
        </Alert>
      </Snackbar>
    </Portal>
  );
}
