import Alert, { type AlertColor } from '@mui/material/Alert';
import AlertTitle from '@mui/material/AlertTitle';
import Portal from '@mui/material/Portal';
import Snackbar from '@mui/material/Snackbar';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';

interface Toast {
  /** Unique for the life of the page, so that each toast is a new element with a timer of its own. */
  key: number;
  severity: AlertColor;
  message: string;
  title?: string;
  timeOut: number;
}

/** Refusals stay longer: they have to be read. */
const TIME_OUT: Record<AlertColor, number> = { success: 3000, info: 5000, warning: 7000, error: 8000 };

/** A success is replaced by the next toast, so that twenty quick saves do not queue up a minute of toasts. */
const GIVES_WAY_AFTER = 800;

let lastKey = 0;
let receive: ((toast: Toast) => void) | undefined;
/** Toasts raised before the host was mounted. */
let pending: Toast[] = [];

const raise = (severity: AlertColor) => (message: string, title?: string) => {
  const toast: Toast = { key: ++lastKey, severity, message, title, timeOut: TIME_OUT[severity] };
  if (receive) receive(toast);
  else pending.push(toast);
};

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

/** Adds a toast to the queue, unless the same text is already waiting or showing. */
const enqueueToast = (queue: Toast[], toast: Toast): Toast[] =>
  queue.some(({ message }) => message === toast.message) ? queue : [...queue, toast];

/** Shows one toast at a time, in the order they came; mounted once, beside the application. */
export function ToastHost() {
  // The first of the queue is the one on screen.
  const [queue, setQueue] = useState<Toast[]>([]);
  const [open, setOpen] = useState(true);
  const [current, next] = queue;
  const { t } = useTranslation();

  useEffect(() => {
    const waiting = pending;
    pending = [];
    setQueue((queue) => [...queue, ...waiting]);
    receive = (toast) => setQueue((queue) => enqueueToast(queue, toast));
    showHandedOver();
    return () => {
      receive = undefined;
    };
  }, []);

  // The toolkit's timer rests under the mouse, which would keep a success over the button that the mouse came for.
  const success = current?.severity === 'success' ? current : undefined;
  const isAwaited = next !== undefined;
  useEffect(() => {
    if (!success) return;
    const timer = setTimeout(() => setOpen(false), isAwaited ? GIVES_WAY_AFTER : success.timeOut);
    return () => clearTimeout(timer);
  }, [success, isAwaited]);

  if (!current) return null;
  return (
    // Beside the dialogs, or an open dialog would hide it from screen readers.
    <Portal>
      <Snackbar
        key={current.key}
        open={open}
        autoHideDuration={success ? null : current.timeOut}
        anchorOrigin={{ vertical: 'top', horizontal: 'right' }}
        // Neither a click elsewhere nor the Escape that closes a dialog takes it away unread.
        onClose={(_event, reason) => {
          if (reason === 'timeout') setOpen(false);
        }}
        // A success lets a click through to the button under it. Any other is there to be read, or copied.
        sx={success && { pointerEvents: 'none', '& button': { pointerEvents: 'auto' } }}
        slotProps={{
          transition: {
            onExited: () => {
              setOpen(true);
              setQueue((queue) => queue.slice(1));
            },
          },
        }}
      >
        <Alert
          severity={current.severity}
          variant="filled"
          elevation={3}
          closeText={t('actions.close')}
          onClose={() => setOpen(false)}
          sx={{ minWidth: 280, maxWidth: 480, overflowWrap: 'anywhere' }}
        >
          {current.title && <AlertTitle>{current.title}</AlertTitle>}
          {current.message}
        </Alert>
      </Snackbar>
    </Portal>
  );
}
