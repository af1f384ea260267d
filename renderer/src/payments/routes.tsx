import { fresh, page } from '@renderer/foundation/routes/pages';
import type { Direction } from './directions';

function routesOf(direction: Direction) {
  const list = () => import('./payment-list').then(({ PaymentList }) => <PaymentList direction={direction} />);
  const form = () => import('./form/payment-form').then(({ PaymentForm }) => <PaymentForm direction={direction} />);
  const detail = () =>
    import('./detail/payment-detail-page').then(({ PaymentDetailPage }) => <PaymentDetailPage direction={direction} />);
  return [
    page(`payments/${direction}`, list),
    page(`payments/${direction}/new`, form, fresh),
    page(`payments/${direction}/:id`, detail),
    page(`payments/${direction}/:id/edit`, form),
  ];
}

export const paymentRoutes = [...routesOf('receive'), ...routesOf('make')];
