import { page } from '@renderer/foundation/routes/pages';

export const dashboardRoutes = [page('', () => import('./dashboard').then(({ Dashboard }) => <Dashboard />))];
