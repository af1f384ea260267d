import { inWesternScript } from '@shared/format/typed-figure';

/** "9:05", "9.05", "905" and "0905" as "09:05"; none for what no clock shows. */
export function typedTime(text: string): string | undefined {
  const [, hours, minutes] = /^(\d{1,2})[:. ]?(\d{2})$/.exec(inWesternScript(text).trim()) ?? [];
  return minutes && Number(hours) < 24 && Number(minutes) < 60 ? `${hours!.padStart(2, '0')}:${minutes}` : undefined;
}
