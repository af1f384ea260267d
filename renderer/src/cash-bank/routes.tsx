import { fresh, page, soon } from '@renderer/foundation/routes/pages';

export const cashBankRoutes = [
  page('cash-bank/bank-accounts', soon),
  page('cash-bank/bank-accounts/new', soon, fresh),
  page('cash-bank/bank-accounts/edit/:id', soon),
  page('cash-bank/bank-accounts/:id', soon),
  page('cash-bank/cash-in-hand', soon),
  page('cash-bank/cheques', soon),
  page('cash-bank/cheques/transfer', soon),
  page('cash-bank/loan-accounts', soon),
  page('cash-bank/loan-accounts/:id', soon),
  page('cash-bank/party-to-party-transfers', soon),
  page('cash-bank/account-adjustment', soon),
  page('cash-bank/account-adjustment/new', soon, fresh),
];
