import { page, soonWindow } from '@renderer/foundation/routes/pages';

export const settingsRoutes = [
  page('settings/*', () => import('./page/settings-page').then(({ SettingsPage }) => <SettingsPage />)),
];

/** Shown without the application frame and its gates. */
export const settingsWindowRoutes = [page('/switch-company', soonWindow)];
