import { CHEQUE_ACCOUNT_ID as CHEQUE } from '@shared/cash-bank/payment-accounts';
import { expect, test } from 'vitest';
import { besideAdvance } from './order-advance';

const BANK = 7;
const into = (paymentTypeId: number, paymentReference = '') => ({ paymentTypeId, paymentReference });

test.each([
  ['more in the same account', into(1), 200, into(1), { ...into(1), cashAmount: 350, balanceAmount: 650 }],
  [
    'more in another one',
    into(1),
    200,
    into(BANK, 'U2'),
    { ...into(1), paidBeside: { amount: 200, ...into(BANK, 'U2') } },
  ],
  [
    'a second cheque',
    into(CHEQUE, '11'),
    200,
    into(CHEQUE, '11'),
    { paidBeside: { amount: 200, ...into(CHEQUE, '11') } },
  ],
  ['nothing, with another account chosen', into(BANK, 'U1'), 0, into(1), into(BANK, 'U1')],
])('beside an advance of 150, %s', (_name, first, now, second, sent) => {
  const payment = besideAdvance(
    { ...second, cashAmount: 150 + now, balanceAmount: 850 - now },
    { ...first, amount: 150 },
  );
  expect(payment).toMatchObject(sent);
  if (!('cashAmount' in sent)) expect(payment).toMatchObject({ cashAmount: 150, balanceAmount: 850 });
  expect('paidBeside' in payment).toBe('paidBeside' in sent);
});
