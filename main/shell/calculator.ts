import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';

const CALCULATORS: Partial<Record<NodeJS.Platform, [command: string, ...args: string[]]>> = {
  win32: ['calc.exe'],
  darwin: ['open', '-a', 'Calculator'],
};

export async function openCalculator(): Promise<void> {
  const [command, ...args] = CALCULATORS[getDesktop().platform] ?? ['gnome-calculator'];
  try {
    await getDesktop().startDetached(command, args);
  } catch (error) {
    logger.warn(`Could not open the calculator (${command}): ${errorText(error)}`);
  }
}
