import { describe, expect, it } from 'vitest';
import {
  ADD_PARTY_ROW,
  afterSaveParty,
  exactParty,
  isPartyUnclear,
  type PartyOption,
  pickedPartyBalance,
  samePartyOption,
  toPartyOption,
  toPartyOptions,
  txnPartyRef,
  typedNewParty,
  withParty,
} from '../party-options';
import { firstMeant, partyOnLeave, partyPickerRows } from './picker-popup';

const options = toPartyOptions([
  { id: 1, name: 'beta', code: 'ALI' },
  { id: 2, name: 'Ali', phone: '0300', balance: -5 },
  { id: 3, name: 'Alina' },
  { id: 4, name: 'Yar  Stores' },
  { id: 0, name: 'nobody' },
  ...Array.from({ length: 200 }, (_, place) => ({ id: 100 + place, name: `Shop ${place}` })),
]);
const newCo = typedNewParty(options, ' New Co ')!;
const names = (rows: PartyOption[]) => rows.map(({ name, addRow }) => (addRow ? '+' : name));

it('reads parties however their fields are named', () => {
  expect(
    toPartyOption({
      nameId: 7,
      fullName: 'Ali',
      phoneNumber: null,
      amount: '5',
      partyCode: ' P1 ',
      nameShippingAddress: 'Port',
    }),
  ).toMatchObject({ id: 7, name: 'Ali', phone: '', balance: 5, code: 'P1', shippingAddress: 'Port' });
  expect(toPartyOption({ id: 0, nameId: 7 }).id).toBe(0);
  expect(toPartyOptions({ error: 'PERMISSION_DENIED' })).toEqual([]);
  expect(names(withParty(options, { ...options[0]!, name: 'Zed' })).at(-1)).toBe('Zed');
});

describe('the popup', () => {
  it.each([
    ['', true, undefined, ['Ali', 'Alina', 'beta'], '+', 101],
    ['', false, newCo, ['New Co', 'Ali', 'Alina'], 'Shop 185', 101],
    ['ali ', true, undefined, ['Ali', 'Alina', 'beta'], 'beta', 3],
    ['alin', true, undefined, ['Alina', 'alin'], 'alin', 2],
    ['yar s', false, undefined, ['Yar  Stores'], 'Yar  Stores', 1],
    ['xyz', false, undefined, [], undefined, 0],
  ])('for "%s"', (typed, mayAdd, value, first, last, count) => {
    const rows = names(partyPickerRows(options, typed, mayAdd, value));
    expect([rows.slice(0, 3), rows.at(-1), rows.length]).toEqual([first, last, count]);
  });

  it.each([
    ['al', 'Ali'],
    ['lal', 'Lal Qila'],
    ['qila', 'Lal Qila'],
    ['L1', 'Bilal'],
    ['l', 'L1 Motors'],
    ['lala', 'lala'],
  ])('Enter takes for "%s" %s', (typed, name) => {
    const parties = toPartyOptions([
      { id: 1, name: 'Ali' },
      { id: 2, name: 'Bilal', code: 'L1' },
      { id: 3, name: 'L1 Motors' },
      { id: 4, name: 'Lal Qila' },
    ]);
    const rows = partyPickerRows(parties, typed, true);
    expect(rows[firstMeant(rows, typed)]?.name).toBe(name);
  });

  it.each([
    ['ابو فهد', 'أبو فهد'],
    ['فاطمه 55', 'فاطمة ٥٥'],
    ['علي شاه', 'علی شاہ'],
    ['मिर्जा', 'मिर्ज़ा'],
    ['jose', 'José'],
  ])('asks whether "%s" means "%s"', (typed, name) => {
    expect(isPartyUnclear([toPartyOption({ id: 9, name })], typed)).toBe(true);
  });

  it.each(['İNCİ YILMAZ', 'inci yılmaz', 'inci yilmaz'])('knows the Turkish name "%s"', (typed) => {
    expect(exactParty([toPartyOption({ id: 9, name: 'İnci Yılmaz' })], typed)?.id).toBe(9);
  });

  it('takes any apostrophe for the same, unless two names differ in nothing else', () => {
    const [plain, typographic] = toPartyOptions([
      { id: 1, name: "Ali's Optics" },
      { id: 2, name: 'Ali’s Optics' },
    ]);
    expect(exactParty([plain!], 'Ali’s Optics')).toBe(plain);
    expect(isPartyUnclear([typographic!], "ali's")).toBe(true);
    expect(exactParty([plain!, typographic!], 'ali’s optics')).toBe(typographic);
  });

  it('takes a quantity for nobody, and a phone number for a name', () => {
    const unclear = ['al', 'ALI', ' ', '5000', ' 2.5 ', '৫০০০', 'xyz', '03211234567', '786'].filter((typed) =>
      isPartyUnclear([...options, toPartyOption({ id: 9, name: '786' })], typed),
    );
    expect(unclear).toEqual(['al', '5000', ' 2.5 ', '৫০০০']);
  });
});

it.each([
  ['a listed party', 'ali', {}, 'Ali'],
  ['a listed party, whatever its blank was typed as', 'shop \u00a07', {}, 'Shop 7'],
  ['a listed party, copied with the signs of its direction', '\u202bshop 7\u202c\u200f', {}, 'Shop 7'],
  ['a new party', 'New Co', {}, 'New Co'],
  ['nobody when nothing was typed', 'ali', { typedSinceOpen: false }, undefined],
  ['nobody when it is chosen already', 'ali', { value: options[0] }, undefined],
  ['the row that the arrows reached', 'ali', { keyboardHighlight: options[2] }, 'beta'],
  ['nobody from the row that adds', 'ali', { keyboardHighlight: ADD_PARTY_ROW }, undefined],
])('leaving the field chooses %s', (_what, typed, state, name) => {
  expect(partyOnLeave(options, typed, { typedSinceOpen: true, ...state })?.name).toBe(name);
});

it.each([
  ['0300-1234567', 'Ali'],
  ['+92 300 1234567', 'Ali'],
  ['\u202a+92\u00a0300\u00a01234567\u202c', 'Ali'],
  ['03001234568', 'Bilal'],
  ['Sana 0300 1234567', 'Sana 0300 1234567'],
  ['1234567', '1234567'],
  ['03217654321', '03217654321'],
])('leaving the field after "%s" chooses %s', (typed, name) => {
  const parties = toPartyOptions([
    { id: 1, name: 'Ali', phone: '0300 1234567' },
    { id: 2, name: 'Bilal', phone: '+92 300 1234568' },
    { id: 3, name: 'Shared by Sana', phone: '0321 7654321' },
    { id: 4, name: 'and Zara', phone: '0321-7654321' },
  ]);
  expect(partyOnLeave(parties, typed, { typedSinceOpen: true })?.name).toBe(name);
});

it('names a new party in the document that creates it, once', () => {
  expect(txnPartyRef(newCo)).toEqual({ newPartyName: 'New Co' });
  expect(txnPartyRef(afterSaveParty(newCo, '17'))).toEqual({ nameId: 17 });
  expect(samePartyOption(newCo, { ...newCo, name: ' new co' })).toBe(true);
  expect(samePartyOption(ADD_PARTY_ROW, { ...newCo, name: '' })).toBe(false);
  expect([pickedPartyBalance(options, options[0])?.mark, pickedPartyBalance(options, newCo)]).toEqual(['pay', null]);
});
