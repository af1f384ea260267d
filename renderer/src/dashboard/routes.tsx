import { page, soon } from '@renderer/foundation/routes/pages';

export const dashboardRoutes = [page('', soon)];
