import type { Party } from '@shared/ipc/operations/parties';
import { describe, expect, it } from 'vitest';
import { type PartyTaxContext, partyStateList, partyTaxLayout, stateFromGstin } from '../tax-fields';
import { nextPartyCode } from './party-codes';
import { buildPartyPayload, emptyPartyForm, partyFormFromRecord, validatePartyForm } from './party-form-model';

const PAKISTAN: PartyTaxContext = { gstOn: false, tinOn: false, country: 'PK' };
const INDIA: PartyTaxContext = { gstOn: true, tinOn: true, country: 'IN' };
const today = '2024-05-06';

const everything = {
  showGroup: true,
  showShipping: true,
  canOpeningBalance: true,
  canChangeGroup: true,
  numberingOn: true,
  creditOn: true,
};
const nothing = Object.fromEntries(Object.keys(everything).map((name) => [name, false])) as typeof everything;

describe('what is saved', () => {
  const values = {
    ...emptyPartyForm(today, ' Ali '),
    gstinNumber: ' 27aapfu0939f1zv',
    tinNumber: 'x1',
    nameState: 'Goa',
    shippingAddress: 'Port',
    openingBalance: '1200.50',
    openingBalanceType: 'pay' as const,
    creditLimit: '500.',
  };

  it('of a new party blanks every field that is hidden', () => {
    const layout = partyTaxLayout({ ...PAKISTAN, country: 'US' }, 0);
    expect(buildPartyPayload(values, { mode: 'create', layout, ...nothing })).toEqual({
      ...{ fullName: 'Ali', phoneNumber: '', email: '', address: '', shippingAddress: '' },
      ...{ gstinNumber: '', nameCustomerType: 0, tinNumber: '', nameState: '' },
    });
  });

  it('of a stored party leaves out what was hidden, so that it stays', () => {
    const layout = partyTaxLayout({ ...PAKISTAN, country: 'US' }, 0);
    const payload = buildPartyPayload(values, { mode: 'edit', layout, ...nothing });
    expect(Object.keys(payload)).toEqual(['fullName', 'phoneNumber', 'email', 'address']);
  });

  it('of a new party holds every field of the form', () => {
    const layout = partyTaxLayout(INDIA, 1);
    const { balanceType, ...sent } = buildPartyPayload(values, { mode: 'create', layout, ...everything });
    expect(Object.keys({ ...sent, openingBalanceType: balanceType }).sort()).toEqual(Object.keys(values).sort());
  });

  it('takes the opening balance without a sign, and no GST number of the unregistered', () => {
    const save = (nameCustomerType: number) =>
      buildPartyPayload(
        { ...values, nameCustomerType },
        { mode: 'edit', layout: partyTaxLayout(INDIA, nameCustomerType), ...everything },
      );
    expect(save(1)).toMatchObject({
      ...{ gstinNumber: '27AAPFU0939F1ZV', nameCustomerType: 1, nameGroupId: 1, creditLimit: '500.' },
      ...{ openingBalance: 1200.5, balanceType: 'pay', openingBalanceDate: today },
    });
    expect(save(0).gstinNumber).toBe('');
  });
});

it('shows a stored party, and defaults where it has nothing', () => {
  const stored = { fullName: 'Ali', phoneNumber: null, email: 'undefined', nameGroupId: 0 } as Party;
  const form = partyFormFromRecord({ ...stored, openingBalance: 0, openingBalanceType: 'pay' }, undefined, today);
  expect(form).toEqual({ ...emptyPartyForm(today, 'Ali'), openingBalanceType: 'pay' });
});

it.each([
  [{ fullName: ' ' }, { fullName: 'nameRequired' }],
  [{ fullName: 'x'.repeat(201) }, { fullName: 'nameTooLong' }],
  [{ phoneNumber: '1234' }, { phoneNumber: 'phoneInvalid' }],
  [{ email: 'ali@shop' }, { email: 'emailInvalid' }],
  [{ email: 'ali@shop.pk', phoneNumber: '12345' }, {}],
  [{ nameCustomerType: 1, gstinNumber: '27AAPFU' }, { gstinNumber: 'gstinInvalid' }],
  [{ nameCustomerType: 1, gstinNumber: '27AAPFU0939F1ZV' }, {}],
])('finds in %j the faults %j', (typed, faults) => {
  const values = { ...emptyPartyForm(today, 'Ali'), ...typed };
  expect(validatePartyForm(values, partyTaxLayout(INDIA, values.nameCustomerType), INDIA)).toEqual(faults);
});

it('reads the state from an Indian GST number, and keeps a stored state to choose from', () => {
  expect(['27AA', '2', '28', '00', ''].map((gstin) => stateFromGstin(gstin, INDIA))).toEqual([
    'Maharashtra',
    'Himachal Pradesh',
    '',
    '',
    '',
  ]);
  expect(stateFromGstin('27', PAKISTAN)).toBeUndefined();
  expect(partyStateList(PAKISTAN, 'Fata')?.slice(0, 2)).toEqual(['Fata', 'Punjab']);
  expect(partyStateList({ ...PAKISTAN, country: 'US' }, 'Texas')).toBeNull();
});

it.each([
  [[], 'P0001'],
  [['ABC'], 'P0001'],
  [['P0009'], 'P0010'],
  [['X99'], 'X100'],
  [['C-009', ' A12 '], 'A13'],
  [['A5', 'B5'], 'B6'],
])('after the codes %j comes %s', (codes, next) => {
  expect(nextPartyCode(codes)).toBe(next);
});
