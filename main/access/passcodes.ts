import { randomBytes, scrypt, scryptSync, timingSafeEqual } from 'node:crypto';

const PREFIX = 'scrypt$';
const COST = 16384;
const KEY_BYTES = 32;

interface PasscodeCheck {
  ok: boolean;
  /** The stored value is still the passcode as it was typed; store its hashed form after a successful check. */
  needsUpgrade: boolean;
}

const WRONG: PasscodeCheck = { ok: false, needsUpgrade: false };

const options = (cost: number) => ({ N: cost, r: 8, p: 1 });

/** Blocks the process for about 30 ms. */
export const deriveKey = (plain: string, salt: Buffer, cost = COST): Buffer =>
  scryptSync(plain, salt, KEY_BYTES, options(cost));

const deriveKeyMeanwhile = (plain: string, salt: Buffer, cost: number): Promise<Buffer> =>
  new Promise((resolve, reject) => {
    scrypt(plain, salt, KEY_BYTES, options(cost), (error, key) => (error ? reject(error) : resolve(key)));
  });

export const newSalt = (): Buffer => randomBytes(16);

/** The stored form of a passcode: prefix, cost, salt and key, joined by dollar signs. */
export async function hashPasscode(plain: string): Promise<string> {
  const salt = newSalt();
  const key = await deriveKeyMeanwhile(plain, salt, COST);
  return `${PREFIX}${COST}$${salt.toString('hex')}$${key.toString('hex')}`;
}

export const sameBytes = (left: Buffer, right: Buffer): boolean =>
  left.length === right.length && timingSafeEqual(left, right);

interface HashedPasscode {
  cost: number;
  salt: Buffer;
  key: Buffer;
}

/** Older releases stored the passcode as it was typed. */
const isHashedPasscode = (stored: string): boolean => stored.startsWith(PREFIX);

/** Parses a stored passcode into its hashing parameters, or gives the result directly when no hashing is needed. */
function readStored(stored: string | null | undefined, plain: string): HashedPasscode | PasscodeCheck {
  if (!stored) return WRONG;
  if (!isHashedPasscode(stored)) {
    return { ok: sameBytes(Buffer.from(stored), Buffer.from(plain)), needsUpgrade: true };
  }
  const [, cost, salt = '', key = ''] = stored.split('$');
  // A shorter key would let chance matches in.
  if (!/^[0-9a-f]{64}$/i.test(key)) return WRONG;
  return { cost: Number(cost), salt: Buffer.from(salt, 'hex'), key: Buffer.from(key, 'hex') };
}

export async function verifyPasscode(stored: string | null | undefined, plain: string): Promise<PasscodeCheck> {
  const read = readStored(stored, plain);
  if ('ok' in read) return read;
  try {
    const derived = await deriveKeyMeanwhile(plain, read.salt, read.cost);
    return { ok: sameBytes(read.key, derived), needsUpgrade: false };
  } catch {
    return WRONG;
  }
}

/** The synchronous form of the check. */
export function matchesPasscode(stored: string, plain: string): boolean {
  const read = readStored(stored, plain);
  if ('ok' in read) return read.ok;
  try {
    return sameBytes(read.key, deriveKey(plain, read.salt, read.cost));
  } catch {
    return false;
  }
}
