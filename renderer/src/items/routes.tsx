import { fresh, page, redirect, soon } from '@renderer/foundation/routes/pages';

export const itemRoutes = [
  page('items', soon),
  page('items/new', soon, fresh),
  page('items/:id/edit', soon),
  page('items/:id', soon),
  redirect('items/units/new', '/items?tab=units&add=unit'),
  redirect('items/units/add', '/items?tab=units&add=unit'),
  redirect('items/units/mapping/new', '/items?tab=units&add=conversion'),
];
