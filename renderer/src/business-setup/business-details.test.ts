import { beforeEach, expect, test, vi } from 'vitest';
import { faultOf, keepBusinessDetails, readBusinessDetails } from './business-details';

const kept = vi.hoisted(() => new Map<string, unknown>());
const store = vi.hoisted(() => ({
  getValue: vi.fn(async (key: string) => kept.get(key) ?? null),
  setValue: vi.fn(async (key: string, value: unknown) => void kept.set(key, value)),
}));
vi.mock('@renderer/bridge', () => ({ borvik: { localStorage: store } }));

const shop = { name: ' Rahim & Sons ', phone: ' +92 300 1234567 ', email: '', referral: '' };

test.each([
  [{ name: '  ' }, 'needName'],
  [{ phone: ' ' }, 'needPhone'],
  [{ phone: '1234567' }, undefined],
  [{ phone: '(0300) 123.45-67' }, 'badPhone'],
  [{ phone: '(030) 123.45-67' }, undefined],
  [{ phone: '০১৭১২৩৪৫৬৭৮' }, undefined],
  [{ phone: '123456' }, 'badPhone'],
  [{ phone: '+1234567890123456' }, 'badPhone'],
  [{ phone: '0300/1234567' }, 'badPhone'],
  [{ email: 'a@b.c' }, undefined],
  [{ email: 'a@b' }, 'badEmail'],
  [{ email: 'a@b.' }, 'badEmail'],
  [{ email: 'a@.b' }, 'badEmail'],
  [{ email: 'a b@c.d' }, 'badEmail'],
])('%o: %s', (changed, fault) => {
  expect(faultOf({ ...shop, ...changed })).toBe(fault);
});

const refusal = { error: 'PERMISSION_DENIED', message: 'You do not have permission for this action.' };

beforeEach(() => kept.clear());

test('details are kept without the blanks around them; no referral code leaves the old one', async () => {
  kept.set('referral_code', 'AB12');
  await keepBusinessDetails(shop);
  expect(await readBusinessDetails()).toEqual({
    name: 'Rahim & Sons',
    phone: '+92 300 1234567',
    email: '',
    referral: 'AB12',
  });
});

test('a refusal is no value when it is read, and a failure when something is kept', async () => {
  store.getValue.mockResolvedValue(refusal);
  expect(await readBusinessDetails()).toEqual({ name: '', phone: '', email: '', referral: '' });
  store.setValue.mockResolvedValue(refusal as never);
  await expect(keepBusinessDetails(shop)).rejects.toThrow(refusal.message);
});
