import { oneAtATime } from '@main/support/one-at-a-time';

/** Party writes take turns, so that nobody takes a name between the check and the row of somebody else. */
export const withPartyWriteLock = oneAtATime();
