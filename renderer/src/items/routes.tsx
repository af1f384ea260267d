import { fresh, page, redirect } from '@renderer/foundation/routes/pages';

const itemForm = () => import('./form/item-form-page').then(({ ItemFormPage }) => <ItemFormPage />);

export const itemRoutes = [
  page('items', () => import('./items-container').then(({ ItemsContainer }) => <ItemsContainer />)),
  page('items/new', itemForm, fresh),
  page('items/:id/edit', itemForm),
  page('items/:id', () => import('./detail/item-detail-page').then(({ ItemDetailPage }) => <ItemDetailPage />)),
  redirect('items/units/new', '/items?tab=units&add=unit'),
  redirect('items/units/add', '/items?tab=units&add=unit'),
  redirect('items/units/mapping/new', '/items?tab=units&add=conversion'),
];
