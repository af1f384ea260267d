import { UnsavedChangesQuestion } from '@renderer/foundation/forms/unsaved-changes';
import { openRoad } from '@renderer/foundation/input/road';
import { requestLeave, watchLeaveGuards } from '@renderer/foundation/page/leave-guards';
import '@renderer/texts/texts';
import { ToastHost } from '@renderer/foundation/page/toasts';
import { startReminderClickBuffer } from '@renderer/payment-reminders/reminder-clicks';
import { App } from '@renderer/shell/app';
import { showErrorNotice } from '@renderer/shell/error-notices';
import { reloadApp } from '@renderer/shell/history';
import { LanguageProvider } from '@renderer/texts/language';
import { ColorModeProvider } from '@renderer/theme/color-mode';
import { Suspense } from 'react';
import { createRoot } from 'react-dom/client';
import { borvik } from './bridge';

/** The page's console is gone with the window; the log is what a user can send. */
function logFailure(error: unknown): void {
  console.error(error);
  borvik.app.reportFailedScreen(String((error as Partial<Error> | null)?.stack ?? error));
}

function render(root: HTMLElement): void {
  startReminderClickBuffer();
  openRoad();
  borvik.app.onIpcError(showErrorNotice);
  // Here rather than in the frame, so that it also helps where a screen has failed.
  borvik.app.onMenuAction(({ action }) => {
    if (action === 'reload') reloadApp();
    if (action === 'leave') requestLeave(borvik.app.grantLeave);
  });
  watchLeaveGuards(borvik.app.reportUnsavedWork);
  createRoot(root, { onCaughtError: logFailure, onUncaughtError: logFailure }).render(
    <LanguageProvider>
      <ColorModeProvider>
        <Suspense>
          <App />
          <UnsavedChangesQuestion />
          <ToastHost />
        </Suspense>
      </ColorModeProvider>
    </LanguageProvider>,
  );
}

function refuse(root: HTMLElement): void {
  root.textContent =
    'Borvik must be opened with the desktop application: its secure bridge to the database is not available here.';
  root.role = 'alert';
  root.style.cssText = 'padding: 32px; font: 16px system-ui';
}

const root = document.getElementById('root')!;
if (borvik?.db) render(root);
else refuse(root);
