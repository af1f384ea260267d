import { fresh, page, redirect, soon } from '@renderer/foundation/routes/pages';

const itemForm = () => import('./form/item-form-page').then(({ ItemFormPage }) => <ItemFormPage />);

export const itemRoutes = [
  page('items', soon),
  page('items/new', itemForm, fresh),
  page('items/:id/edit', itemForm),
  page('items/:id', soon),
  redirect('items/units/new', '/items?tab=units&add=unit'),
  redirect('items/units/add', '/items?tab=units&add=unit'),
  redirect('items/units/mapping/new', '/items?tab=units&add=conversion'),
];
