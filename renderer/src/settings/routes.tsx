import { page, soon, soonWindow } from '@renderer/foundation/routes/pages';

export const settingsRoutes = [page('settings/*', soon)];

/** Shown without the application frame and its gates. */
export const settingsWindowRoutes = [page('/switch-company', soonWindow)];
