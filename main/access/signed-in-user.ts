import type { UrpSession } from '@shared/ipc/operations/users';

/** One user for the whole program and every window; a start begins with nobody signed in. */
let user: UrpSession | undefined;

export const getCurrentLoggedUser = (): UrpSession | undefined => user;

export function setCurrentLoggedUser(session: UrpSession): void {
  user = session;
}

export function clearCurrentLoggedUser(): void {
  user = undefined;
}

/** The id for the "created by" and "updated by" columns. */
export const currentUserId = (): number | undefined => user?.userId;
