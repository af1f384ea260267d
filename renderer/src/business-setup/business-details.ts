import { keepValue, readKeptValue } from '@renderer/foundation/requests/kept-values';
import { typedPhone } from '@shared/parties/contact-texts';

/** The business details that this installation stores, as typed. */
export interface BusinessDetails {
  name: string;
  phone: string;
  email: string;
  referral: string;
}

const KEYS = {
  name: 'login_user_name',
  phone: 'login_user_phone',
  email: 'login_user_email',
  referral: 'referral_code',
} as const satisfies Record<keyof BusinessDetails, string>;

const PHONE = /^\+?[\d. ()-]{7,15}$/;
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/** What is wrong with the details, as a key of the texts. */
export function faultOf(details: BusinessDetails): 'needName' | 'needPhone' | 'badPhone' | 'badEmail' | undefined {
  const phone = typedPhone(details.phone).trim();
  const email = details.email.trim();
  if (!details.name.trim()) return 'needName';
  if (!phone) return 'needPhone';
  if (!PHONE.test(phone)) return 'badPhone';
  if (email && !EMAIL.test(email)) return 'badEmail';
}

export async function readBusinessDetails(): Promise<BusinessDetails> {
  const read = async (field: keyof BusinessDetails) => (await readKeptValue(KEYS[field])) ?? '';
  return {
    name: await read('name'),
    phone: await read('phone'),
    email: await read('email'),
    referral: await read('referral'),
  };
}

/** An empty referral code keeps the code that the program was installed with. */
export async function keepBusinessDetails({ name, phone, email, referral }: BusinessDetails): Promise<void> {
  await keepValue(KEYS.name, name.trim());
  await keepValue(KEYS.phone, typedPhone(phone).trim());
  await keepValue(KEYS.email, email.trim());
  if (referral.trim()) await keepValue(KEYS.referral, referral.trim());
}
