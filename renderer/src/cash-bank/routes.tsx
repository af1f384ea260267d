import { fresh, page } from '@renderer/foundation/routes/pages';

const bankAccountForm = () => import('./banks/bank-account-form').then(({ BankAccountForm }) => <BankAccountForm />);
const adjustmentPage = (mode: 'list' | 'new') => () =>
  import('./adjustments/account-adjustment-page').then(({ AccountAdjustmentPage }) => (
    <AccountAdjustmentPage mode={mode} />
  ));

export const cashBankRoutes = [
  page('cash-bank/bank-accounts', () =>
    import('./banks/bank-account-list').then(({ BankAccountList }) => <BankAccountList />),
  ),
  page('cash-bank/bank-accounts/new', bankAccountForm, fresh),
  page('cash-bank/bank-accounts/edit/:id', bankAccountForm),
  page('cash-bank/bank-accounts/:id', () =>
    import('./banks/bank-account-detail').then(({ BankAccountDetail }) => <BankAccountDetail />),
  ),
  page('cash-bank/cash-in-hand', () => import('./cash/cash-in-hand').then(({ CashInHand }) => <CashInHand />)),
  page('cash-bank/cheques', () => import('./cheques/cheque-list').then(({ ChequeList }) => <ChequeList />)),
  page('cash-bank/cheques/transfer', () =>
    import('./cheques/transfer-cheque-page').then(({ TransferChequePage }) => <TransferChequePage />),
  ),
  page('cash-bank/loan-accounts', () =>
    import('./loans/loan-account-list').then(({ LoanAccountList }) => <LoanAccountList />),
  ),
  page('cash-bank/loan-accounts/:id', () =>
    import('./loans/loan-account-detail').then(({ LoanAccountDetail }) => <LoanAccountDetail />),
  ),
  page('cash-bank/party-to-party-transfers', () =>
    import('./party-transfers/party-transfer-list').then(({ PartyToPartyTransferList }) => (
      <PartyToPartyTransferList />
    )),
  ),
  page('cash-bank/account-adjustment', adjustmentPage('list')),
  page('cash-bank/account-adjustment/new', adjustmentPage('new'), fresh),
];
