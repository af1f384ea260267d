import './texts/texts';
import { Suspense } from 'react';
import { createRoot } from 'react-dom/client';
import { borvik } from './bridge';
import { ToastHost } from './foundation/toasts';
import { startReminderClickBuffer } from './payment-reminders/reminder-clicks';
import { App } from './shell/app';
import { showErrorNotice } from './shell/error-notices';
import { reloadApp } from './shell/history';
import { LanguageProvider } from './texts/language';
import { ColorModeProvider } from './theme/color-mode';

function render(root: HTMLElement): void {
  startReminderClickBuffer();
  borvik.app.onIpcError(showErrorNotice);
  // Here rather than in the frame, so that it also helps where a screen has failed.
  borvik.app.onMenuAction(({ action }) => {
    if (action === 'reload') reloadApp();
  });
  createRoot(root).render(
    <LanguageProvider>
      <ColorModeProvider>
        <Suspense>
          <App />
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
