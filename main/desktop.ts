import type { Desktop } from '@desktop/types';

let desktop: Desktop | undefined;

/** Called once when the program starts, and by tests with a recorder. */
export function setDesktop(started: Desktop): void {
  desktop = started;
}

/** The desktop that the program runs on. */
export function getDesktop(): Desktop {
  if (!desktop) throw new Error('The desktop has not been started');
  return desktop;
}
