import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

const PREFIX = 'scrypt$';
const COST = 16384;
const SALT_BYTES = 16;
const KEY_BYTES = 32;

export interface PasscodeCheck {
  ok: boolean;
  /** The stored value is still the passcode as it was typed; store its hashed form after a successful check. */
  needsUpgrade: boolean;
}

const deriveKey = (plain: string, salt: Buffer, cost: number): Buffer =>
  scryptSync(Buffer.from(plain, 'utf8'), salt, KEY_BYTES, { N: cost, r: 8, p: 1 });

/** The stored form of a passcode: prefix, cost, salt and key, joined by dollar signs. */
export function hashPasscode(plain: string): string {
  const salt = randomBytes(SALT_BYTES);
  return `${PREFIX}${COST}$${salt.toString('hex')}$${deriveKey(plain, salt, COST).toString('hex')}`;
}

export const isHashedPasscode = (stored: unknown): boolean => typeof stored === 'string' && stored.startsWith(PREFIX);

const sameBytes = (left: Buffer, right: Buffer): boolean =>
  left.length === right.length && timingSafeEqual(left, right);

export function verifyPasscode(stored: string | null | undefined, plain: unknown): PasscodeCheck {
  if (!stored || typeof plain !== 'string') return { ok: false, needsUpgrade: false };
  if (!isHashedPasscode(stored)) return { ok: sameBytes(Buffer.from(stored), Buffer.from(plain)), needsUpgrade: true };
  const [, cost, salt = '', key = ''] = stored.split('$');
  // A shorter key would let chance matches in.
  if (!/^[0-9a-f]{64}$/i.test(key)) return { ok: false, needsUpgrade: false };
  try {
    const derived = deriveKey(plain, Buffer.from(salt, 'hex'), Number(cost));
    return { ok: sameBytes(Buffer.from(key, 'hex'), derived), needsUpgrade: false };
  } catch {
    return { ok: false, needsUpgrade: false };
  }
}
