import { ask, openCompanyForTests } from '@main/testing/open-company';
import { beforeAll, expect, it } from 'vitest';
import { registerExtraChargesHandlers } from '.';

beforeAll(registerExtraChargesHandlers);
openCompanyForTests();

it('adds, renames and deletes the names of charges, and lists them by name', async () => {
  expect(await ask('EXTRA_CHARGES_SAVE', { name: ' Loading ' })).toEqual({
    extraChargesId: 4,
    extraChargesName: 'Loading',
  });
  await ask('EXTRA_CHARGES_UPDATE', { id: 1, name: 'Freight ' });
  await ask('EXTRA_CHARGES_DELETE', { id: 2 });
  expect(await ask('EXTRA_CHARGES_UPDATE', { id: 2, name: 'Gone' })).toBeNull();
  await ask('EXTRA_CHARGES_DELETE', {});
  await expect(ask('EXTRA_CHARGES_SAVE', {})).rejects.toThrow('Extra charge name is required');
  await expect(ask('EXTRA_CHARGES_SAVE', { name: 'x'.repeat(1025) })).rejects.toThrow('at most 1024 characters');
  await expect(ask('EXTRA_CHARGES_UPDATE', { id: 1, name: ' ' })).rejects.toThrow('Extra charge name is required');
  const names = (await ask('EXTRA_CHARGES_GET_LIST')).map(({ extraChargesName }) => extraChargesName);
  expect(names).toEqual(['Adjustment', 'Freight ', 'Loading']);
  await ask('EXTRA_CHARGES_DELETE', { id: 4 });
  expect(await ask('EXTRA_CHARGES_SAVE', { name: 'Insurance' })).toMatchObject({ extraChargesId: 5 });
});
