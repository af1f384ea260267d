/** The passcode of the whole program, as its lock offers it to the rest of the core. */
export interface AppPasscode {
  isOn(): boolean;
  /** Counts wrong tries and makes them wait. */
  check(passcode: string): { ok: true } | { ok: false; message: string };
  /** Reads the lock's switches from the open company. */
  refresh(): void;
}

let registered: AppPasscode | undefined;

export function setAppPasscode(lock: AppPasscode | undefined): void {
  registered = lock;
}

export const getAppPasscode = (): AppPasscode | undefined => registered;
