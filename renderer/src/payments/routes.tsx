import { fresh, page, soon } from '@renderer/foundation/routes/pages';

export const paymentRoutes = [
  page('payments/receive', soon),
  page('payments/receive/new', soon, fresh),
  page('payments/receive/:id', soon),
  page('payments/receive/:id/edit', soon),
  page('payments/make', soon),
  page('payments/make/new', soon, fresh),
  page('payments/make/:id', soon),
  page('payments/make/:id/edit', soon),
];
