/*
 * Checks which values of additional fields moreFieldsOf shows when a document's values meet the
 * fields of another form. Each case gives the source's fields, the form's fields and the values
 * expected in the form's order.
 */
import type { UdfFieldSlot } from '@shared/ipc/operations/txn-form-extras';
import { expect, test } from 'vitest';
import { txnTransactionSettings } from '../kinds/field-settings';
import { newHeaderState } from '../record/header-state';
import { moreFieldsOf } from './more-fields-rules';

const DATE = { dataType: 1 };
const HIDDEN = { status: 0 };

/** Fields of one form; each has its number as its id, and its place in the form as its number. */
const form = (...fields: [fieldId: number, name: string, more?: Partial<Omit<UdfFieldSlot, 'fieldId'>>][]) =>
  fields.map(([fieldId, name, more], index) => ({
    ...{ fieldId, name, fieldNo: index + 1 },
    ...{ dataType: 0, dateFormat: null, status: 1, printOnInvoice: 1, ...more },
  }));
/**
 * The ids are 1 and 2, so a form with ids 3 and 4 can match by name or number, but not by id.
 */
const CHALLAN = form([1, 'Driver'], [2, 'Gate']);

// In the second case Driver holds A and Gate holds B. The form's "driver " gets A despite its case
// and trailing space, Salesman stays empty, and B has no place to go.
test.each<[string, typeof CHALLAN, typeof CHALLAN, string[]]>([
  ['stay in their own fields, of the same name or hidden', CHALLAN, form([1, 'Gate'], [2, 'Gate', HIDDEN]), ['A', 'B']],
  ['go along by name, and the rest stays behind', CHALLAN, form([3, 'Salesman'], [4, 'driver ']), ['', 'A']],
  [
    'do not go into a field that is off, or is for a date',
    CHALLAN,
    form([3, 'Driver', HIDDEN], [4, 'Gate', DATE]),
    [''],
  ],
  ['go along by number where no field has a name', form([1, ''], [2, '']), form([3, ''], [4, '']), ['A', 'B']],
  ['typed last count, also in another field of the name', form([3, 'Driver'], [1, 'Driver']), CHALLAN, ['A', '']],
  ['are one each, though two fields share a name', form([1, 'Note']), form([1, 'Note'], [2, 'Note']), ['A', '']],
])('values %s', (_, source, udfFields, shown) => {
  // The first field holds A and the second B, so a source may have two fields at most.
  const udfValues = source.map((field, index) => ({ ...field, value: 'AB'[index]! }));
  const header = { ...newHeaderState(), udfValues };
  const { fieldsVisibility } = txnTransactionSettings(1, false, {}, () => undefined);
  const more = moreFieldsOf(
    { txnType: 1, header, copy: 0 },
    fieldsVisibility,
    { udfFields, transportFields: [] },
    false,
  );
  expect(more.udfFields.map(({ value }) => value)).toEqual(shown);
});
